#pragma once

#include "libs/Quorvane/Internal/JavaCall.h"
#include "platform/engine/Names.h"

namespace Quorvane::Internal {

// Values that travel as a java.util.Map: integers, doubles, booleans, texts, and lists of the first two and
// texts. Others, floats included, are left out.
struct JavaMap {
    static constexpr const char* javaType = "Ljava/util/Map;";
    const ValueMap& values;
};

// Integers and texts that travel as an android.os.Bundle; an empty map travels as null.
struct JavaBundle {
    static constexpr const char* javaType = "Landroid/os/Bundle;";
    const ValueMap& values;
};

jobject valueMapToHashMap(JNIEnv* env, const ValueMap& values);
jobject parseValueMapToBundle(JNIEnv* env, const ValueMap& values);

template <>
class JavaArgument<JavaMap> {
public:
    JavaArgument(JNIEnv* env, const JavaMap& given) : env(env), value(valueMapToHashMap(env, given.values)) {}
    ~JavaArgument() { env->DeleteLocalRef(value); }
    JavaArgument(const JavaArgument&) = delete;
    JavaArgument& operator=(const JavaArgument&) = delete;
    jobject get() const { return value; }

private:
    JNIEnv* env;
    jobject value;
};

template <>
class JavaArgument<JavaBundle> {
public:
    JavaArgument(JNIEnv* env, const JavaBundle& given)
        : env(env), value(parseValueMapToBundle(env, given.values)) {}
    ~JavaArgument() {
        if (value) env->DeleteLocalRef(value);
    }
    JavaArgument(const JavaArgument&) = delete;
    JavaArgument& operator=(const JavaArgument&) = delete;
    jobject get() const { return value; }

private:
    JNIEnv* env;
    jobject value;
};

}  // namespace Quorvane::Internal

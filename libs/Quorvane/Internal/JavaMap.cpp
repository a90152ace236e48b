#include "libs/Quorvane/Internal/JavaMap.h"

namespace Quorvane::Internal {
namespace {

using Type = Value::Type;

// A reference given back at the end of its block: a map of any size needs a few at a time.
template <class T>
struct Local {
    Local(JNIEnv* env, T object) : env(env), object(object) {}
    ~Local() {
        if (object) env->DeleteLocalRef(object);
    }
    Local(const Local&) = delete;
    Local& operator=(const Local&) = delete;
    operator T() const { return object; }

    JNIEnv* env;
    T object;
};

template <class T>
jobject boxed(JNIEnv* env, const char* className, const char* signature, T value) {
    Local<jclass> cls(env, env->FindClass(className));
    return env->CallStaticObjectMethod(cls, env->GetStaticMethodID(cls, "valueOf", signature), value);
}

jobject toList(JNIEnv* env, const ValueVector& elements);

// Null for what has no counterpart.
jobject toObject(JNIEnv* env, const Value& value, bool isElement) {
    switch (value.getType()) {
        case Type::integer:
            return boxed<jint>(env, "java/lang/Integer", "(I)Ljava/lang/Integer;", value.asInt());
        case Type::doubleFloating:
            return boxed<jdouble>(env, "java/lang/Double", "(D)Ljava/lang/Double;", value.asDouble());
        case Type::string:
            return Jni::newText(env, value.asString());
        case Type::boolean:
            if (isElement) return nullptr;
            return boxed<jboolean>(env, "java/lang/Boolean", "(Z)Ljava/lang/Boolean;", value.asBool());
        case Type::vector:
            return isElement ? nullptr : toList(env, value.asVector());
        default:
            return nullptr;
    }
}

jobject toList(JNIEnv* env, const ValueVector& elements) {
    Local<jclass> cls(env, env->FindClass("java/util/ArrayList"));
    jobject list = env->NewObject(cls, env->GetMethodID(cls, "<init>", "()V"));
    jmethodID add = env->GetMethodID(cls, "add", "(Ljava/lang/Object;)Z");
    for (const Value& element : elements) {
        Local<jobject> object(env, toObject(env, element, true));
        if (object) env->CallBooleanMethod(list, add, static_cast<jobject>(object));
    }
    return list;
}

}  // namespace

jobject valueMapToHashMap(JNIEnv* env, const ValueMap& values) {
    Local<jclass> cls(env, env->FindClass("java/util/HashMap"));
    jobject map =
        env->NewObject(cls, env->GetMethodID(cls, "<init>", "(I)V"), static_cast<jint>(values.size()));
    jmethodID put = env->GetMethodID(cls, "put", "(Ljava/lang/Object;Ljava/lang/Object;)Ljava/lang/Object;");
    for (const auto& entry : values) {
        Local<jobject> value(env, toObject(env, entry.second, false));
        if (!value) continue;
        Local<jstring> key(env, Jni::newText(env, entry.first));
        Local<jobject> former(env, env->CallObjectMethod(map, put, key.object, value.object));
    }
    return map;
}

jobject parseValueMapToBundle(JNIEnv* env, const ValueMap& values) {
    if (values.empty()) return nullptr;
    Local<jclass> cls(env, env->FindClass("android/os/Bundle"));
    jobject bundle = env->NewObject(cls, env->GetMethodID(cls, "<init>", "()V"));
    jmethodID putString = env->GetMethodID(cls, "putString", "(Ljava/lang/String;Ljava/lang/String;)V");
    jmethodID putInt = env->GetMethodID(cls, "putInt", "(Ljava/lang/String;I)V");
    for (const auto& entry : values) {
        Local<jstring> key(env, Jni::newText(env, entry.first));
        if (entry.second.getType() == Type::string) {
            Local<jstring> value(env, Jni::newText(env, entry.second.asString()));
            env->CallVoidMethod(bundle, putString, key.object, value.object);
        } else if (entry.second.getType() == Type::integer) {
            env->CallVoidMethod(bundle, putInt, key.object, static_cast<jint>(entry.second.asInt()));
        }
    }
    return bundle;
}

}  // namespace Quorvane::Internal

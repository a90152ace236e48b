#pragma once

#include "platform/android/Jni.h"

#include <optional>
#include <string>
#include <type_traits>
#include <vector>

namespace Quorvane::Internal {

// Travels as a byte array, zero bytes included; a std::string travels as a Java text.
struct JavaBytes {
    std::string bytes;
};

jobjectArray newJavaTexts(JNIEnv* env, const std::vector<std::string>& texts);

// One argument in Java's form. Gives its reference back when the call has ended.
template <class T>
class JavaArgument {
public:
    JavaArgument(JNIEnv* env, const T& given) : env(env) {
        if constexpr (std::is_arithmetic_v<T>) {
            value = given;
        } else if constexpr (std::is_same_v<T, JavaBytes>) {
            auto length = static_cast<jsize>(given.bytes.size());
            value = env->NewByteArray(length);
            env->SetByteArrayRegion(value, 0, length, reinterpret_cast<const jbyte*>(given.bytes.data()));
        } else if constexpr (std::is_same_v<T, std::vector<std::string>>) {
            value = newJavaTexts(env, given);
        } else {
            value = Jni::newText(env, given);
        }
    }
    ~JavaArgument() {
        if constexpr (!std::is_arithmetic_v<T>) env->DeleteLocalRef(value);
    }
    JavaArgument(const JavaArgument&) = delete;
    JavaArgument& operator=(const JavaArgument&) = delete;
    auto get() const { return value; }

private:
    JNIEnv* env;
    std::conditional_t<std::is_arithmetic_v<T>, T,
                       std::conditional_t<std::is_same_v<T, JavaBytes>, jbyteArray,
                                          std::conditional_t<std::is_same_v<T, std::vector<std::string>>,
                                                             jobjectArray, jstring>>>
        value;
};

template <class T>
const char* javaType() {
    if constexpr (std::is_void_v<T>)
        return "V";
    else if constexpr (std::is_same_v<T, bool>)
        return "Z";
    else if constexpr (std::is_same_v<T, int>)
        return "I";
    else if constexpr (std::is_same_v<T, long long>)
        return "J";
    else if constexpr (std::is_same_v<T, float>)
        return "F";
    else if constexpr (std::is_same_v<T, double>)
        return "D";
    else if constexpr (std::is_same_v<T, std::string>)
        return "Ljava/lang/String;";
    else if constexpr (std::is_same_v<T, JavaBytes>)
        return "[B";
    else if constexpr (std::is_same_v<T, std::vector<std::string>>)
        return "[Ljava/lang/String;";
    else
        return T::javaType;  // other types bring a JavaArgument of their own: JavaMap.h
}

std::string takeJavaBytes(JNIEnv* env, jobject array);
std::vector<std::string> takeJavaTexts(JNIEnv* env, jobject array);

// What the log says when the host lacks a method: its name, without one only that it is missing; then perhaps
// the signature of the function that wanted it.
struct MissingMethod {
    MissingMethod(const char* name, const char* caller = nullptr) : name(name), caller(caller) {}
    void report() const;

    const char* name;
    const char* caller;
};

// Calls a static method of one of the host's helper classes; its signature follows from the C++ types. Empty,
// or false for a method without result, when the host has no such method: the log then says what `missing`
// does.
template <class Result, class... Given>
auto askJava(const char* helper, const char* method, const MissingMethod& missing, const Given&... given) {
    std::string className = std::string("jp/morrowick/Quorvane/") + helper;
    std::string signature = "(";
    (signature.append(javaType<Given>()), ...);
    signature.append(")").append(javaType<Result>());
    JniMethod m;
    bool found = Jni::findStaticMethod(m, className.c_str(), method, signature.c_str());
    if (!found) missing.report();
    JNIEnv* env = m.env;
    if constexpr (std::is_void_v<Result>) {
        if (found) env->CallStaticVoidMethod(m.cls, m.id, JavaArgument<Given>(env, given).get()...);
        return found;
    } else {
        std::optional<Result> result;
        if (!found) return result;
        if constexpr (std::is_same_v<Result, bool>) {
            result = env->CallStaticBooleanMethod(m.cls, m.id, JavaArgument<Given>(env, given).get()...);
        } else if constexpr (std::is_same_v<Result, int>) {
            result = env->CallStaticIntMethod(m.cls, m.id, JavaArgument<Given>(env, given).get()...);
        } else if constexpr (std::is_same_v<Result, long long>) {
            result = env->CallStaticLongMethod(m.cls, m.id, JavaArgument<Given>(env, given).get()...);
        } else if constexpr (std::is_same_v<Result, float>) {
            result = env->CallStaticFloatMethod(m.cls, m.id, JavaArgument<Given>(env, given).get()...);
        } else {
            jobject answer =
                env->CallStaticObjectMethod(m.cls, m.id, JavaArgument<Given>(env, given).get()...);
            if constexpr (std::is_same_v<Result, std::string>) {
                result = Jni::takeText(env, static_cast<jstring>(answer));
            } else if constexpr (std::is_same_v<Result, JavaBytes>) {
                // Null stands for "no data", which an empty array isn't.
                if (answer) result = JavaBytes{takeJavaBytes(env, answer)};
            } else {
                result = takeJavaTexts(env, answer);
            }
        }
        return result;
    }
}

// The same where a missing method counts as "", 0, false or an empty list:
//
//     return callJava<std::string>("IOHelper", "getDirectory", "getDirectory", path);
template <class Result, class... Given>
Result callJava(const char* helper, const char* method, const MissingMethod& missing, const Given&... given) {
    if constexpr (std::is_void_v<Result>) {
        askJava<void>(helper, method, missing, given...);
    } else {
        return askJava<Result>(helper, method, missing, given...).value_or(Result());
    }
}

}  // namespace Quorvane::Internal

// Opens a function that the host calls: JAVA_ENTRY(jint, DeviceHelper_getOrientation)(JNIEnv*, jclass) {...}
// Texts it is given are read with Jni::takeText.
#define JAVA_ENTRY(result, name) extern "C" JNIEXPORT result JNICALL Java_jp_morrowick_Quorvane_##name

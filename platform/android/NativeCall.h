#pragma once

#include "platform/android/Jni.h"
#include "platform/engine/base/Value.h"

#include <string>
#include <type_traits>
#include <vector>

namespace engine {

struct JavaThread;

// What the store tells about a product.
struct StoreProduct {
    std::string identifier, title, description, displayPrice, currency;
    double price = 0;
};

// One call of an exported native method, as Java makes it. References made meanwhile are given back at its
// end.
class NativeCall {
public:
    NativeCall(const std::string& className, const std::string& method);
    ~NativeCall();
    NativeCall(const NativeCall&) = delete;
    NativeCall& operator=(const NativeCall&) = delete;

    // A method that nobody exports gives a log line and an empty result.
    template <class Result, class... Given>
    Result call(const Given&... arguments) {
        if constexpr (std::is_same_v<Result, std::string>) {
            return Jni::takeText(env, call<jstring>(arguments...));
        } else {
            using Function = Result (*)(JNIEnv*, jclass, decltype(toJava(arguments))...);
            if (!address) return Result();
            return reinterpret_cast<Function>(address)(env, cls, toJava(arguments)...);
        }
    }

private:
    jboolean toJava(bool value) { return value; }
    jint toJava(int value) { return value; }
    jlong toJava(long long value) { return value; }
    jfloat toJava(float value) { return value; }
    jdouble toJava(double value) { return value; }
    jstring toJava(const std::string& text) { return Jni::newText(env, text); }
    jstring toJava(const char* text) { return toJava(std::string(text)); }
    jobjectArray toJava(const std::vector<std::string>& texts);
    jobjectArray toJava(const std::vector<StoreProduct>& products);
    jobject toJava(std::nullptr_t) { return nullptr; }

    JNIEnv* env;
    JavaThread& thread;
    jclass cls = nullptr;
    void* address;
    std::vector<bool> referencesBefore;
};

}  // namespace engine

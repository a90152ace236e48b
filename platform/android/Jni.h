#pragma once

#include <jni.h>

#include <cstddef>
#include <string>

namespace engine {

// A static Java method found for one call. Its end clears a pending exception and gives the class back.
struct JniMethod {
    JNIEnv* env = nullptr;
    jclass cls = nullptr;
    jmethodID id = nullptr;

    JniMethod() = default;
    ~JniMethod();
    JniMethod(const JniMethod&) = delete;
    JniMethod& operator=(const JniMethod&) = delete;
};

// The bridges' way to the host, from any thread:
//
//     JniMethod m;
//     if (!Jni::findStaticMethod(m, "jp/morrowick/Quorvane/DeviceHelper", "getOsVersion",
//     "()Ljava/lang/String;")) {
//         androidLog(3, "QuorvaneApp", "Failed to find static method of getOsVersionJni");
//         return "";
//     }
//     return Jni::takeText(m.env, static_cast<jstring>(m.env->CallStaticObjectMethod(m.cls, m.id)));
class Jni {
public:
    static JavaVM* vm();
    // Attaches the calling thread when needed; it is detached at its end unless it did so itself.
    static JNIEnv* env();

    // False when class, name and signature don't match a method: nothing is pending then and nothing is left.
    static bool findStaticMethod(JniMethod& out, const char* className, const char* method,
                                 const char* signature);
    // The text in UTF-8, "" for null. Gives the reference back.
    static std::string takeText(JNIEnv* env, jstring text);

    // For tests: the calling thread's local references. A bridge leaves none.
    static std::size_t liveLocalReferences();
};

// One line to standard error; tests read it with recentLogLines(). Priority 3 is "debug".
#if defined(__GNUC__)
__attribute__((format(printf, 3, 4)))
#endif
void androidLog(int priority, const char* tag, const char* format, ...);

}  // namespace engine

// The bridges' everyday names.
using engine::androidLog;
using engine::Jni;
using engine::JniMethod;

#pragma once

#include <jni.h>

#include <cstddef>
#include <string>
#include <vector>

namespace engine {

// A static Java method found for one call. Its end clears a pending exception.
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
    // For JNI_OnLoad, on the main thread: the machine that loads the library, and the application's classes
    // that the bridges name. They are found only while Java is calling, so they are kept from then on. A
    // later call adds classes.
    static void load(JavaVM* machine, const std::vector<std::string>& classNames);

    static JavaVM* vm();  // null before
    // Attaches the calling thread when needed; it is detached at its end unless it did so itself.
    static JNIEnv* env();

    // False when the class wasn't kept, or name and signature don't match a method: nothing is pending then
    // and nothing is left.
    static bool findStaticMethod(JniMethod& out, const char* className, const char* method,
                                 const char* signature);
    // Texts are UTF-8 here and UTF-16 there. What is no right text has a question mark in its place.
    static jstring newText(JNIEnv* env, const std::string& text);
    static std::string takeText(JNIEnv* env, jstring text);  // "" for null; gives the reference back

    // For tests with the built-in machine: the calling thread's local references. A bridge leaves none.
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

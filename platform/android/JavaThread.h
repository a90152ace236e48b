#pragma once

#include "platform/android/JavaObject.h"

#include <jni.h>

#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

namespace engine {

// References handed to C++ as opaque numbers. A number that was given back, or that belongs to another table,
// is a mistake in a bridge that would crash a device: the process ends with a line that says so.
class ReferenceTable {
public:
    explicit ReferenceTable(std::uint32_t owner) : owner(owner) {}

    jobject add(JavaReference object);  // null stays null
    const JavaReference& get(jobject reference) const;
    void remove(jobject reference);
    std::size_t live() const { return slots.size() - free.size(); }
    static std::uint32_t ownerOf(jobject reference);

    // What is added after `openFrame` is given back by `closeFrame`, as after a native method's return.
    std::vector<bool> openFrame() const;
    void closeFrame(const std::vector<bool>& usedBefore);

private:
    struct Slot {
        JavaReference object;
        std::uint16_t generation = 1;
    };
    std::size_t indexOf(jobject reference) const;

    std::uint32_t owner;
    std::vector<Slot> slots;
    std::vector<std::size_t> free;
};

// The built-in machine, in place of a real one.
JavaVM* builtInMachine();

// A thread's environment with its local references and its pending exception.
struct JavaThread : JNIEnv {
    JavaThread();
    // The calling thread's; null while it isn't attached.
    static JavaThread* current();
    static JavaThread* attach();
    static void detach();
    static JavaThread& of(JNIEnv* env) { return *static_cast<JavaThread*>(env); }

    JavaReference resolve(jobject reference) const;  // local or global
    void raise(const std::string& exception) { pending = exception.empty() ? "exception" : exception; }

    ReferenceTable locals;
    std::string pending;  // "" when no exception is pending
    int javaCalls = 0;    // of native methods, that go on
};

// While one lives, Java is calling native code on this thread. The application's own classes are found only
// then, as on a device.
class JavaIsCalling {
public:
    JavaIsCalling() : thread(*JavaThread::attach()) { ++thread.javaCalls; }
    ~JavaIsCalling() { --thread.javaCalls; }
    JavaIsCalling(const JavaIsCalling&) = delete;
    JavaIsCalling& operator=(const JavaIsCalling&) = delete;

private:
    JavaThread& thread;
};

// Global references, shared by all threads.
jobject addGlobalReference(JavaReference object);
void removeGlobalReference(jobject reference);

// The functions of JNI that the game may call. All others end the process with a line that says which.
const JNINativeInterface& javaFunctions();

[[noreturn]] void javaMistake(const std::string& text);

}  // namespace engine

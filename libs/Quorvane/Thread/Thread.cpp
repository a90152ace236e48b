/*
 * Wraps a std::thread whose body enters the Java VM before the derived class's `run` and leaves it
 * afterwards. Failures to create the thread come back from `start`, while a failure to attach is
 * reported on the new thread through `attachFailed`.
 */
#include "libs/Quorvane/Thread/Thread.h"

#include "platform/android/Jni.h"
#include "platform/engine/base/Thread.h"

#include <system_error>

namespace Quorvane {

Thread::~Thread() {
    join();
}

void Thread::join() {
    if (!handle.joinable()) return;
    try {
        handle.join();
    } catch (const std::system_error&) {
        // Joining itself throws, and a handle left joinable would end the process in its
        // destructor.
        handle.detach();  // a thread that ends itself
    }
}

int Thread::start() {
    try {
        // Assigning over a joinable handle terminates the process, so join between two starts.
        handle = std::thread(__run, this);
    } catch (const std::system_error& error) {
        return error.code().value();
    } catch (...) {
        return -9999;
    }
    return 0;
}

void* Thread::__run(void* argument) {
    const engine::WorkUnderWay work;
    auto* thread = static_cast<Thread*>(argument);
    JavaVM* vm = Jni::vm();
    void* env = nullptr;
    jint state = vm->GetEnv(&env, JNI_VERSION_1_4);
    // Already attached, so it isn't detached here either: only an attachment made below is undone.
    if (state == JNI_OK) {
        thread->run();
        return nullptr;
    }
    JNIEnv* attached = nullptr;
    if (state != JNI_EDETACHED || vm->AttachCurrentThread(&attached, nullptr) != JNI_OK) {
        thread->attachFailed();
        return nullptr;
    }
    thread->run();
    vm->DetachCurrentThread();
    return nullptr;
}

}  // namespace Quorvane

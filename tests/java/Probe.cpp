#include "libs/Quorvane/Internal/JavaCall.h"

#include <thread>

using Quorvane::Internal::callJava;

// Asks the application's DeviceHelper, as the game's bridges do, on this thread or on one of its own.
JAVA_ENTRY(jstring, Probe_ask)(JNIEnv* env, jclass, jstring text, jboolean onWorker) {
    std::string answer, question = Jni::takeText(env, text);
    auto ask = [&] { answer = callJava<std::string>("DeviceHelper", "echo", "echo", question); };
    if (onWorker) {
        std::thread(ask).join();
    } else {
        ask();
    }
    return Jni::newText(env, answer);
}

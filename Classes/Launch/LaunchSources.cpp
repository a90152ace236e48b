// The host reports what opened the game: a link, an event page, a raid's call for help, another application.
// It may do so from any thread; the screens hear of it on the main thread, in the order reported.
#include "Classes/View/Router/DefaultTransition.h"
#include "libs/Quorvane/Internal/JavaCall.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"

namespace {

template <class... Text>
void lead(void (*transit)(const Text&...), const Text&... texts) {
    Quorvane::ThreadHelper::getInstance()->runInMainThread([=] { transit(texts...); });
}

}  // namespace

JAVA_ENTRY(void, LaunchHelper_launchFrom)(JNIEnv* env, jclass, jstring token) {
    lead(DefaultTransition::transitFromUrl, Jni::takeText(env, token));
}

JAVA_ENTRY(void, LaunchHelper_launchFromEventPage)(JNIEnv* env, jclass, jstring name) {
    lead(DefaultTransition::transitFromEventPage, Jni::takeText(env, name));
}

JAVA_ENTRY(void, LaunchHelper_launchFromRaid)(JNIEnv* env, jclass, jstring hostCode, jstring discoveryCode) {
    const std::string host = Jni::takeText(env, hostCode);
    lead(DefaultTransition::transitFromRaid, host, Jni::takeText(env, discoveryCode));
}

JAVA_ENTRY(void, LaunchHelper_launchFromOtherApp)(JNIEnv* env, jclass, jstring type, jstring code) {
    const std::string kind = Jni::takeText(env, type);
    lead(DefaultTransition::transitFromOtherApp, kind, Jni::takeText(env, code));
}

/*
 * Plays the native half of the game's Java classes, so that tests can see what Java calls back.
 * When the VM loads the library, JNI_OnLoad hands the machine and the class names to engine::Jni,
 * which the other functions use for their texts. The callbacks turn their arguments into one short
 * text and pass it to record, which appends it to the list that the tests read and clear through
 * nativeCalls. App_getAppVer alone answers Java and records nothing.
 */
#include "platform/engine/base/Thread.h"
#include "tests/platform/android/Bridge.h"

// The list lives as long as the process, so entries of one test stay until somebody clears them.
std::vector<std::string>& nativeCalls() {
    static std::vector<std::string> calls;
    return calls;
}

namespace {

std::string text(JNIEnv* env, jstring given) {
    return engine::Jni::takeText(env, given);
}

// A call on the wrong thread fails the test but is still recorded, as EXPECT_TRUE does not return.
// The list has no lock and relies on that one thread.
void record(const std::string& call) {
    EXPECT_TRUE(engine::isMainThread()) << call;
    nativeCalls().push_back(call);
}

}  // namespace

// As the game's library does.
extern "C" JNIEXPORT jint JNI_OnLoad(JavaVM* machine, void*) {
    std::vector<std::string> classes;
    for (const char* name :
         {"App", "ClipboardHelper", "CrashlyticsHelper", "CryptoHelper", "DeviceHelper", "FacebookHelper",
          "GooglePlusHelper", "IOHelper", "LaunchHelper", "LocalNotificationHelper", "LocationManager",
          "NetworkHelper", "PurchaseHelper", "ReviewHelper", "TaskHelper", "TestHelper", "WebViewHelper",
          "util/AppsFlyerHelper"}) {
        classes.push_back(std::string("jp/morrowick/Quorvane/") + name);
    }
    engine::Jni::load(machine, classes);
    return JNI_VERSION_1_6;
}

// The VM finds these functions by their exported name, so package, class and method must match the
// Java side exactly, and extern "C" keeps C++ from changing the name.
#define NATIVE(result, name) extern "C" JNIEXPORT result Java_jp_morrowick_Quorvane_##name

NATIVE(void, NetworkHelper_callbackSuccessConnection)(JNIEnv* env, jclass, jstring answer) {
    record("success(" + text(env, answer) + ")");
}
NATIVE(void, NetworkHelper_callbackFailedConnection)(JNIEnv* env, jclass, jstring reason) {
    record("failure(" + text(env, reason) + ")");
}
NATIVE(void, NetworkHelper_callbackDownloadImage)(JNIEnv*, jclass, jboolean done) {
    record(done ? "image(yes)" : "image(no)");
}
NATIVE(void, WebViewHelper_callBackBrowserClose)(JNIEnv*, jclass) {
    record("browser closed");
}
NATIVE(void, GooglePlusHelper_callbackSuccessLogin)
(JNIEnv* env, jclass, jstring token, jstring account, jstring) {
    record(text(env, account) + " " + text(env, token));
}
NATIVE(void, GooglePlusHelper_callbackFail)(JNIEnv* env, jclass, jstring reason) {
    record("sign-in(" + text(env, reason) + ")");
}
NATIVE(void, GooglePlusHelper_callbackSuccess)(JNIEnv*, jclass) {
    record("signed out");
}
NATIVE(void, LocationManager_callbackFail)
(JNIEnv*, jclass, jboolean error, jboolean denied, jboolean timedOut, jstring reason) {
    // Only a plain refusal with a reason counts as denied; any other mix of flags gives the text
    // with the question mark.
    record(denied && !error && !timedOut && reason ? "position denied" : "position?");
}
NATIVE(void, PurchaseHelper_callbackFail)(JNIEnv*, jclass, jint code) {
    record("store(" + std::to_string(code) + ")");
}
NATIVE(void, PurchaseHelper_successRequestIncompletePurchases)(JNIEnv* env, jclass, jobjectArray ids) {
    record("incomplete purchases: " + std::to_string(env->GetArrayLength(ids)));
}
NATIVE(void, PurchaseHelper_successRequestProducts)(JNIEnv* env, jclass, jobjectArray products) {
    std::string call = "products";
    for (jsize i = 0; i < env->GetArrayLength(products); ++i) {
        jobject product = env->GetObjectArrayElement(products, i);
        jclass cls = env->GetObjectClass(product);
        auto title = env->GetObjectField(product, env->GetFieldID(cls, "title", "Ljava/lang/String;"));
        double price = env->GetDoubleField(product, env->GetFieldID(cls, "price", "D"));
        // std::to_string writes six decimals, so 1.99 becomes "1.990000" and is cut to "1.99".
        call += " " + text(env, static_cast<jstring>(title)) + "=" + std::to_string(price).substr(0, 4);
    }
    record(call);  // leaves its references to the VM, as Java allows
}
NATIVE(jstring, App_getAppVer)(JNIEnv* env, jclass) {
    return engine::Jni::newText(env, "7.10");
}
NATIVE(void, LaunchHelper_launchFrom)(JNIEnv* env, jclass, jstring token) {
    record("room " + text(env, token));
}
NATIVE(void, LaunchHelper_launchFromRaid)(JNIEnv* env, jclass, jstring host, jstring discovery) {
    record("raid " + text(env, host) + " " + text(env, discovery));
}

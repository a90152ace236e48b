#include "platform/android/Jni.h"

// The Java machine loads the game. Whoever calls a static method of another class adds it here: elsewhere the
// machine doesn't find the application's classes.
extern "C" JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* machine, void*) {
    std::vector<std::string> classes;
    for (const char* name :
         {"ClipboardHelper", "CrashlyticsHelper", "CryptoHelper", "DeviceHelper", "FacebookHelper",
          "GooglePlusHelper", "IOHelper", "LocalNotificationHelper", "LocationManager", "NetworkHelper",
          "PurchaseHelper", "ReviewHelper", "TaskHelper", "WebViewHelper", "util/AppsFlyerHelper"}) {
        classes.push_back(std::string("jp/morrowick/Quorvane/") + name);
    }
    Jni::load(machine, classes);
    return JNI_VERSION_1_6;
}

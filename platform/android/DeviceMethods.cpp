/*
 * Defines the Java methods that ask about the device or act on it: facts, screen, clipboard,
 * reminders and location. Facts that a desktop lacks get fixed answers. Clipboard texts, notices
 * and reminders go into HostRecords, and reminders wait there until AndroidHost::remind() takes
 * them. Handlers run on the caller's thread, so the answer to a location request is posted to
 * reach the game on its main thread.
 */
#include "platform/android/AndroidHost.h"
#include "platform/android/HostMethods.h"
#include "platform/android/HostRecords.h"
#include "platform/engine/base/Clock.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/runtime/Notice.h"

#include <SDL.h>
#include <sys/utsname.h>

#include <cctype>
#include <cstdlib>
#include <filesystem>

namespace engine {
namespace {

// Screen saver and clipboard belong to SDL's video part; callers leave them alone when it was not
// started.
bool hasWindow() {
    return SDL_WasInit(SDL_INIT_VIDEO) != 0;
}

std::string osVersion() {
    utsname system{};
    uname(&system);
    return system.release;
}

// The country of a locale such as ja_JP.UTF-8.
std::string country() {
    const std::string& wished = AndroidHost::getInstance().settings().country;
    if (!wished.empty()) return wished;
    // In the order in which the system itself ranks them: LC_ALL overrules the others, and LANG is
    // the fallback.
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* text = std::getenv(variable);
        if (!text || !*text) continue;
        std::string locale = text;
        std::size_t mark = locale.find('_');
        // In "ja_JP.UTF-8" the mark is at 2 and the result is "JP". The size check makes sure that
        // two letters follow the mark.
        if (mark != std::string::npos && mark + 2 < locale.size() && std::isupper(locale[mark + 1])) {
            return locale.substr(mark + 1, 2);
        }
        // The first variable with a text decides, even if it names no country: "C" ends here and
        // gives "US", whatever LANG says.
        break;
    }
    return "US";
}

long long freeBytes() {
    std::error_code error;
    // The space that an ordinary process may use, which can be less than what is free. The error
    // code keeps a missing folder from throwing.
    auto space = std::filesystem::space(Files::writablePath(), error);
    return error ? 0 : static_cast<long long>(space.available);
}

}  // namespace

void showNotice(AndroidHost& host, const std::string& text) {
    constexpr float kSeconds = 4;
    log(LogPriority::info, "Notice", "%s", text.c_str());
    host.records().addSystemMessage(text);
    notice::show(text, kSeconds);
}

void defineDeviceMethods(AndroidHost& host) {
    const std::string device = helper("DeviceHelper");
    // Shortens the definitions of methods that take nothing and return a text. It captures locals
    // by reference, so it must not outlive this function; the handler it defines holds its own
    // copy of the answer.
    auto text = [&](const char* method, std::function<std::string()> answer) {
        host.define(device, method, signature("()T"), [answer](const Arguments&) { return answer(); });
    };
    auto nothing = [](const Arguments&) { return Value(); };

    host.define(device, "getDeviceVersion", "()F", [](const Arguments&) { return 33.0f; });
    text("getOsVersion", osVersion);
    text("getUserAgent", [&host] { return host.settings().userAgent; });
    text("getCountry", country);
    // Unlike getCountry, this doesn't fall back on the locale: without the setting the game gets
    // "".
    text("getSimCountry", [&host] { return host.settings().country; });
    for (const char* method : {"getAdvertisingId", "getDeviceToken"}) text(method, [] { return ""; });
    host.define(device, "getTimeDifference", "()I",
                [&host](const Arguments&) { return host.timeDifference(); });
    host.define(device, "getDeviceAvailableStoregeSize", "()J", [](const Arguments&) { return freeBytes(); });
    host.define(device, "isAmazonApps", "()Z", [](const Arguments&) { return false; });
    host.define(device, "isPushNotificationEnabled", "()Z", [](const Arguments&) { return false; });
    host.define(device, "showSystemMessage", signature("(T)V"), [&host](const Arguments& a) {
        showNotice(host, a[0].asString());
        return Value();
    });
    host.define(device, "setKeepScreenOn", "(Z)V", [](const Arguments& a) {
        if (hasWindow()) a[0].asBool() ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
        return Value();
    });
    host.define(device, "setMultipleTouchEnabled", "(Z)V", nothing);  // the window has one finger: the mouse
    host.define(device, "vibrate", "(F)V", nothing);
    host.define(device, "vibrateTwice", "()V", nothing);
    host.define(device, "resetOrientation", "()V", nothing);

    host.define(helper("ClipboardHelper"), "copyText", signature("(T)V"), [&host](const Arguments& a) {
        // Recorded with or without a window, so that a headless run can read back what was copied.
        host.records().setClipboard(a[0].asString());
        if (hasWindow()) SDL_SetClipboardText(a[0].asString().c_str());
        return Value();
    });

    const std::string notifications = helper("LocalNotificationHelper");
    host.define(notifications, "send", signature("(TII)V"), [&host](const Arguments& a) {
        int seconds = a[1].asInt(), id = a[2].asInt();
        // A delay of zero or less is ignored. Due times are in microseconds: 60 seconds add
        // 60000000. The LL suffix matters, as an int would overflow beyond 2147 seconds.
        if (seconds > 0)
            host.records().addNotification({id, a[0].asString(), systemTime() + seconds * 1000000LL});
        return Value();
    });
    host.define(notifications, "cancel", "(I)V", [&host](const Arguments& a) {
        host.records().removeNotification(a[0].asInt());
        return Value();
    });

    // Nobody gives the position away, so each request is answered with "denied", unless it was cancelled
    // before.
    const std::string location = helper("LocationManager");
    // The number of the latest request, shared by the two handlers below and by answers still
    // waiting. Atomic, because the handlers may be called from different threads.
    auto requests = std::make_shared<std::atomic<int>>(0);
    host.define(location, "isLocationEnabled", "()Z", [](const Arguments&) { return false; });
    host.define(location, "start", "(FI)V", [&host, location, requests](const Arguments&) {
        // The first start makes it 1. If cancel raises it to 2 before the posted answer runs, 1 no
        // longer matches and the answer is left out. A second start does the same, so that just
        // the later request is answered.
        int request = ++*requests;
        host.post([=, &host] {
            if (request != *requests) return;
            host.callNative(location, "callbackFail", false, true, false, "the position is not available");
        });
        return Value();
    });
    host.define(location, "cancel", "()V", [requests](const Arguments&) {
        // Raising the number is enough to outdate a waiting answer, and harmless when there is
        // none.
        ++*requests;
        return Value();
    });
}

}  // namespace engine

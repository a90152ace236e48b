#pragma once

#include <string>

namespace Quorvane::Internal {

// What only the host knows about the device, and a few things it does with it. What the host can't tell is
// "", 0 or false.
class DeviceWrapper {
public:
    static float getDeviceVersion();  // the platform's API level
    static std::string getOsVersion();
    static std::string getUserAgent();
    static std::string getCountry();
    static std::string getSimCountry();  // in lower case
    static std::string getLanguage();    // of master tables and requests; texts follow Localized
    // Seconds from the game's time zone to the player's.
    static int getTimeDifference();
    static std::string getAdvertisingId();
    static std::string getDeviceToken();
    static long long getDeviceAvailableStoregeSize();  // bytes
    static bool isKindle();
    static std::string getDeviceTypeString();  // "android" or "kindle"
    static bool isPushNotificationEnabled();

    static void showSystemMessage(const std::string& text);
    static void setSleepEnabled(bool enabled);
    static void enableMultiTouch();
    static void disableMultiTouch();
    static void vibrate(float seconds);
    static void vibrateTwice();
    static void resetOrientation();

    // The same on every device of this platform. Screens add the margins to their layouts.
    static std::string getMarket() { return "goog"; }
    static float getMarginTop() { return 0; }
    static float getMarginBottom() { return 0; }
    static float getAvailableMem() { return 0; }
};

}  // namespace Quorvane::Internal

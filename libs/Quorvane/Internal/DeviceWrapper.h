#pragma once

#include <string>

namespace Quorvane::Internal {

// What only the host knows about the device, and the few things that it does with it. A missing method gives
// "", 0 or false.
class DeviceWrapper {
public:
    static float getDeviceVersion();  // the system's API level
    static std::string getOsVersion();
    static std::string getUserAgent();
    static std::string getCountry();
    static std::string getSimCountry();  // lower case
    static std::string getAdvertisingId();
    static std::string getDeviceToken();  // of push notices
    static std::string getDeviceTypeString();
    static std::string getMarket() { return "goog"; }
    static bool isKindle();
    static bool isPushNotificationEnabled();
    // Seconds from the game's time zone to the player's.
    static int getTimeDifference();
    static long long getDeviceAvailableStoregeSize();  // bytes
    static float getAvailableMem() { return 0; }

    // What screens leave free above and below their layouts.
    static float getMarginTop() { return 0; }
    static float getMarginBottom() { return 0; }

    static void showSystemMessage(const std::string& text);
    static void setSleepEnabled(bool enabled);  // false keeps the screen on
    static void enableMultiTouch();
    static void disableMultiTouch();
    static void vibrate(float seconds);
    static void vibrateTwice();
    static void resetOrientation();
};

}  // namespace Quorvane::Internal

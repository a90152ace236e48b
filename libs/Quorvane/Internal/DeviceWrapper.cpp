#include "libs/Quorvane/Internal/DeviceWrapper.h"

#include "libs/Quorvane/Internal/JavaCall.h"
#include "libs/Quorvane/Text/TextRules.h"

#include <algorithm>

namespace Quorvane::Internal {
namespace {

constexpr const char* kHelper = "DeviceHelper";

void setMultipleTouchEnabled(bool enabled) {
    callJava<void>(kHelper, "setMultipleTouchEnabled", "setMultipleTouchEnabled", enabled);
}

}  // namespace

float DeviceWrapper::getDeviceVersion() {
    return callJava<float>(kHelper, "getDeviceVersion", "getDeviceVersionJni");
}

std::string DeviceWrapper::getOsVersion() {
    return callJava<std::string>(kHelper, "getOsVersion", "getOsVersionJni");
}

std::string DeviceWrapper::getUserAgent() {
    return callJava<std::string>(kHelper, "getUserAgent", "getUserAgentJni");
}

std::string DeviceWrapper::getCountry() {
    return callJava<std::string>(kHelper, "getCountry", "getCountry");
}

std::string DeviceWrapper::getSimCountry() {
    return text::toLower(callJava<std::string>(kHelper, "getSimCountry", "getSimCountry"));
}

std::string DeviceWrapper::getAdvertisingId() {
    return callJava<std::string>(kHelper, "getAdvertisingId", "getAdvertisingIdJni");
}

std::string DeviceWrapper::getDeviceToken() {
    return callJava<std::string>(kHelper, "getDeviceToken", nullptr);
}

std::string DeviceWrapper::getDeviceTypeString() {
    return isKindle() ? "kindle" : "android";
}

bool DeviceWrapper::isKindle() {
    return callJava<bool>(kHelper, "isAmazonApps", "isAmazonApps");
}

bool DeviceWrapper::isPushNotificationEnabled() {
    return callJava<bool>(kHelper, "isPushNotificationEnabled", "isPushNotificationEnabled");
}

int DeviceWrapper::getTimeDifference() {
    int seconds = callJava<int>(kHelper, "getTimeDifference", "getTimeDifference");
    return seconds == -1 ? 0 : seconds;  // -1: no such method
}

long long DeviceWrapper::getDeviceAvailableStoregeSize() {
    constexpr const char* kMethod = "getDeviceAvailableStoregeSize";
    return std::max(0LL, callJava<long long>(kHelper, kMethod, kMethod));
}

void DeviceWrapper::showSystemMessage(const std::string& text) {
    callJava<void>(kHelper, "showSystemMessage", "showSystemMessage", text);
}

void DeviceWrapper::setSleepEnabled(bool enabled) {
    callJava<void>(kHelper, "setKeepScreenOn", nullptr, !enabled);
}

void DeviceWrapper::enableMultiTouch() {
    setMultipleTouchEnabled(true);
}

void DeviceWrapper::disableMultiTouch() {
    setMultipleTouchEnabled(false);
}

void DeviceWrapper::vibrate(float seconds) {
    callJava<void>(kHelper, "vibrate", "vibrate", seconds);
}

void DeviceWrapper::vibrateTwice() {
    callJava<void>(kHelper, "vibrateTwice", "vibrateTwice");
}

void DeviceWrapper::resetOrientation() {
    callJava<void>(kHelper, "resetOrientation", "resetOrientation");
}

}  // namespace Quorvane::Internal

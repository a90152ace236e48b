#include "libs/Quorvane/Internal/DeviceWrapper.h"

#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Internal/JavaCall.h"
#include "libs/Quorvane/Model/VersionModel.h"
#include "libs/Quorvane/Text/String.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/event/Input.h"

namespace Quorvane::Internal {
namespace {

constexpr const char* kHelper = "DeviceHelper";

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
    return String::toLower(callJava<std::string>(kHelper, "getSimCountry", "getSimCountry"));
}

std::string DeviceWrapper::getLanguage() {
    return engine::SettingsStore::getString("CurrentLanguage", "en");
}

int DeviceWrapper::getTimeDifference() {
    return callJava<int>(kHelper, "getTimeDifference", "getTimeDifference");
}

std::string DeviceWrapper::getAdvertisingId() {
    return callJava<std::string>(kHelper, "getAdvertisingId", "getAdvertisingIdJni");
}

std::string DeviceWrapper::getDeviceToken() {
    return callJava<std::string>(kHelper, "getDeviceToken", nullptr);
}

long long DeviceWrapper::getDeviceAvailableStoregeSize() {
    return callJava<long long>(kHelper, "getDeviceAvailableStoregeSize", "getDeviceAvailableStoregeSize");
}

bool DeviceWrapper::isKindle() {
    return callJava<bool>(kHelper, "isAmazonApps", "isAmazonApps");
}

std::string DeviceWrapper::getDeviceTypeString() {
    return isKindle() ? "kindle" : "android";
}

bool DeviceWrapper::isPushNotificationEnabled() {
    return callJava<bool>(kHelper, "isPushNotificationEnabled", "isPushNotificationEnabled");
}

void DeviceWrapper::showSystemMessage(const std::string& text) {
    callJava<void>(kHelper, "showSystemMessage", "showSystemMessage", text);
}

void DeviceWrapper::setSleepEnabled(bool enabled) {
    callJava<void>(kHelper, "setKeepScreenOn", nullptr, !enabled);
}

// The device passes further fingers on, and the game's input serves them.
void DeviceWrapper::enableMultiTouch() {
    engine::input::setMultipleTouchEnabled(true);
    callJava<void>(kHelper, "setMultipleTouchEnabled", "setMultipleTouchEnabled", true);
}

void DeviceWrapper::disableMultiTouch() {
    engine::input::setMultipleTouchEnabled(false);
    callJava<void>(kHelper, "setMultipleTouchEnabled", "setMultipleTouchEnabled", false);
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

JAVA_ENTRY(jint, DeviceHelper_getOrientation)(JNIEnv*, jclass) {
    return 2;
}

JAVA_ENTRY(jstring, App_getAppVer)(JNIEnv* env, jclass) {
    return Jni::newText(env, Quorvane::ApplicationModel::version()->description());
}

/*
 * Passes values, events and the user's id straight on to a Java helper and keeps nothing on this
 * side. In the other direction, Java fetches the kit's key through an exported function.
 */
#include "libs/Quorvane/Internal/AppsFlyerWrapper.h"

#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Internal/JavaMap.h"

using Quorvane::Internal::callJava;

namespace Quorvane {
namespace {

constexpr const char* kHelper = "util/AppsFlyerHelper";

}  // namespace

// Text, whole numbers and fractions each have a Java method of their own name, so name and
// argument type have to change together.
void AppsFlyerWrapper::addTrackValueStr(const std::string& key, const std::string& value) {
    callJava<void>(kHelper, "addTrackValueStr", "addTrackValue(string, string)", key, value);
}

void AppsFlyerWrapper::addTrackValueInt(const std::string& key, int value) {
    callJava<void>(kHelper, "addTrackValueInt", "addTrackValue(string, int)", key, value);
}

void AppsFlyerWrapper::addTrackValueFloat(const std::string& key, float value) {
    callJava<void>(kHelper, "addTrackValueFloat", "addTrackValue(string, float)", key, value);
}

void AppsFlyerWrapper::resetTrackValues() {
    callJava<void>(kHelper, "resetTrackValues", "resetTrackValues()");
}

void AppsFlyerWrapper::sendTrackingWithName(const std::string& name) {
    callJava<void>(kHelper, "sendTrackingWithName", "sendTrackingWithName(string)", name);
}

// Calls the Java method of the same name as the overload above, told apart by the map. These
// values are given with this one event.
void AppsFlyerWrapper::sendTrackingWithName(const std::string& name, const ValueMap& values) {
    callJava<void>(kHelper, "sendTrackingWithName", "sendTrackingWithName(String,Map)", name,
                   Internal::JavaMap{values});
}

void AppsFlyerWrapper::setCustomerUserId(const std::string& id) {
    callJava<void>(kHelper, "setCustomerUserId", "setCustomerUserId(string)", id);
}

}  // namespace Quorvane

// The name spells out the Java package, class and method that declare it; renaming one side alone
// breaks the call.
JAVA_ENTRY(jstring, util_AppsFlyerHelper_getAppsFlyerAppKey)(JNIEnv* env, jclass) {
    return Jni::newText(env, Quorvane::BuildSettings::attributionKey);
}

// Where the player came from; nobody asks.
JAVA_ENTRY(void, util_AppsFlyerHelper_onConversionSuccess)(JNIEnv*, jclass, jstring, jstring, jstring) {}

#include "libs/Quorvane/Internal/LocationWrapper.h"

#include "libs/Quorvane/Internal/JavaCall.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>
#include <cmath>

namespace Quorvane::Internal {
namespace {

constexpr const char* kHelper = "LocationManager";

}  // namespace

LocationWrapper* LocationWrapper::getInstance() {
    static auto* wrapper = new LocationWrapper;
    return wrapper;
}

bool LocationWrapper::isLocationEnable() {
    return callJava<bool>(kHelper, "isLocationEnabled", "isLocationEnabled");
}

bool LocationWrapper::getLocationInfo(Ref* target, SuccessHandler onSuccess, FailureHandler onFail,
                                      float timeout, GetLocationAccuracy accuracy) {
    question = {true, target, onSuccess, onFail};
    int level = static_cast<int>(accuracy);
    if (level < 1 || level > 4) level = 0;
    if (!askJava<void>(kHelper, "start", "start", timeout, level)) {
        engine::Director::getInstance()->getScheduler()->post(
            [this] { onFailGetLocation(GetLocationError::Unexpected, "no location service"); });
    }
    return true;
}

void LocationWrapper::getLocationCancel() {
    if (question.isOpen) callJava<void>(kHelper, "cancel", "cancel");
    question = Question();
}

void LocationWrapper::onSuccessGetLocation(Coordinate place) {
    place.isValid = true;
    Question answered = std::exchange(question, Question());  // the target may ask again at once
    if (answered.target && answered.onSuccess) (answered.target->*answered.onSuccess)(place);
}

void LocationWrapper::onFailGetLocation(GetLocationError error, const std::string& reason) {
    Question answered = std::exchange(question, Question());
    if (answered.target && answered.onFail) (answered.target->*answered.onFail)(error, reason);
}

bool LocationWrapper::isRange(Coordinate a, Coordinate b, unsigned int radius) {
    // The sum below may come out a few centimetres off.
    if (a.latitude == b.latitude && a.longitude == b.longitude) return true;
    constexpr double kRadians = 0.01745329238474369;  // to a degree, in single precision
    constexpr double kEarthRadius = 6378137;          // metres
    double phiA = a.latitude * kRadians, phiB = b.latitude * kRadians;
    double turn = b.longitude * kRadians - a.longitude * kRadians;
    double cosine = std::sin(phiA) * std::sin(phiB) + std::cos(phiA) * std::cos(phiB) * std::cos(turn);
    // Nor may rounding put it outside: acos would give no number.
    return std::acos(std::clamp(cosine, -1.0, 1.0)) * kEarthRadius <= radius;
}

}  // namespace Quorvane::Internal

using Quorvane::Coordinate;
using Quorvane::GetLocationError;
using Quorvane::Internal::LocationWrapper;

JAVA_ENTRY(void, LocationManager_callbackSuccess)
(JNIEnv*, jclass, jdouble latitude, jdouble longitude, jdouble extra) {
    LocationWrapper::getInstance()->onSuccessGetLocation({latitude, longitude, false, extra});
}

JAVA_ENTRY(void, LocationManager_callbackFail)
(JNIEnv* env, jclass, jboolean error, jboolean denied, jboolean timedOut, jstring reason) {
    GetLocationError kind = timedOut ? GetLocationError::TimeOut
                            : denied ? GetLocationError::Denied
                            : error  ? GetLocationError::Unexpected
                                     : GetLocationError::Failed;
    LocationWrapper::getInstance()->onFailGetLocation(kind, Jni::takeText(env, reason));
}

#include "libs/Quorvane/Internal/FacebookWrapper.h"

#include "libs/Quorvane/Internal/JavaMap.h"

using Quorvane::Internal::callJava;
using Quorvane::Internal::JavaBundle;

namespace Quorvane {
namespace {

constexpr const char* kHelper = "FacebookHelper";
FacebookWrapper* instance = nullptr;

}  // namespace

FacebookWrapper* FacebookWrapper::getInstance() {
    if (!instance) instance = new FacebookWrapper;
    return instance;
}

void FacebookWrapper::setInstance(FacebookWrapper* wrapper) {
    instance = wrapper;
}

void FacebookWrapper::sendTrackingPurchase(double amount, const std::string& currency) {
    callJava<void>(kHelper, "sendTrackingPurchase", "sendTrackingPurchase", amount, currency);
}

void FacebookWrapper::sendTrackingCompleteTutorial() {
    callJava<void>(kHelper, "sendTrackingCompleteTutorial", "sendTrackingCompleteTutorial");
}

void FacebookWrapper::sendTrackingEventName(const std::string& name) {
    callJava<void>(kHelper, "sendTrackingEventName", "sendTrackingEventName", name);
}

void FacebookWrapper::sendTracking(EventType type, const ValueMap& parameters, double value) {
    if (type == CompleteTutorial) return sendTrackingCompleteTutorial();
    const char* method = type == AchievedLevel  ? "sendTrackingAchievedLevel"
                         : type == SpentCredits ? "sendTrackingSpentCredits"
                                                : "sendTrackingViewedContent";
    callJava<void>(kHelper, method, {"sendTrackingXXXXXXXX", method}, JavaBundle{parameters}, value);
}

void FacebookWrapper::sendTrackingEventNameWithParams(const std::string& name, const ValueMap& parameters) {
    callJava<void>(kHelper, "sendTrackingEventName", "sendTrackingEventNameWithParams", name,
                   JavaBundle{parameters});
}

}  // namespace Quorvane

SNS_ENTRIES(FacebookHelper, 1)

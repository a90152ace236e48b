#pragma once

#include "libs/Quorvane/Internal/SnsSession.h"

namespace Quorvane {

// Reports events to the advertising kit of the network. Its sign-in is never asked for.
class FacebookWrapper : public Internal::SnsSession {
public:
    enum EventType { AchievedLevel, CompleteTutorial, SpentCredits, ViewedContent };

    static FacebookWrapper* getInstance();
    // The caller keeps it alive.
    static void setInstance(FacebookWrapper* wrapper);
    int getType() const override { return 1; }

    static void sendTrackingPurchase(double amount, const std::string& currency);
    static void sendTrackingCompleteTutorial();
    static void sendTrackingEventName(const std::string& name);
    // Of the parameters, integers and texts travel with the event. The completed tutorial has neither
    // parameters nor a value.
    static void sendTracking(EventType type, const ValueMap& parameters, double value);
    static void sendTrackingEventNameWithParams(const std::string& name, const ValueMap& parameters);

protected:
    FacebookWrapper() : SnsSession("FacebookHelper") {}
};

}  // namespace Quorvane

#pragma once

#include "platform/engine/Names.h"

#include <string>

namespace Quorvane {

// Tells the kit that counts installations what players do. Values added before an event travel with it. Any
// thread.
class AppsFlyerWrapper {
public:
    static void addTrackValueStr(const std::string& key, const std::string& value);
    static void addTrackValueInt(const std::string& key, int value);
    static void addTrackValueFloat(const std::string& key, float value);
    static void resetTrackValues();
    static void sendTrackingWithName(const std::string& name);
    // Fractions go as doubles: floats are left out.
    static void sendTrackingWithName(const std::string& name, const ValueMap& values);
    static void setCustomerUserId(const std::string& id);
};

}  // namespace Quorvane

#pragma once

#include "platform/engine/base/Value.h"

#include <string>
#include <vector>

namespace engine {

// Takes the game's events and keeps the last ones in memory; nothing is sent. Main thread only. A property
// set maps names to texts, integers, numbers and booleans.
class Analytics {
public:
    struct Event {
        std::string name, player;
        ValueMap properties;  // with those that go with every event
    };

    static void init(const std::string& applicationId, const std::string& address);
    static void enableAutoTrack(const std::string&) {}
    static void calibrateTimeWithNtp(const std::string&) {}
    // Go with every event from now on; an event's own properties win.
    static void setSuperProperties(const ValueMap& properties, const std::string& application = "");
    static void login(const std::string& player, const std::string& application = "");
    static void track(const std::string& name, const ValueMap& properties,
                      const std::string& application = "");

    static const std::vector<Event>& events();  // oldest first, the last 200
    static void reset();                        // for tests
};

}  // namespace engine

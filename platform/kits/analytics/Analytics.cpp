/*
 * Collects events in one process-wide state, each stamped with the player and the shared
 * properties of the moment it is tracked. Later changes to either leave stored events as they are.
 * Until `init` is called events are dropped, while a login and shared properties are kept already.
 */
#include "platform/kits/analytics/Analytics.h"

namespace engine {
namespace {

constexpr std::size_t kMostEvents = 200;

struct State {
    bool isStarted = false;
    std::string player;
    ValueMap superProperties;
    std::vector<Analytics::Event> events;
};

State& state() {
    static State& instance = *new State;
    return instance;
}

}  // namespace

void Analytics::init(const std::string&, const std::string&) {
    state().isStarted = true;
}

void Analytics::setSuperProperties(const ValueMap& properties, const std::string&) {
    for (const auto& property : properties) state().superProperties[property.first] = property.second;
}

void Analytics::login(const std::string& player, const std::string&) {
    state().player = player;
}

void Analytics::track(const std::string& name, const ValueMap& properties, const std::string&) {
    if (!state().isStarted) return;
    Event event{name, state().player, properties};
    // `insert` skips names that are already present, so the event's own value stays.
    event.properties.insert(state().superProperties.begin(), state().superProperties.end());
    std::vector<Event>& events = state().events;
    if (events.size() == kMostEvents) events.erase(events.begin());
    events.push_back(std::move(event));
}

const std::vector<Analytics::Event>& Analytics::events() {
    return state().events;
}

// Clears the started flag too, so `init` is needed again before events are kept.
void Analytics::reset() {
    state() = {};
}

}  // namespace engine

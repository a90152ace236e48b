#pragma once

#include "platform/engine/base/Ref.h"

#include <string>

namespace engine {

// What a listener is handed beside the touch or key. Nobody reads anything from it; custom events carry a
// name.
class Event : public Ref {};

// An event of the application's own, known by its full name. The user data is never owned.
class CustomEvent : public Event {
public:
    explicit CustomEvent(std::string name) : name(std::move(name)) {}

    const std::string& getName() const { return name; }
    void setUserData(void* data) { userData = data; }
    void* getUserData() const { return userData; }

private:
    std::string name;
    void* userData = nullptr;
};

}  // namespace engine

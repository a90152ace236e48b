#pragma once

#include "libs/framework/Battle/Message.h"

#include <string>

// A value of a skill's message; an empty one where the skill leaves it out. One of another type is a slip of
// the skill's, and logged.
template <class T>
T skillValue(const Drelm::Framework::Battle::Message& message, const char* name) {
    auto* found = message.GetParamaer(name);
    const auto* parameter = Drelm::Framework::Battle::parameterAs<T>(found);
    if (found && !parameter) {
        const std::string owner = "Message " + std::to_string(message.GetType());
        Drelm::Framework::Battle::reportWrongParameter(owner.c_str(), name, found);
    }
    return parameter ? parameter->GetValue() : T();
}

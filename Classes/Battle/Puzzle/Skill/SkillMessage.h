#pragma once

#include "libs/framework/Battle/Message.h"

// A value of a skill's message; an empty one where the skill leaves it out.
template <class T>
T skillValue(const Drelm::Framework::Battle::Message& message, const char* name) {
    const auto* parameter = Drelm::Framework::Battle::parameterAs<T>(message.GetParamaer(name));
    return parameter ? parameter->GetValue() : T();
}

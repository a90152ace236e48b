#pragma once

#include "libs/framework/Battle/Message.h"

namespace Battle {

// What a message carries under a name, or `absent`.
template <class T>
T valueOr(const Drelm::Framework::Battle::Message& message, const char* name, T absent) {
    auto* parameter = Drelm::Framework::Battle::parameterAs<T>(message.GetParamaer(name));
    return parameter ? parameter->GetValue() : absent;
}

}  // namespace Battle

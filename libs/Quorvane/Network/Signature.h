#pragma once

#include "platform/engine/Names.h"

#include <string>

namespace Quorvane {

// The signature of a request's parameters or an answer's value: 64 digits, "" when the host can't sign.
std::string computeHash(const std::string& key, const ValueMap& parameters);
// What is neither a map nor a list is signed as an empty text.
std::string computeHash(const std::string& key, const Value& value);

}  // namespace Quorvane

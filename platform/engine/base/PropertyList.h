#pragma once

#include "platform/engine/base/Value.h"

#include <string>

namespace engine {

// Reads a property list in XML: <dict>, <array>, <string>, <integer>, <real>, <true/>, <false/>. False when
// it is malformed: `out` is then null, and `error` says what is wrong and where.
bool parsePropertyList(const std::string& text, Value& out, std::string* error = nullptr);

}  // namespace engine

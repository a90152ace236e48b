#pragma once

#include "platform/engine/base/Value.h"

#include <string>

namespace engine {

enum class JsonNumbers {
    allDouble,       // as answers of the server are read; what follows the first value is ignored
    wholeAsInteger,  // as the project's own resource files are read
};

// False when the text is malformed: `out` is then null, and `error` says what is wrong and where ("':' is
// missing at line 3, column 7"). A repeated key: the last one wins.
bool parseJson(const std::string& text, Value& out, JsonNumbers numbers, std::string* error = nullptr);

// A text as JSON writes it, quotes included.
std::string jsonQuoted(const std::string& text);

}  // namespace engine

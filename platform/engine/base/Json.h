#pragma once

#include "platform/engine/base/Value.h"

#include <string>

namespace engine {

enum class JsonNumbers {
    allDouble,       // as answers of the server are read
    wholeAsInteger,  // as the project's own resource files are read
};

// False when the text is malformed; `error` then says where ("line 3, column 7").
bool parseJson(const std::string& text, Value& out, JsonNumbers numbers, std::string* error = nullptr);

}  // namespace engine

#pragma once

#include <cstddef>
#include <cstring>

namespace Drelm::Framework::Battle {

// A name kept in place; what doesn't fit is cut off.
template <std::size_t Size>
class FixedText {
public:
    explicit FixedText(const char* source) {
        std::size_t length = source ? strnlen(source, Size - 1) : 0;
        if (length) std::memcpy(text, source, length);
        text[length] = 0;
    }
    const char* c_str() const { return text; }

private:
    char text[Size];
};

}  // namespace Drelm::Framework::Battle

#pragma once

#include <cstddef>
#include <string>

namespace engine {

// Strict: truncated, overlong and surrogate sequences and values above U+10FFFF fail and leave `out` empty.
bool utf8ToUtf16(const std::string& text, std::u16string& out);
// A lone surrogate fails.
bool utf16ToUtf8(const std::u16string& units, std::string& out);
// Code points; 0 when invalid.
std::size_t utf8Length(const std::string& text);

// Standard alphabet. Other bytes are skipped, "=" ends the text; what can't be decoded gives "".
std::string base64Decode(const std::string& text);
std::string base64Encode(const std::string& bytes);

}  // namespace engine

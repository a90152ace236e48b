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
void appendUtf8(std::string& text, char32_t codePoint);

// Standard alphabet. Other bytes are skipped, "=" ends the text, and bits that are no whole byte are left
// out.
std::string base64Decode(const std::string& text);
std::string base64Encode(const std::string& bytes);

// Where a reader stopped, for its error line: "line 3, column 7".
std::string describePlace(const std::string& text, std::size_t position);

}  // namespace engine

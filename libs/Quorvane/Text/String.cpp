/*
 * Carries out byte-wise operations on texts, mostly by handing them to the engine's Base64
 * functions and to the shared rules in text::, with a few checks of its own.
 */
#include "libs/Quorvane/Text/String.h"

#include "platform/engine/base/Text.h"

#include <algorithm>

namespace Quorvane {

bool String::contains(const std::string& text, const std::string& part) {
    // find reports an empty part at 0, hence the extra test.
    return !part.empty() && text.find(part) != text.npos;
}

std::string String::toBase64(const std::string& bytes) {
    return engine::base64Encode(bytes);
}

std::string String::fromBase64(const std::string& text) {
    return engine::base64Decode(text);
}

std::string String::replace(const std::string& text, const std::string& from, const std::string& to) {
    return text::replace(text, from.c_str(), to.c_str());
}

bool String::isNumeric(const std::string& text) {
    std::size_t start = !text.empty() && text[0] == '-';
    std::size_t point = text.find('.');
    if (point == text.npos) return text::isAllDigits(std::string_view(text).substr(start));
    // Digits must stand on both sides of the point: "-0.5" passes, "-.5" and "5." don't.
    return point > start && text::isAllDigits(std::string_view(text).substr(start, point - start)) &&
           text::isAllDigits(std::string_view(text).substr(point + 1));
}

std::string String::eliminateControlCharacters(std::string text) {
    // Where char is signed, the bytes of UTF-8 above 0x7F are negative; c >= 0 keeps them in the
    // text.
    auto isControl = [](char c) { return (c >= 0 && c < 0x20) || c == 0x7F; };
    text.erase(std::remove_if(text.begin(), text.end(), isControl), text.end());
    return text;
}

}  // namespace Quorvane

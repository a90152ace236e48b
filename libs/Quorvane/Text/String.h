#pragma once

#include "libs/Quorvane/Text/TextRules.h"

namespace Quorvane {

// Texts as bytes of UTF-8. StringUtil has operations of like names with other rules: see there. Any thread.
class String {
public:
    static bool contains(const std::string& text, const std::string& part);  // never an empty part

    // Fills the "%s" of a pattern, which comes last: format("Aki", "%s pts"). How patterns are read:
    // TextRules.h.
    static std::string format(const std::string& value, const std::string& pattern) {
        return text::fill(pattern, {value});
    }
    static std::string format(const std::string& first, const std::string& second,
                              const std::string& pattern) {
        return text::fill(pattern, {first, second});
    }
    static std::string format(const std::string& first, const std::string& second, const std::string& third,
                              const std::string& pattern) {
        return text::fill(pattern, {first, second, third});
    }
    static std::string format(const std::string& first, const std::string& second, const std::string& third,
                              const std::string& fourth, const std::string& pattern) {
        return text::fill(pattern, {first, second, third, fourth});
    }
    static std::string format(const std::string& first, const std::string& second, const std::string& third,
                              const std::string& fourth, const std::string& fifth,
                              const std::string& pattern) {
        return text::fill(pattern, {first, second, third, fourth, fifth});
    }

    static std::string toBase64(const std::string& bytes);
    static std::string fromBase64(const std::string& text);  // "" when undecodable

    static std::string replace(const std::string& text, const std::string& from, const std::string& to);
    static bool isDigit(const std::string& text) { return text::isAllDigits(text); }
    // An optional "-", digits, and perhaps "." with more digits.
    static bool isNumeric(const std::string& text);
    static std::string eliminateControlCharacters(std::string text);
    static std::string encodeUrl(const std::string& text, bool spaceAsPlus) {
        return text::encodeUrl(text, spaceAsPlus);
    }
    // ASCII letters only.
    static std::string toUpper(std::string text) { return text::toUpper(std::move(text)); }
    static std::string toLower(std::string text) { return text::toLower(std::move(text)); }

    // Keeps every field: "a,,b," gives four, "" gives one.
    static std::vector<std::string> separate(const std::string& text, char separator) {
        return text::split(text, std::string_view(&separator, 1));
    }
    static std::vector<std::string> separate(const std::string& text, const std::string& separator) {
        return text::split(text, separator);
    }
};

}  // namespace Quorvane

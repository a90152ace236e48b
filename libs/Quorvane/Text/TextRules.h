#pragma once

#include <cstddef>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// The rules behind Number, String and StringUtil, once. Those three differ in details that texts and data
// rely on: each states its own.
namespace Quorvane::text {

// A value for a pattern's conversion.
class Argument {
public:
    template <class T, class = std::enable_if_t<std::is_arithmetic_v<T> || std::is_enum_v<T>>>
    Argument(T value) {
        if constexpr (std::is_floating_point_v<T>) {
            kind = Kind::floating;
            number = static_cast<double>(value);
        } else {
            kind = Kind::integer;
            width = sizeof(T);
            negative = value < T{};
            bits = static_cast<unsigned long long>(value);
        }
    }
    Argument(const std::string& value) : kind(Kind::string), string(value.c_str()) {}

private:
    friend class Filler;

    enum class Kind : unsigned char { integer, floating, string };
    Kind kind;
    bool negative = false;
    unsigned char width = 0;  // bytes of the integer
    union {
        unsigned long long bits;  // with the sign extended
        double number;
        const char* string;
    };
};

constexpr std::size_t kLongestResult = 1023;

// Fills a printf-style pattern. Patterns come with downloaded texts, so they are never trusted: a conversion
// that doesn't fit the value at its place, or has none, stays in the text as it is. Any integer conversion
// takes an integer of any width. The result is cut to 1,023 bytes, at a whole character.
std::string fill(const std::string& pattern, std::initializer_list<Argument> arguments);

// Length of the text without a character that its end cuts in two.
std::size_t wholeCharacters(std::string_view text);

// Every field, empty ones and the last included. An empty separator never occurs.
std::vector<std::string> split(std::string_view text, std::string_view separator);
// Left to right; what is put in isn't searched again.
std::string replace(std::string_view text, std::string_view from, std::string_view to);

// "," between groups of three bytes, counted from the end. Only "-" counts as a sign.
std::string groupThousands(std::string_view digits);

// Letters, digits and "-._~" stay, a space may become "+", all else is "%" and two lower-case hex digits.
std::string encodeUrl(std::string_view text, bool spaceAsPlus);

bool isAllDigits(std::string_view text);
// ASCII letters only.
std::string toUpper(std::string text);
std::string toLower(std::string text);

}  // namespace Quorvane::text

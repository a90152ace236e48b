/*
 * Writes numbers as text and checks the patterns meant for them. Whole numbers go through one
 * template over std::to_chars, floats through toString with a printf-style pattern that text::fill
 * reads. The two float methods sort out the values they can't show their own way and write those
 * with "%g".
 */
#include "libs/Quorvane/Text/Number.h"

#include <charconv>
#include <cmath>
#include <numeric>

namespace Quorvane {
namespace {

template <class T>
std::string decimal(T value) {
    char digits[24];
    return std::string(digits, std::to_chars(digits, std::end(digits), value).ptr);
}

}  // namespace

std::string Number::toString(int value) {
    return decimal(value);
}
std::string Number::toString(unsigned int value) {
    return decimal(value);
}
std::string Number::toString(long value) {
    return decimal(value);
}
std::string Number::toString(unsigned long value) {
    return decimal(value);
}
std::string Number::toString(long long value) {
    return decimal(value);
}
std::string Number::toString(unsigned long long value) {
    return decimal(value);
}

std::string Number::separate(float value) {
    if (!std::isfinite(value)) return toString(value, "%g");
    // The cast cuts toward zero: 999.9 reads "999".
    if (std::abs(value) < 1000) return separate(static_cast<int>(value));
    std::string text = toString(value, "%.3f");
    // 1234.5 is "1234.500" here. The last four characters are the point and the decimals, which
    // must stay out of the grouping.
    std::size_t point = text.size() - 4;
    return text::groupThousands(text.substr(0, point)) + text.substr(point);
}

std::string Number::toFractionalString(float value) {
    float scaled = value;
    int denominator = 1;
    // 0.75 becomes 7.5, then 75 over 100. The limit keeps the denominator within an int and ends
    // the loop for NaN.
    while (scaled != std::ceil(scaled) && denominator < 1000000000) {
        scaled *= 10;  // in single precision: the value is taken as the float it is stored as
        denominator *= 10;
    }
    bool fits = scaled == std::ceil(scaled) && std::abs(scaled) < 2147483648.0f;
    if (denominator == 1 || value < 0 || !fits) return toString(value, "%g");
    int numerator = static_cast<int>(scaled);
    int divisor = std::gcd(numerator, denominator);
    return format(numerator / divisor, denominator / divisor, "%d/%d");
}

bool Number::validateFormatter(const std::string& pattern, const std::string& expected) {
    if (expected.empty()) return true;
    std::size_t position = 0;
    while ((position = pattern.find(expected[0], position)) != pattern.npos) {
        // Steps over flags, width and precision, so "%05d" is compared as "%d".
        position = pattern.find_first_not_of("0123456789.-+", position + 1);
        if (position == pattern.npos) return true;
        for (const char* known : {"d", "u", "f", "lld", "%"}) {
            std::string conversion = known;
            if (pattern.compare(position, conversion.size(), conversion) != 0) continue;
            if (conversion != "%" && expected != "%" + conversion) return false;
            // Moving past "%%" as a whole keeps its second sign from starting a conversion.
            position += conversion.size();
            break;
        }
    }
    return true;
}

}  // namespace Quorvane

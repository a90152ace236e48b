#pragma once

#include "libs/Quorvane/Text/TextRules.h"

namespace Quorvane {

// Numbers as the player reads them. Any thread.
class Number {
public:
    // Fills a printf-style pattern: format(7, "Lv.%d"), format(3, 10, "%d/%d"). How patterns are read:
    // TextRules.h.
    template <class T>
    static std::string format(T value, const std::string& pattern) {
        return text::fill(pattern, {value});
    }
    template <class T>
    static std::string format(T first, T second, const std::string& pattern) {
        return text::fill(pattern, {first, second});
    }
    template <class T>
    static std::string format(T first, T second, T third, const std::string& pattern) {
        return text::fill(pattern, {first, second, third});
    }
    template <class T>
    static std::string format(T first, T second, T third, T fourth, const std::string& pattern) {
        return text::fill(pattern, {first, second, third, fourth});
    }

    static std::string toString(int value);
    static std::string toString(unsigned int value);
    static std::string toString(long value);
    static std::string toString(unsigned long value);
    static std::string toString(long long value);
    static std::string toString(unsigned long long value);
    static std::string toString(float value, const std::string& pattern) { return format(value, pattern); }

    // "," between the thousands: 1234567 is "1,234,567".
    template <class T>
    static std::string toStringWithCommas(T value) {
        return text::groupThousands(toString(value));
    }
    // Counts bytes from the end, a decimal point included.
    static std::string toStringWithCommas(const std::string& digits) { return text::groupThousands(digits); }
    static std::string toStringWithCommas(const char* digits) { return text::groupThousands(digits); }
    static std::string separate(int value) { return toStringWithCommas(value); }
    static std::string separate(unsigned int value) { return toStringWithCommas(value); }
    static std::string separate(long long value) { return toStringWithCommas(value); }
    // Three decimals from 1,000 up, none below.
    static std::string separate(float value);

    // Rates: 0.75 is "3/4", 2 is "2". What has no fraction in 32 bits is written as "%g" does.
    static std::string toFractionalString(float value);

    // Whether all "%d", "%u", "%f" and "%lld" of the pattern are the expected one of these. Others pass.
    static bool validateFormatter(const std::string& pattern, const std::string& expected);
};

}  // namespace Quorvane

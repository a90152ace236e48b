/*
 * Converts between seconds since 1970 and local calendar fields or texts, with the C library doing
 * the zone arithmetic. The fixed 19-byte form is read and written digit by digit, while other
 * forms go through strftime. No state is kept between calls.
 */
#include "libs/Quorvane/Time/LocalTime.h"

#include "platform/engine/base/Clock.h"

namespace Quorvane {
namespace {

// -1 when a character is no digit.
int readDigits(const char* position, int count) {
    int number = 0;
    for (int i = 0; i < count; ++i) {
        if (position[i] < '0' || position[i] > '9') return -1;
        number = number * 10 + (position[i] - '0');
    }
    return number;
}

void writeDigits(char* position, int count, int number) {
    // Fills from the right and pads with zeros: 7 in two places becomes "07". Digits beyond
    // `count` are lost, so callers keep the number in range.
    for (; count > 0; number /= 10) position[--count] = static_cast<char>('0' + number % 10);
}

}  // namespace

std::int64_t deviceSeconds() {
    return engine::systemTime() / 1000000;
}

std::tm localFields(std::int64_t seconds) {
    std::time_t moment = seconds;
    std::tm fields{};
    // Writes into the caller's own struct, so threads don't share a result as they would with
    // localtime.
    localtime_r(&moment, &fields);
    return fields;
}

std::string formatLocal(std::int64_t seconds, const std::string& format) {
    std::tm fields = localFields(seconds);
    char buffer[1024];
    // strftime returns 0 when the result doesn't fit the buffer, which gives an empty string.
    return std::string(buffer, std::strftime(buffer, sizeof buffer, format.c_str(), &fields));
}

std::optional<std::int64_t> readLocalDate(const std::string& text) {
    if (text.size() != kDateTextLength) return {};
    const char* s = text.c_str();
    if (s[4] != '-' || s[7] != '-' || s[10] != ' ' || s[13] != ':' || s[16] != ':') return {};
    int year = readDigits(s, 4), month = readDigits(s + 5, 2), day = readDigits(s + 8, 2);
    int hour = readDigits(s + 11, 2), minute = readDigits(s + 14, 2), second = readDigits(s + 17, 2);
    // The -1 of `readDigits` fails these range checks, so a stray letter needs no test of its own.
    if (year < 0 || month < 1 || month > 12 || day < 1 || day > 31) return {};
    if (hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 60) return {};
    std::tm fields{};
    fields.tm_year = year - 1900;
    fields.tm_mon = month - 1;
    fields.tm_mday = day;
    fields.tm_hour = hour;
    fields.tm_min = minute;
    fields.tm_sec = second;
    // mktime carries over what the checks let through: 2017-02-31 becomes March 3, and second 60
    // the next minute.
    std::int64_t seconds = std::mktime(&fields);
    // Covers both mktime's failure value of -1 and moments before 1970.
    if (seconds < 0) return {};
    return seconds;
}

std::string writeLocalDate(std::int64_t seconds) {
    std::tm fields = localFields(seconds);
    int year = fields.tm_year + 1900;
    // Four places can't hold such a year, so strftime writes it at its full length.
    if (year < 0 || year > 9999) return formatLocal(seconds, "%Y-%m-%d %H:%M:%S");
    char text[] = "0000-00-00 00:00:00";
    writeDigits(text, 4, year);
    writeDigits(text + 5, 2, fields.tm_mon + 1);
    writeDigits(text + 8, 2, fields.tm_mday);
    writeDigits(text + 11, 2, fields.tm_hour);
    writeDigits(text + 14, 2, fields.tm_min);
    writeDigits(text + 17, 2, fields.tm_sec);
    return std::string(text, kDateTextLength);
}

}  // namespace Quorvane

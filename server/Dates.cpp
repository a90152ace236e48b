/*
 * Turns moments into Japanese date texts and game days, and back. Texts are shifted by nine hours
 * and handled as UTC, so the host's time zone plays no part.
 */
#include "server/Dates.h"

namespace world {

namespace {

constexpr int kAheadOfUtc = 9 * 3600, kDayBegins = 2 * 3600, kDay = 86400;

}  // namespace

std::string dateText(std::time_t moment) {
    if (moment == 0) return "";
    moment += kAheadOfUtc;
    std::tm fields{};
    gmtime_r(&moment, &fields);
    char text[32];
    std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", &fields);
    return text;
}

std::time_t timeOf(const std::string& date, std::time_t otherwise) {
    std::tm fields{};
    const char* end = strptime(date.c_str(), "%Y-%m-%d %H:%M:%S", &fields);
    // The whole text has to fit: anything left over, or an empty text, gives the other value.
    return end && !*end ? timegm(&fields) - kAheadOfUtc : otherwise;
}

int gameDay(std::time_t moment) {
    return static_cast<int>((moment + kAheadOfUtc - kDayBegins) / kDay);
}

std::time_t beginOfGameDay(int day) {
    return static_cast<std::time_t>(day) * kDay - kAheadOfUtc + kDayBegins;
}

std::string endOfTomorrow(std::time_t now) {
    // One second before the day after tomorrow begins: for noon on March 5 that is March 7,
    // 01:59:59.
    return dateText(beginOfGameDay(gameDay(now) + 2) - 1);
}

}  // namespace world

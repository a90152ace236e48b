/*
 * Turns the clock or a text into a time of day pinned to 1 January 1970, so that two of them
 * compare and subtract as plain seconds. The constructor and fromString go through mktime and thus
 * the process's time zone; fromStringUTC goes through timegm.
 */
#include "libs/Quorvane/Time/Time.h"

#include "libs/Quorvane/Time/LocalTime.h"

namespace Quorvane {
namespace {

// The first of January 1970 at that time of day. What the text lacks is 0.
std::tm readTimeOfDay(const std::string& text) {
    std::tm fields{};
    strptime(text.c_str(), "%H:%M:%S", &fields);
    fields.tm_year = 70;
    fields.tm_mday = 1;
    return fields;
}

}  // namespace

Time::Time() : seconds(0) {
    std::tm fields = localFields(deviceSeconds());
    fields.tm_year = 70;
    fields.tm_mon = 0;
    fields.tm_mday = 1;
    seconds = std::mktime(&fields);
}

Time Time::fromString(const std::string& text) {
    std::tm fields = readTimeOfDay(text);
    // In a zone nine hours ahead of UTC, "15:00:00" becomes 21600 and "08:00:00" becomes -3600.
    return Time(std::mktime(&fields));
}

Time Time::fromStringUTC(const std::string& text) {
    std::tm fields = readTimeOfDay(text);
    return Time(timegm(&fields));
}

std::string Time::toString() const {
    return formatLocal(seconds, "%H:%M:%S");
}

TimeSpan Time::getTimeSpan(const Time* from, const Time* to) {
    // Nothing wraps at midnight: from 23:00:00 to 01:00:00 is -22 hours.
    return TimeSpan::of(to->seconds - from->seconds, TimeUnits::Hours);
}

TimeSpan Time::getTimeSpan() const {
    Time start;
    return getTimeSpan(&start, this);
}

double Time::getTimeSpanIn(TimeUnits unit, const Time* from, const Time* to) {
    return secondsIn(unit, static_cast<double>(to->seconds - from->seconds));
}

double Time::getTimeSpanIn(TimeUnits unit) const {
    Time start;
    return getTimeSpanIn(unit, &start, this);
}

}  // namespace Quorvane

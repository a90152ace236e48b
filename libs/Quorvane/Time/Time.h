#pragma once

#include "libs/Quorvane/Time/TimeSpan.h"

#include <cstdint>
#include <string>

namespace Quorvane {

// A time of day by the device's clock, kept as that time on 1970-01-01: its count of seconds may be negative.
class Time {
public:
    Time();  // now
    static Time now() { return Time(); }
    // "15:00:00", in the process's time zone or in UTC. What the text lacks counts as 0.
    static Time fromString(const std::string& text);
    static Time fromStringUTC(const std::string& text);
    std::string toString() const;

    // In whole hours, minutes or seconds, the largest that isn't 0; without arguments, from now.
    static TimeSpan getTimeSpan(const Time* from, const Time* to);
    TimeSpan getTimeSpan() const;
    static double getTimeSpanIn(TimeUnits unit, const Time* from, const Time* to);
    double getTimeSpanIn(TimeUnits unit) const;

    bool operator==(const Time& other) const { return seconds == other.seconds; }
    bool operator!=(const Time& other) const { return seconds != other.seconds; }
    bool operator<(const Time& other) const { return seconds < other.seconds; }
    bool operator>(const Time& other) const { return seconds > other.seconds; }
    bool operator<=(const Time& other) const { return seconds <= other.seconds; }
    bool operator>=(const Time& other) const { return seconds >= other.seconds; }

private:
    explicit Time(std::int64_t seconds) : seconds(seconds) {}

    std::int64_t seconds;
};

}  // namespace Quorvane

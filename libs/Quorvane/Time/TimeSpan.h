#pragma once

#include <cstdint>

namespace Quorvane {

enum class TimeUnits : std::int32_t { Seconds, Minutes, Hours, Days, Months };  // months of 30 days

// A whole count and its unit, as remaining times are shown.
struct TimeSpan {
    std::int32_t value = 0;
    TimeUnits unit = TimeUnits::Seconds;

    // The largest unit up to `largest` that isn't 0; the rest is dropped.
    static TimeSpan of(std::int64_t seconds, TimeUnits largest);
};

// The seconds as a fraction of the unit.
double secondsIn(TimeUnits unit, double seconds);

}  // namespace Quorvane

/*
 * Converts seconds into larger units, as a truncated whole count or as a fraction.
 */
#include "libs/Quorvane/Time/TimeSpan.h"

namespace Quorvane {
namespace {

// Indexed by the value of TimeUnits, so the order must match the enum's.
constexpr std::int64_t kSecondsOf[] = {1, 60, 3600, 86400, 30 * 86400};

}  // namespace

TimeSpan TimeSpan::of(std::int64_t seconds, TimeUnits largest) {
    // Division truncates toward zero: 7199 gives 1 hour, -90 gives -1 minute.
    for (int unit = static_cast<int>(largest); unit > 0; --unit) {
        if (std::int64_t count = seconds / kSecondsOf[unit])
            return {static_cast<std::int32_t>(count), static_cast<TimeUnits>(unit)};
    }
    return {static_cast<std::int32_t>(seconds), TimeUnits::Seconds};
}

double secondsIn(TimeUnits unit, double seconds) {
    bool known = unit > TimeUnits::Seconds && unit <= TimeUnits::Months;
    return known ? seconds / static_cast<double>(kSecondsOf[static_cast<int>(unit)]) : seconds;
}

}  // namespace Quorvane

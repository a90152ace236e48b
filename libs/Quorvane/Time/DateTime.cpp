/*
 * Keeps a moment as a count of seconds and turns it into calendar fields, texts and spans through
 * the helpers of LocalTime. The present comes from the device's clock, moved by an offset that
 * `setServerTime` stores, or from a fixed moment that `setDesignedTime` puts in place of both.
 * These settings are shared by the whole process and atomic, so workers can ask for the time while
 * they change.
 */
#include "libs/Quorvane/Time/DateTime.h"

#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Time/LocalTime.h"
#include "libs/Quorvane/Time/Time.h"

#include <atomic>

namespace Quorvane {
namespace {

constexpr std::int64_t kUnlimited = 31556995200;  // 2970-01-01 09:00:00 in the game's time zone
constexpr std::int64_t kNoDate = 2147483647;      // the end of 32-bit time

// Workers read the clocks while the main thread sets them.
std::atomic<std::int64_t> serverAhead{0};  // of the device's clock
std::atomic<bool> knowsServerTime{false};
std::atomic<std::int64_t> designedTime{0};
std::atomic<bool> designed{false};

}  // namespace

DateTime::DateTime(bool useServerTime) : seconds(deviceSeconds()) {
    if (useServerTime && knowsServerTime) seconds += serverAhead;
}

DateTime DateTime::now(bool useServerTime) {
    return designed ? fromSeconds(designedTime) : DateTime(useServerTime);
}

DateTime DateTime::fromString(const std::string& text) {
    if (text.size() != kDateTextLength) return unlimited();
    return fromSeconds(readLocalDate(text).value_or(kNoDate));
}

DateTime DateTime::from(const DateTime& date, const Time& time) {
    // Joined as text and read again: 10 bytes of date, a space and 8 of time make the 19 that
    // `fromString` asks for. Another length would give `unlimited`.
    return fromString(date.toString("%Y-%m-%d") + " " + time.toString());
}

DateTime DateTime::unlimited() {
    return fromSeconds(kUnlimited);
}

DateTime DateTime::min() {
    return fromSeconds(0);
}

std::string DateTime::toString() const {
    return writeLocalDate(seconds);
}

std::string DateTime::toString(const std::string& format) const {
    return formatLocal(seconds, format);
}

std::string DateTime::toDisplayString(const std::string& format) const {
    // The shift is added to the seconds before formatting in the process's zone, so a difference
    // of 3600 shows 15:00 as 16:00.
    return formatLocal(seconds + Internal::DeviceWrapper::getTimeDifference(), format);
}

int DateTime::getYears() const {
    // The C library counts years from 1900 and months from 0: April 2017 is held as 117 and 3.
    return localFields(seconds).tm_year + 1900;
}
int DateTime::getMonth() const {
    return localFields(seconds).tm_mon + 1;
}
int DateTime::getDays() const {
    return localFields(seconds).tm_mday;
}
int DateTime::getHours() const {
    return localFields(seconds).tm_hour;
}
int DateTime::getMinutes() const {
    return localFields(seconds).tm_min;
}
int DateTime::getSeconds() const {
    return localFields(seconds).tm_sec;
}
DayOfWeek DateTime::getDayOfWeek() const {
    // Both count from Sunday as 0, so the order of the enum must stay.
    return static_cast<DayOfWeek>(localFields(seconds).tm_wday);
}

Time DateTime::getTime() const {
    return Time::fromString(toString("%H:%M:%S"));
}

TimeSpan DateTime::getTimeSpan(const DateTime* from, const DateTime* to) {
    return TimeSpan::of(to->seconds - from->seconds, TimeUnits::Months);
}

TimeSpan DateTime::getTimeSpan() const {
    // Goes through `now`, so a designed time moves these spans too.
    DateTime start = now(true);
    return getTimeSpan(&start, this);
}

double DateTime::getTimeSpanIn(TimeUnits unit, const DateTime* from, const DateTime* to) {
    return secondsIn(unit, static_cast<double>(to->seconds - from->seconds));
}

double DateTime::getTimeSpanIn(TimeUnits unit) const {
    DateTime start = now(true);
    return getTimeSpanIn(unit, &start, this);
}

void DateTime::setServerTime(const std::string& text) {
    std::optional<std::int64_t> baseServerTime = readLocalDate(text);
    if (!baseServerTime) return;  // an answer without a date must not end every quest
    // From the wall clock: others stand still while a phone sleeps.
    serverAhead = *baseServerTime - deviceSeconds();
    // Set after the offset, so a worker that sees the first answer's flag finds its offset as
    // well. If the server says 1000 at device time 940, the offset is 60, and device time 1000
    // then reads as 1060.
    knowsServerTime = true;
}

void DateTime::setDesignedTime(const std::string& text) {
    // A text that is no date still fixes the clock, at whatever `fromString` makes of it.
    designedTime = fromString(text).seconds;
    designed = !text.empty();
}

void DateTime::resetForTest() {
    // The old offset stays, but nothing reads it while the flag is off.
    knowsServerTime = false;
    designed = false;
}

}  // namespace Quorvane

#pragma once

#include "libs/Quorvane/Time/TimeSpan.h"

#include <cstdint>
#include <string>

namespace Quorvane {

class Time;

enum class DayOfWeek { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

// A moment, in seconds since 1970. Its texts are in the process's time zone: "2017-04-01 15:00:00". Periods
// without an end last until `unlimited`. Any thread.
class DateTime {
public:
    // The server's clock once an answer has set it, else the device's.
    explicit DateTime(bool useServerTime = false);
    // The same, unless a designed time stands in for every clock.
    static DateTime now(bool useServerTime);

    // A text that isn't 19 bytes long means "no end". One that is no date, or lies before 1970, gives 2038.
    static DateTime fromString(const std::string& text);
    static DateTime from(const DateTime& date, const Time& time);
    static DateTime unlimited();
    static DateTime min();
    static DateTime max() { return unlimited(); }
    bool isUnlimited() const { return *this >= unlimited(); }

    std::string toString() const;
    std::string toString(const std::string& format) const;  // as strftime
    // In the player's own time zone.
    std::string toDisplayString(const std::string& format) const;
    std::int64_t toStandardTime() const { return seconds; }

    int getYears() const;
    int getMonth() const;
    int getDays() const;
    int getHours() const;
    int getMinutes() const;
    int getSeconds() const;
    // The same field of a date text; of the moment that `fromString` makes of it when it is none.
    int getYears(const std::string& text) const { return fromString(text).getYears(); }
    int getMonth(const std::string& text) const { return fromString(text).getMonth(); }
    int getDays(const std::string& text) const { return fromString(text).getDays(); }
    int getHours(const std::string& text) const { return fromString(text).getHours(); }
    int getMinutes(const std::string& text) const { return fromString(text).getMinutes(); }
    int getSeconds(const std::string& text) const { return fromString(text).getSeconds(); }
    DayOfWeek getDayOfWeek() const;
    Time getTime() const;

    DateTime addDays(std::int64_t days) const { return addSeconds(days * 86400); }
    DateTime addHours(std::int64_t hours) const { return addSeconds(hours * 3600); }
    DateTime addMinutes(std::int64_t minutes) const { return addSeconds(minutes * 60); }
    DateTime addSeconds(std::int64_t count) const { return fromSeconds(seconds + count); }

    // In the largest unit that isn't 0, the rest dropped: 45 days are 1 month, -90 seconds are -1 minute.
    // Without arguments, from the server's now to this moment.
    static TimeSpan getTimeSpan(const DateTime* from, const DateTime* to);
    TimeSpan getTimeSpan() const;
    static double getTimeSpanIn(TimeUnits unit, const DateTime* from, const DateTime* to);
    double getTimeSpanIn(TimeUnits unit) const;

    // With the date of every accepted answer; the clock then runs on with the device's. What is no date is
    // ignored. Main thread.
    static void setServerTime(const std::string& text);
    // Fixes `now` to a moment; "" lets it run again.
    static void setDesignedTime(const std::string& text);
    // As before the first answer.
    static void resetForTest();

    bool operator==(const DateTime& other) const { return seconds == other.seconds; }
    bool operator!=(const DateTime& other) const { return seconds != other.seconds; }
    bool operator<(const DateTime& other) const { return seconds < other.seconds; }
    bool operator>(const DateTime& other) const { return seconds > other.seconds; }
    bool operator<=(const DateTime& other) const { return seconds <= other.seconds; }
    bool operator>=(const DateTime& other) const { return seconds >= other.seconds; }

private:
    struct Count {
        std::int64_t seconds;
    };
    explicit DateTime(Count count) : seconds(count.seconds) {}
    static DateTime fromSeconds(std::int64_t seconds) { return DateTime(Count{seconds}); }

    std::int64_t seconds;
};

}  // namespace Quorvane

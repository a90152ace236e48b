/*
 * Checks dates, times of day and spans against a device clock that the tests set themselves. It
 * starts at second 1000 and stands still until a test moves it, so exact results can be expected.
 * Texts are read and written nine hours ahead of UTC, which makes "1970-01-01 09:00:00" second 0.
 * Server time and designed time are kept outside the test objects, so the fixture's destructor
 * resets them.
 */
#include "libs/Quorvane/Time/DateTime.h"
#include "libs/Quorvane/Time/Time.h"
#include "platform/android/AndroidHost.h"
#include "platform/engine/base/Clock.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

using Quorvane::DateTime;
using Quorvane::DayOfWeek;
using Quorvane::Time;
using Quorvane::TimeSpan;
using Quorvane::TimeUnits;

namespace {

// Second of 2970-01-01 09:00:00, the date that stands for no limit.
constexpr std::int64_t kUnlimited = 31556995200;

class DateTimeTest : public testing::Test {
protected:
    DateTimeTest() { setDevice(1000); }
    ~DateTimeTest() override {
        DateTime::resetForTest();
        engine::setSystemTimeForTest(0);
    }
    // The engine's clock takes microseconds.
    void setDevice(std::int64_t seconds) { engine::setSystemTimeForTest(seconds * 1000000); }
};

}  // namespace

TEST_F(DateTimeTest, ReadsTexts) {
    // Texts shorter than a full date with time, such as "" and "2017-04-01", mean no limit. Those
    // of the full 19 characters that are no valid date give 2147483647, the largest signed 32-bit
    // number, and so does a date before second 0.
    const struct {
        const char* text;
        std::int64_t seconds;
    } cases[] = {{"2017-04-01 15:00:00", 1491026400}, {"1970-01-01 09:00:00", 0},
                 {"2970-01-01 09:00:00", kUnlimited}, {"", kUnlimited},
                 {"2017-04-01", kUnlimited},          {"1970-01-01 08:59:59", 2147483647},
                 {"0000-00-00 00:00:00", 2147483647}, {"2017-04-01T15:00:00", 2147483647},
                 {"2017-04-01 25:00:00", 2147483647}, {"nineteen characters", 2147483647}};
    for (const auto& row : cases)
        EXPECT_EQ(DateTime::fromString(row.text).toStandardTime(), row.seconds) << row.text;
    EXPECT_TRUE(DateTime::fromString("").isUnlimited());
    EXPECT_FALSE(DateTime::fromString("2969-12-31 23:59:59").isUnlimited());
}

TEST_F(DateTimeTest, WritesTextsAndFields) {
    DateTime date = DateTime::fromString("2017-04-02 00:30:05");
    EXPECT_EQ(date.toString(), "2017-04-02 00:30:05");
    EXPECT_EQ(date.toString("%m/%d %H:%M"), "04/02 00:30");
    EXPECT_EQ(DateTime::unlimited().toString(), "2970-01-01 09:00:00");
    // Packs the fields into one number: 2017 * 10000 + 4 * 100 + 2. On the next line hour 0,
    // minute 30 and second 5 make 3005.
    EXPECT_EQ(date.getYears() * 10000 + date.getMonth() * 100 + date.getDays(), 20170402);
    EXPECT_EQ(date.getHours() * 10000 + date.getMinutes() * 100 + date.getSeconds(), 3005);
    // With a text, the month is taken from that text and not from `date`.
    EXPECT_EQ(date.getMonth("2018-12-31 23:59:59"), 12);
    // In UTC it is still Saturday, 15:30, so the weekday has to follow the nine hours too.
    EXPECT_EQ(date.getDayOfWeek(), DayOfWeek::Sunday);
    EXPECT_EQ(date.addDays(-1).toString(), "2017-04-01 00:30:05");
    // Counts from the unchanged `date`, since `addDays` returns a new one. 100000 days are
    // 8640000000 seconds, more than 32 bits hold.
    EXPECT_EQ(date.addDays(100000).addHours(-1).toString(), "2291-01-15 23:30:05");
    EXPECT_EQ(DateTime::from(date, Time::fromString("15:45:00")).toString(), "2017-04-02 15:45:00");
}

TEST_F(DateTimeTest, ShowsThePlayersOwnTime) {
    AppBox app;
    // Stands in for the Java method that tells the device's difference in seconds. An hour less
    // turns 00:30 into 23:30 of the day before.
    engine::AndroidHost::getInstance().define("jp/morrowick/Quorvane/DeviceHelper", "getTimeDifference",
                                              "()I", [](const auto&) { return -3600; });
    EXPECT_EQ(DateTime::fromString("2017-04-02 00:30:00").toDisplayString("%m-%d %H:%M"), "04-01 23:30");
}

TEST_F(DateTimeTest, CountsSpansInTheirLargestUnit) {
    constexpr int day = 86400;
    // A month counts as 30 days, and what is left over is cut off: 45 days are 1 month, and an
    // hour less than 30 days is 29 days. Past times are cut towards zero, so -90 seconds are -1
    // minute.
    const struct {
        int seconds, count;
        TimeUnits unit;
    } cases[] = {{45 * day, 1, TimeUnits::Months},       {30 * day, 1, TimeUnits::Months},
                 {30 * day - 3600, 29, TimeUnits::Days}, {2 * day - 3600, 1, TimeUnits::Days},
                 {26 * 3600, 1, TimeUnits::Days},        {-90, -1, TimeUnits::Minutes},
                 {59, 59, TimeUnits::Seconds},           {0, 0, TimeUnits::Seconds}};
    for (const auto& row : cases) {
        TimeSpan span = DateTime::now(false).addSeconds(row.seconds).getTimeSpan();
        EXPECT_EQ(span.value, row.count) << row.seconds;
        EXPECT_EQ(span.unit, row.unit) << row.seconds;
    }
    DateTime later = DateTime::now(false).addHours(36);
    // Other than `getTimeSpan`, this keeps the fraction.
    EXPECT_EQ(later.getTimeSpanIn(TimeUnits::Days), 1.5);
    EXPECT_EQ(later.getTimeSpanIn(TimeUnits::Seconds), 36 * 3600);
}

TEST_F(DateTimeTest, FollowsTheServersClock) {
    AppBox app;
    // Without a server time, both kinds of `now` follow the device.
    EXPECT_EQ(DateTime::now(true).toStandardTime(), 1000);
    DateTime::setServerTime("2017-04-01 15:00:00");
    for (const char* text : {"", "2017-04-01", "nineteen characters"}) {
        // `fromString` would turn these texts into far-off dates; here they must leave the known
        // server time as it is.
        DateTime::setServerTime(text);  // an answer without a date
        EXPECT_EQ(DateTime::now(true).toStandardTime(), 1491026400) << text;
    }
    EXPECT_EQ(DateTime::now(false).toStandardTime(), 1000);

    // The server's time moves with the device's clock and not with frames: none has run, yet 7200
    // seconds are added.
    setDevice(1000 + 7200);  // the phone slept for two hours, and is tapped at once
    EXPECT_EQ(DateTime::now(true).toStandardTime(), 1491026400 + 7200);

    DateTime::setServerTime("2017-04-01 18:00:00");
    // The new server time was set at device second 8200, so one second has passed since.
    setDevice(1000 + 7201);
    EXPECT_EQ(DateTime::now(true).toString(), "2017-04-01 18:00:01");

    // Goes before the clocks until an empty text takes it away, and then the server's time is
    // back, unchanged.
    DateTime::setDesignedTime("2020-01-01 00:00:00");
    EXPECT_EQ(DateTime::now(false).toString(), "2020-01-01 00:00:00");
    DateTime::setDesignedTime("");
    EXPECT_EQ(DateTime::now(true).toString(), "2017-04-01 18:00:01");
}

TEST_F(DateTimeTest, TimesOfDay) {
    // Midnight in UTC is 09:00 here, so it is the later of the two.
    EXPECT_LT(Time::fromString("00:00:00"), Time::fromStringUTC("00:00:00"));
    EXPECT_EQ(Time::fromStringUTC("01:00:00").toString(), "10:00:00");
    // Second 1000 is 16 minutes and 40 seconds after 09:00.
    EXPECT_EQ(Time::now().toString(), "09:16:40");
    EXPECT_EQ(DateTime::fromString("2017-04-02 23:59:58").getTime(), Time::fromString("23:59:58"));
    EXPECT_EQ(Time::fromString("no time, and far too long for any buffer").toString(), "00:00:00");

    // Exactly 14 hours after the faked now, 09:16:40.
    Time evening = Time::fromString("23:16:40");
    EXPECT_EQ(evening.getTimeSpan().value, 14);
    EXPECT_EQ(evening.getTimeSpan().unit, TimeUnits::Hours);
    EXPECT_EQ(evening.getTimeSpanIn(TimeUnits::Minutes), 14 * 60);
}

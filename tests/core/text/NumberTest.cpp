/*
 * Checks how numbers become text: patterns filled in the manner of printf, thousands set apart,
 * rates written as fractions, and patterns compared with an expected value. The tests are tables
 * of literal cases and share no state.
 */
#include "libs/Quorvane/Text/Number.h"

#include <gtest/gtest.h>

#include <climits>
#include <cmath>

using Quorvane::Number;

TEST(NumberTest, FillsPatternsThatItNeverTrusts) {
    // The values come first, the pattern last, and they are used from left to right. The type of
    // the value decides and not the length in the pattern, so 5000000000 passes whole through
    // "%d". What has no fitting value stays as text: "%s" for a number, "%d" for a float, a fifth
    // "%d" for four numbers. The huge width ends at 1023 bytes, which leaves three blanks from
    // byte 1020 on.
    const struct {
        std::string result, expected;
    } cases[] = {
        {Number::format(7, "Lv.%d %s 100%%"), "Lv.7 %s 100%"},
        {Number::format(5000000000LL, "%d pt"), "5000000000 pt"},
        {Number::format(3, 10, "%02d/%-4d|"), "03/10  |"},
        {Number::format(1, 2, 3, 4, "%d%d%d%d%d %n"), "1234%d %n"},
        {Number::format(-5, "%+d %d"), "-5 %d"},
        {Number::format(4000000000u, "%d"), "4000000000"},
        {Number::format(-1, "%x"), "ffffffff"},
        {Number::format(ULLONG_MAX, "%u"), "18446744073709551615"},
        {Number::format(0.5f, "%g %.1f%"), "0.5 %.1f%"},
        {Number::format(2.25f, "%5.1f|"), "  2.2|"},
        {Number::format(2.0f, "%d"), "%d"},
        {Number::format(7, "100% damage, %d%*d"), "100% damage, 7%*d"},
        {Number::format(7, "%999999999999d").substr(1020), "   "},
    };
    for (const auto& row : cases) EXPECT_EQ(row.result, row.expected);
}

TEST(NumberTest, CutsLongResultsAtAWholeCharacter) {
    std::string result = Number::format(1, "%d" + std::string(1021, 'a') + "\u3042");
    EXPECT_EQ(result, "1" + std::string(1021, 'a'));
    // Here 1 + 1019 + 3 is exactly 1023: the first character stays and the second is dropped.
    EXPECT_EQ(Number::format(1, "%d" + std::string(1019, 'a') + "\u3042\u3042").size(), 1023u);
}

TEST(NumberTest, GroupsThousands) {
    // INT_MIN has no positive counterpart in an int, so its sign can't be taken off by a plain
    // negation.
    const struct {
        std::string result, expected;
    } cases[] = {
        {Number::toStringWithCommas(-100), "-100"},
        {Number::toStringWithCommas(-1000), "-1,000"},
        {Number::toStringWithCommas(""), ""},
        {Number::toStringWithCommas("1234567"), "1,234,567"},
        {Number::toStringWithCommas(ULLONG_MAX), "18,446,744,073,709,551,615"},
        {Number::separate(INT_MIN), "-2,147,483,648"},
        {Number::separate(4000000000u), "4,000,000,000"},
        {Number::separate(1000000), "1,000,000"},
        {Number::separate(-1234.5f), "-1,234.500"},
        {Number::separate(1000005.25f), "1,000,005.250"},
        {Number::separate(12.5f), "12"},
    };
    for (const auto& row : cases) EXPECT_EQ(row.result, row.expected);
}

TEST(NumberTest, WritesRatesAsFractions) {
    // Whole numbers stay as they are. 0.01f is really a little less than 0.01, about 0.0099999998,
    // and its fraction shows that. Negative rates, NaN and very small ones are not turned into
    // fractions.
    const struct {
        float value;
        const char* expected;
    } cases[] = {{2, "2"},        {1000000, "1e+06"}, {0.5f, "1/2"},    {0.75f, "3/4"},
                 {0.2f, "1/5"},   {1.5f, "3/2"},      {0.125f, "1/8"},  {0.01f, "9999999/1000000000"},
                 {-0.5f, "-0.5"}, {NAN, "nan"},       {1e-20f, "1e-20"}};
    for (const auto& row : cases) EXPECT_EQ(Number::toFractionalString(row.value), row.expected);
}

TEST(NumberTest, ChecksPatterns) {
    // Flags and width don't matter, but the length does: "%lld" is no "%d". One "%u" spoils the
    // pattern, while "%s" and "%%" are passed over, and a pattern without values fits.
    const struct {
        const char *pattern, *expected;
        bool fits;
    } cases[] = {{"%lld", "%d", false},     {"%d", "%lld", false}, {"plain", "%f", true},
                 {"%03d %-5d", "%d", true}, {"%5.2f", "%f", true}, {"%d %u", "%d", false},
                 {"%% %s %d", "%d", true},  {"100%", "%d", true}};
    for (const auto& row : cases)
        EXPECT_EQ(Number::validateFormatter(row.pattern, row.expected), row.fits) << row.pattern;
}

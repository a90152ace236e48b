/*
 * Checks helpers for what a player sees or types: shortened numbers, times, names measured and
 * cut, emoji, and texts split at separators or brackets. Tables of literal cases carry the tests,
 * and the functions under test keep nothing between them. Only the last test makes an AppBox,
 * before it writes a file and creates a layer.
 */
#include "libs/Quorvane/Text/StringUtil.h"
#include "platform/engine/node/Layer.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

#include <climits>

using Quorvane::StringUtil;
using Texts = std::vector<std::string>;

// Minutes don't roll over into hours: 3725 seconds are 62 minutes and 5 seconds. The date of
// second 0 shows 09:00, nine hours ahead of UTC. Delimiters are set from the right, so "12345" in
// twos is "1 23 45", and a group size of 0 sets none.
TEST(StringUtilTest, ShowsNumbers) {
    // Numbers below 100000, negative ones included, stay whole. From there on they get two
    // decimals and a unit: 123456 is 123.456 thousand, shown as "123.46k". The unit is chosen
    // before rounding, so 999999 becomes "1000.00k" and not "1.00m".
    const struct {
        std::string result, expected;
    } cases[] = {
        {StringUtil::intToCommaSeparateString(INT_MIN), "-2,147,483,648"},
        {StringUtil::int64ToCommaSeparateString(-1000), "-1,000"},
        {StringUtil::formatNumber(999), "999"},
        {StringUtil::convertSimpleDislay(-1000000), "-1000000"},
        {StringUtil::convertSimpleDislay(99999), "99999"},
        {StringUtil::convertSimpleDislay(100000), "100.00k"},
        {StringUtil::convertSimpleDislay(123456), "123.46k"},
        {StringUtil::convertSimpleDislay(999999), "1000.00k"},
        {StringUtil::convertSimpleDislay(1500000), "1.50m"},
        {StringUtil::convertSimpleDislay(2500000000), "2.50b"},
        {StringUtil::convertSecToTime(0), "00:00"},
        {StringUtil::convertSecToTime(599), "09:59"},
        {StringUtil::convertSecToTime(3725), "62:05"},
        {StringUtil::formatDate(0, "%H:%M"), "09:00"},
        {StringUtil::convertToDelimString("123456789", '-', 3), "123-456-789"},
        {StringUtil::convertToDelimString("12345", ' ', 2), "1 23 45"},
        {StringUtil::convertToDelimString("123", ' ', 3), "123"},
        {StringUtil::convertToDelimString("123", ' ', 0), "123"},
        {StringUtil::convertToRawString("12 3 ", ' '), "123"},
    };
    for (const auto& row : cases) EXPECT_EQ(row.result, row.expected);
}

TEST(StringUtilTest, MeasuresAndCutsNames) {
    // Counts characters, the emoji as one.
    EXPECT_EQ(StringUtil::length("\u3042b\U0001F600"), 3);
    // A stray byte makes the whole text count as 0, not only the part behind it.
    EXPECT_EQ(StringUtil::length("\u3042\x80"), 0);
    EXPECT_EQ(StringUtil::byteCount("\u3042b"), 4);
    // Other than in `length`, an emoji takes two of the count here: "a" and the emoji need 3, and
    // with 2 only "a" is left. A count beyond the end gives the whole text, a negative one
    // nothing.
    const struct {
        const char* text;
        int count;
        const char* expected;
    } cuts[] = {{"\u3042\u3044\u3046", 3, "\u3042\u3044\u3046"},
                {"\u3042\u3044\u3046", 2, "\u3042\u3044"},
                {"abc", 9, "abc"},
                {"a\U0001F600bc", 2, "a"},  // no half of a character stays
                {"a\U0001F600bc", 3, "a\U0001F600"},
                {"abc", -1, ""},
                {"\x80", 3, "\x80"}};
    for (const auto& row : cuts)
        EXPECT_EQ(StringUtil::subString(row.text, row.count), row.expected) << row.text;
    // The size is the number of leading one bits: 0xE3 is 11100011, so 3. 0x41 has none and 0x80
    // only one, yet both give 1, so a loop that moves on by the size can't stand still at them.
    for (auto [lead, size] :
         {std::pair{0x41, 1}, {0x80, 1}, {0xC3, 2}, {0xE3, 3}, {0xF0, 4}, {0xFE, 7}, {0xFF, 8}})
        EXPECT_EQ(StringUtil::utf8size(static_cast<unsigned char>(lead)), size) << lead;
}

TEST(StringUtilTest, FindsEmojiInNames) {
    for (const char* text : {"", "Aki 1!", "\u3042\u30a2\u4e9c\u30fc", "\uff11", "\u2460", "\ue000"})
        EXPECT_FALSE(StringUtil::hasEmoji(text)) << text;
    // The answer is wider than the name says: the euro sign, a combining accent and a character
    // cut off in the middle count as well.
    for (const char* text : {"a\u00a9", "\u2605", "\u266a", "\U0001F600", "e\u0301", "\u20ac", "\xe3\x81"})
        EXPECT_TRUE(StringUtil::hasEmoji(text)) << text;
}

TEST(StringUtilTest, SplitsByItsTwoRules) {
    // Splitting by a character drops an empty last field, as `std::getline` does, while splitting
    // by a text keeps it. So "," gives one field or two, and an empty text none or one.
    const struct {
        const char* text;
        Texts byCharacter, byText;
    } cases[] = {{"", {}, {""}},
                 {"a,b,", {"a", "b"}, {"a", "b", ""}},
                 {",", {""}, {"", ""}},
                 {",,a", {"", "", "a"}, {"", "", "a"}}};
    for (const auto& row : cases) {
        EXPECT_EQ(StringUtil::split(row.text, ','), row.byCharacter) << row.text;
        EXPECT_EQ(StringUtil::split(row.text, ","), row.byText) << row.text;
    }
    EXPECT_EQ(StringUtil::split("aaa", "aa"), (Texts{"", ""}));
    EXPECT_EQ(StringUtil::split("a", ""), Texts{"a"});
}

TEST(StringUtilTest, FindsWhereBlocksEnd) {
    // The inner pair is counted, so the end is the brace at 6 and not the one at 4. A block that
    // is never closed gives the length of the text, as "{a" does with 2.
    EXPECT_EQ(StringUtil::getBlockEnd("{a{b}c}", '{', '}', 0), 6u);
    EXPECT_EQ(StringUtil::getBlockEnd("{{{x}}}", '{', '}', 0), 6u);
    EXPECT_EQ(StringUtil::getBlockEnd("{a", '{', '}', 0), 2u);
    // Commas within braces or brackets don't count: in "[a,{b,c}],d" the first one outside is at
    // 9. Without any, the answer is the length of the text, so it must be checked before it is
    // used as an index.
    const struct {
        const char* text;
        std::size_t comma;
    } cases[] = {{"ab,c", 2}, {"{a,b},c", 5}, {"[a,{b,c}],d", 9}, {"x,[a,b]", 1}, {"[a,b]", 5}, {"abc", 3}};
    for (const auto& row : cases) EXPECT_EQ(StringUtil::getNextComma(row.text, 0), row.comma) << row.text;
}

TEST(StringUtilTest, ReplacesInPlaceAndKeepsFiles) {
    std::string text = "a.b.c";
    // Comparing addresses shows that the caller's own string is changed and handed back, not a
    // copy.
    EXPECT_EQ(&StringUtil::replace(text, ".", ".."), &text);
    EXPECT_EQ(text, "a..b..c");
    EXPECT_EQ(StringUtil::replace(text, nullptr, "x"), "a..b..c");

    AppBox app;
    StringUtil::writeToFile("note.txt", text);
    EXPECT_EQ(StringUtil::readFromFile("note.txt"), text);
    // A missing file reads like an empty one; the caller can't tell them apart.
    EXPECT_EQ(StringUtil::readFromFile("none.txt"), "");
    // This is the mangled name of the type, in which each part follows its length: 6 for engine, 5
    // for Layer.
    EXPECT_EQ(StringUtil::getClassName(engine::Layer::create()), "N6engine5LayerE");
    EXPECT_EQ(StringUtil::getClassName(nullptr), "");
}

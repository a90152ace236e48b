/*
 * Checks the conversions between UTF-8 and UTF-16, the length of a text, and Base64 in both
 * directions. Broken Unicode must fail as a whole and clear the output, whereas the Base64 decoder
 * tolerates some irregular input.
 */
#include "platform/engine/base/Text.h"

using namespace std::string_literals;

TEST(TextTest, ConvertsStrictUtf8BothWays) {
    const struct {
        std::string text;
        std::u16string units;
        // Counts code points: the last row has four UTF-16 units but length 2.
        std::size_t length;
    } valid[] = {{"", u"", 0},
                 {"a\0b"s, u"a\0b"s, 3},
                 {"\u00e9\u3042\uffff", u"\u00e9\u3042\uffff", 3},
                 {"\U0001F600\U0010FFFF", u"\U0001F600\U0010FFFF", 2}};
    for (const auto& row : valid) {
        std::u16string units;
        std::string text;
        EXPECT_TRUE(engine::utf8ToUtf16(row.text, units));
        EXPECT_EQ(units, row.units);
        EXPECT_TRUE(engine::utf16ToUtf8(units, text));
        EXPECT_EQ(text, row.text);
        EXPECT_EQ(engine::utf8Length(row.text), row.length);
    }
    // Covers stray and missing continuation bytes, overlong forms, an encoded surrogate, a value
    // just above U+10FFFF, and lead bytes that UTF-8 does not have.
    for (const char* text :
         {"\x80", "ab\xe3\x81", "\xe3\x81z", "\xc0\x80", "\xc1\xbf", "\xe0\x9f\xbf", "\xf0\x8f\xbf\xbf",
          "\xed\xa0\x80", "\xf4\x90\x80\x80", "\xf8\x88\x80\x80\x80", "\xff"}) {
        std::u16string units = u"old";
        EXPECT_FALSE(engine::utf8ToUtf16(text, units)) << text;
        EXPECT_EQ(units, u"");
        EXPECT_EQ(engine::utf8Length(text), 0u) << text;
    }
    // Surrogates without a partner: a high one at the end or before another character, a low one
    // alone, and a pair in the wrong order.
    for (const std::u16string& units : {u"a\xd83d"s, u"\xd83d!"s, u"\xde00"s, u"\xde00\xd83d"s}) {
        std::string text = "old";
        EXPECT_FALSE(engine::utf16ToUtf8(units, text));
        EXPECT_EQ(text, "");
    }
}

TEST(TextTest, Base64) {
    const struct {
        std::string bytes, text;
    } cases[] = {{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xff\xfe\0\x01"s, "//4AAQ=="}};
    for (const auto& row : cases) {
        EXPECT_EQ(engine::base64Encode(row.bytes), row.text);
        EXPECT_EQ(engine::base64Decode(row.text), row.bytes);
    }
    // Characters outside the alphabet are skipped, and the closing "=" signs may be absent.
    EXPECT_EQ(engine::base64Decode("Zm\r\n9-v Yg"), "foob");
    // Decoding ends at the first padding.
    EXPECT_EQ(engine::base64Decode("Zg==Zg=="), "f");
    // A single left-over character carries only 6 bits, too few for a byte, and is dropped; with
    // "=" behind it the whole text is refused.
    EXPECT_EQ(engine::base64Decode("Zm9vY"), "foo");
    EXPECT_EQ(engine::base64Decode("Zm9vY="), "") << "nothing ends like that";
}

/*
 * Checks the helpers that fill, search, change and separate texts, by literal cases without shared
 * state. Sizes and changes go by bytes, so several cases use letters of more than one byte to show
 * that these stay whole.
 */
#include "libs/Quorvane/Text/String.h"

#include <gtest/gtest.h>

using Quorvane::String;
using namespace std::string_literals;
using Texts = std::vector<std::string>;

TEST(StringTest, FillsPatternsWithTexts) {
    EXPECT_EQ(String::format("Aki", "%s: %d %n"), "Aki: %d %n");
    // Numbered values don't move the count of the plain ones, so the last "%s" still takes the
    // first text.
    EXPECT_EQ(String::format("A", "B", "%2$s and %1$s, %s"), "B and A, A");
    // A number without a text, or too large for an integer, leaves its place as it was written.
    EXPECT_EQ(String::format("A", "%2$s %99999999999$s %1$3s"), "%2$s %99999999999$s   A");
    EXPECT_EQ(String::format("a", "b", "c", "d", "e", "%s-%s-%3s-%-3s-%.0s|"), "a-b-  c-d  -|");
    // Four bytes are allowed and each letter has three, so the second one would be cut and is left
    // out.
    EXPECT_EQ(String::format("\u3042\u3044", "%.4s"), "\u3042");
}

TEST(StringTest, FindsAndReplaces) {
    EXPECT_TRUE(String::contains("dragon", "rag"));
    // Unlike `std::string::find`, which finds an empty text at 0.
    EXPECT_FALSE(String::contains("dragon", ""));
    // What was put in is not searched again, else this would never end.
    EXPECT_EQ(String::replace("aaa", "a", "aa"), "aaaaaa");
    EXPECT_EQ(String::replace("a--b---c", "--", ""), "ab-c");
    EXPECT_EQ(String::replace("text", "", "x"), "text");
}

TEST(StringTest, TellsDigitsAndNumbers) {
    for (const char* text : {"007", "-0.50", "12", "3.25"}) EXPECT_TRUE(String::isNumeric(text)) << text;
    // A point needs digits on both sides, and minus is the only sign taken.
    for (const char* text : {"", "-", "1.", ".5", "-.5", "+1", "1e5", "1.2.3", " 1", "1 "})
        EXPECT_FALSE(String::isNumeric(text)) << text;
    EXPECT_TRUE(String::isDigit("0123456789"));
    for (const char* text : {"", "12a", "-1", "\uff11"}) EXPECT_FALSE(String::isDigit(text)) << text;
}

TEST(StringTest, ChangesBytesAndKeepsOtherLetters) {
    // The suffix `s` keeps the zero byte in the literal, which would otherwise end there.
    EXPECT_EQ(String::eliminateControlCharacters("\u3042\t\x7f\n\0b"s), "\u3042b");
    EXPECT_EQ(String::toUpper("a\u00e9z1"), "A\u00e9Z1");
    EXPECT_EQ(String::toLower("A\u00c9Z1"), "a\u00c9z1");
    // The flag chooses "+" or "%20" for a blank.
    EXPECT_EQ(String::encodeUrl("a b/~\u3042", true), "a+b%2f~%e3%81%82");
    EXPECT_EQ(String::encodeUrl("a b\0"s, false), "a%20b%00");
    // The fifth character carries only six bits, too few for a byte, and is dropped. Below, two
    // characters give twelve bits and so one more byte, without any padding.
    EXPECT_EQ(String::fromBase64("YWJjZ"), "abc");  // cut off
    EXPECT_EQ(String::fromBase64("YWJjYW"), "abca");
    EXPECT_EQ(String::fromBase64(String::toBase64("any\0bytes"s)), "any\0bytes"s);
}

TEST(StringTest, SeparatesIntoEveryField) {
    const struct {
        const char* text;
        Texts fields;
    } cases[] = {{"", {""}}, {"a,", {"a", ""}}, {",a", {"", "a"}}, {"a,,b", {"a", "", "b"}}};
    for (const auto& row : cases) {
        EXPECT_EQ(String::separate(row.text, ','), row.fields) << row.text;
        EXPECT_EQ(String::separate(row.text, ","), row.fields) << row.text;
    }
    // The separator counts only as a whole, so the lone ";" stays in its field.
    EXPECT_EQ(String::separate("one;\ntwo;x", ";\n"), (Texts{"one", "two;x"}));
    EXPECT_EQ(String::separate("abc", ""), Texts{"abc"});
}

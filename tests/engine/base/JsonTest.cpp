/*
 * Feeds texts to parseJson and compares the resulting Value, or the error message with its line
 * and column. Tests of valid input go through parsed, which reports a failed parse together with
 * its text; tests of broken input call parseJson directly. The JsonNumbers mode matters in two
 * ways here: it decides the type of whole numbers, and whether text after the end is an error.
 */
#include "platform/engine/base/Json.h"

using engine::JsonNumbers;
using engine::parseJson;
using engine::Value;
using engine::ValueMap;
using engine::ValueVector;

namespace {

// EXPECT_TRUE lets the function go on and return its value after a failure, which ASSERT_TRUE
// cannot do in a function that returns something.
Value parsed(const std::string& text, JsonNumbers numbers = JsonNumbers::wholeAsInteger) {
    Value value;
    std::string error;
    EXPECT_TRUE(parseJson(text, value, numbers, &error)) << text << ": " << error;
    return value;
}

}  // namespace

TEST(JsonTest, ReadsEveryKindOfValue) {
    // The key "b" stands twice, and the later value replaces the earlier one although their types
    // differ.
    const std::string text = R"( {"a": [1, -2.5, true, false, null, [], {}], "b": {"c": "d"}, "b": "last"} )";
    EXPECT_EQ(parsed(text),
              Value(ValueMap{{"a", ValueVector{1, -2.5, true, false, Value(), ValueVector(), ValueMap()}},
                             {"b", "last"}}));
}

TEST(JsonTest, Numbers) {
    // Whole numbers take the smallest type that holds them: int, then 64 bits, then double. A
    // point or an exponent makes a double even of "1.0". 9007199254740993 is 2^53 + 1, which a
    // double cannot hold, so it must not pass through one on its way to an integer.
    const struct {
        const char* text;
        Value value;
    } cases[] = {{"0", 0},
                 {"-2147483648", -2147483647 - 1},
                 {"2147483648", 2147483648LL},
                 {"-9223372036854775808", -9223372036854775807LL - 1},
                 {"9223372036854775808", 9223372036854775808.0},
                 {"1.0", 1.0},
                 {"1e2", 100.0},
                 {"0.1", 0.1},
                 {"-12.0625", -12.0625},
                 {"123456789012.345", 123456789012.345},
                 {"0.000001234567890123456", 0.000001234567890123456},
                 {"9007199254740993", 9007199254740993LL},
                 {"2.5e-3", 0.0025},
                 {"1234567890123456789.5", 1234567890123456789.5}};
    for (const auto& row : cases) {
        EXPECT_EQ(parsed(row.text), row.value) << row.text;
        EXPECT_EQ(parsed(row.text, JsonNumbers::allDouble), Value(row.value.asDouble())) << row.text;
    }
}

TEST(JsonTest, TextsDecodeTheirEscapesAndReadBack) {
    EXPECT_EQ(parsed(R"("\"\\\/\b\f\n\r\t\u0041\u3042\ud83d\ude00")").asString(),
              "\"\\/\b\f\n\r\tA\u3042\U0001F600");
    // The escaped zero and both halves of a surrogate pair that stand alone are dropped, while the
    // letters around them stay.
    EXPECT_EQ(parsed(R"("a\u0000b\ud83dc\ude00d")").asString(), "abcd");
    std::string text = "\"quoted\" \\ \x01\n\x1f \u3042";
    EXPECT_EQ(parsed(engine::jsonQuoted(text)).asString(), text);
}

TEST(JsonTest, SaysWhatIsWrongAndWhere) {
    // Positions count from 1, after white space has been skipped. An unclosed text is reported at
    // its opening quote, not at the end. Of the 100000 brackets 500 are accepted and the 501st is
    // refused, which keeps the depth bounded.
    const struct {
        std::string text, error;
    } cases[] = {{"", "the text ends too early at line 1, column 1"},
                 {"{\n  \"a\" 1}", "':' is missing at line 2, column 7"},
                 {"{\"a\": 1,\n}", "a key in quotes is missing at line 2, column 1"},
                 {"[1 2]", "',' or ']' is missing at line 1, column 4"},
                 {"[1,]", "a value is missing at line 1, column 4"},
                 {"\n\n [\"open", "a text without its closing quote at line 3, column 3"},
                 {"\"\\x\"", "unknown escape at line 1, column 3"},
                 {"tru", "unknown word at line 1, column 1"},
                 {"{} x", "more text after the end at line 1, column 4"},
                 {std::string(100000, '['), "nested too deeply at line 1, column 501"}};
    for (const auto& row : cases) {
        // Starts with a value that is not null, to show that a failure resets it.
        Value value = 1;
        std::string error;
        EXPECT_FALSE(parseJson(row.text, value, JsonNumbers::wholeAsInteger, &error)) << row.text;
        EXPECT_EQ(error, row.error);
        EXPECT_TRUE(value.isNull());
    }
    // In this mode the parser stops after the first value and ignores the rest, which the other
    // mode reports as an error.
    EXPECT_EQ(parsed("{} and more", JsonNumbers::allDouble), Value(ValueMap()));
}

TEST(JsonTest, ATextCutAnywhereFailsSafely) {
    const std::string text = R"({"k\u3042\ud83d\ude00": [-1.5e+3, true, null, "\n"], "l": {"m": 12}})";
    // The outer brace closes with the last character, so each shorter part is incomplete. The cuts
    // also fall inside escapes, surrogate pairs, numbers and words.
    for (std::size_t length = 0; length < text.size(); ++length) {
        // On the heap with its exact size, so that the sanitizer sees a read past the end.
        std::string part(text, 0, length);
        part.shrink_to_fit();
        Value value;
        EXPECT_FALSE(parseJson(part, value, JsonNumbers::allDouble)) << part;
    }
}

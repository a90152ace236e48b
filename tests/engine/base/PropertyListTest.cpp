/*
 * Runs parsePropertyList on one sample with every kind of value it is expected to read, on broken
 * texts with the message and position each must give, and on the sample cut short at many lengths.
 * A failed parse must return false and leave a null value.
 */
#include "platform/engine/base/PropertyList.h"

using engine::parsePropertyList;
using engine::Value;
using engine::ValueMap;
using engine::ValueVector;

namespace {

// The text entry mixes the hard cases: outer spaces and the line end are kept, entities are
// decoded, CDATA keeps its "&amp;" as written, and a bare "&" is taken literally. 3000000000 does
// not fit into an int of 32 bits. Of the two values for "twice" the later one wins.
const char kSample[] = R"(<?xml version="1.0" encoding="UTF-8"?>
<!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
<plist version="1.0">
<dict>
    <!-- a comment -->
    <key>text</key><string>  a &lt;b&gt; &amp; &#x3042;&#33; <![CDATA[<raw> &amp;]]> & c
</string>
    <key>small</key><integer>-12</integer>
    <key>large</key><integer>3000000000</integer>
    <key>real</key><real>0.25</real>
    <key>list</key>
    <array><true/><false/><string></string><string/><array/><dict/></array>
    <key>twice</key><integer>1</integer>
    <key>twice</key><integer>2</integer>
</dict>
</plist>
)";

}  // namespace

TEST(PropertyListTest, ReadsEveryKindOfValue) {
    Value value;
    std::string error;
    ASSERT_TRUE(parsePropertyList(kSample, value, &error)) << error;
    EXPECT_EQ(value, Value(ValueMap{{"text", "  a <b> & \u3042! <raw> &amp; & c\n"},
                                    {"small", -12},
                                    {"large", 3000000000LL},
                                    {"real", 0.25},
                                    {"list", ValueVector{true, false, "", "", ValueVector(), ValueMap()}},
                                    {"twice", 2}}));
}

TEST(PropertyListTest, SaysWhatIsWrongAndWhere) {
    // A wrong tag is reported just behind itself: "<dict><string/>" has 15 characters, which gives
    // column 16. Stray text and a missing closing tag are reported where the unexpected part
    // begins.
    const struct {
        std::string text, error;
    } cases[] = {{"", "the text ends too early at line 1, column 1"},
                 {"<plist>\n<dict><string/></dict></plist>", "a key is missing at line 2, column 16"},
                 {"<dict><key>a</key></dict>", "a closing tag in place of a value at line 1, column 26"},
                 {"<array><colour/></array>", "an unknown kind of value at line 1, column 17"},
                 {"<array>\n  word</array>", "text outside of a value at line 2, column 3"},
                 {"<array><string>a</strong>", "a closing tag is missing at line 1, column 17"}};
    for (const auto& row : cases) {
        Value value = 1;
        std::string error;
        EXPECT_FALSE(parsePropertyList(row.text, value, &error)) << row.text;
        EXPECT_EQ(error, row.error);
        EXPECT_TRUE(value.isNull());
    }
    std::string deep;
    // Such depth must end in a plain failure and not use up the stack.
    for (int i = 0; i < 100000; ++i) deep += "<array>";
    Value value;
    EXPECT_FALSE(parsePropertyList(deep, value));
}

TEST(PropertyListTest, ATextCutAnywhereFailsSafely) {
    std::string text = kSample;
    // Even the longest part, which ends with the finished outer dict, must fail because "</plist>"
    // has not come. Cuts within that last tag are not tried.
    for (std::size_t length = 0; length < text.rfind("</plist>"); ++length) {
        std::string part(text, 0, length);
        part.shrink_to_fit();
        Value value;
        EXPECT_FALSE(parsePropertyList(part, value)) << part;
    }
}

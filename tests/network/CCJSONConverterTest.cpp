/*
 * Pins down the text that the converter writes for engine values, and the values it reads back
 * from text. The written form matters to the byte, because the last test holds it against the
 * server's own writer. Maps and arrays go in and come out as compact or indented text, and the
 * reading tests check the values or write them out again. No test leaves state behind for another.
 */
#include "libs/Quorvane/Network/CCJSONConverter.h"
#include "platform/engine/base/Json.h"
#include "server/GameServer.h"

#include <gtest/gtest.h>

namespace {

std::string text(const ValueMap& map) {
    return CCJSONConverter::strUnformattedFrom(map);
}

}  // namespace

TEST(CCJSONConverterTest, WritesNumbersAsTheServerDoes) {
    // A whole double as large as 1.5e10 still comes out in full, and -0.0 loses its sign.
    // Fractions are rounded: 0.1f gives 0.1, 123.456789 gives 123.457. Size picks the exponent
    // form, so 999999999.5 gives 1e+09 but 1e9 + 0.5 gives 1.000000e+09.
    const struct {
        Value number;
        const char* text;
    } cases[] = {{0, "0"},
                 {-0.0, "0"},
                 {2147483647, "2147483647"},
                 {-2147483648.0, "-2147483648"},
                 {3000000000LL, "3000000000"},
                 {0.5, "0.5"},
                 {0.1f, "0.1"},
                 {123.456789, "123.457"},
                 {999999999.5, "1e+09"},
                 {1e9 + 0.5, "1.000000e+09"},
                 {1e-7, "1.000000e-07"},
                 {1e-17, "0"},
                 {1.5e10, "15000000000"},
                 {-1.5, "-1.5"},
                 {static_cast<unsigned char>(200), "200"},
                 {1e300, "1.000000e+300"},
                 {std::numeric_limits<double>::quiet_NaN(), "null"}};
    for (const auto& row : cases) {
        EXPECT_EQ(CCJSONConverter::strUnformattedFrom(ValueVector{row.number}),
                  "[" + std::string(row.text) + "]");
    }
}

TEST(CCJSONConverterTest, SortsMembersAtEveryDepth) {
    // Numeric keys sort by value, 9 before 10, and ahead of words, which sort by bytes, B before
    // a.
    const struct {
        std::vector<const char*> keys;
        const char* text;
    } cases[] = {
        {{"a", "10", "9", "B", ""}, R"({"":0,"9":0,"10":0,"B":0,"a":0})"},
        {{"name", "names", "nam\xC3\xA9"}, "{\"name\":0,\"names\":0,\"nam\xC3\xA9\":0}"},
        {{"20000000001", "3", "20000000000"}, R"({"3":0,"20000000000":0,"20000000001":0})"},
        // Numbers have no order beside what only begins like one.
        {{"1a", "9", "10"}, R"({"10":0,"1a":0,"9":0})"},
    };
    for (const auto& row : cases) {
        ValueMap map;
        for (const char* key : row.keys) map[key] = 0;
        EXPECT_EQ(text(map), row.text);
        EXPECT_EQ(text({{"in", ValueVector{map}}}), "{\"in\":[" + std::string(row.text) + "]}");
    }
}

TEST(CCJSONConverterTest, EscapesTextsAndLeavesOutWhatJsonLacks) {
    EXPECT_EQ(text({{"k\t", "\"\\/\b\f\n\r\t\x01\x1B<\xC3\xA9>"}}), R"({"k\t":"\"\\/\b\f\n\r\t\u0001\u001b<)"
                                                                    "\xC3\xA9>\"}");
    // A map with integer keys has no JSON form, so its member or element is dropped, whereas an
    // empty Value stays as null.
    Value numbered(ValueMapIntKey{{1, 2}});
    EXPECT_EQ(text({{"a", numbered}}), "{}");
    EXPECT_EQ(CCJSONConverter::strUnformattedFrom(ValueVector{numbered, 1, numbered, Value(), true}),
              "[1,null,true]");
}

TEST(CCJSONConverterTest, LaysTheSameOutForPeople) {
    ValueMap map{{"b", ValueVector{1, 0.25}}, {"a", ValueMap{{"9", "x\x01"}, {"10", Value()}}}};
    EXPECT_EQ(CCJSONConverter::strFrom(map),
              "{\n\t\"a\":\t{\n\t\t\"9\":\t\"x\\u0001\",\n\t\t\"10\":\tnull\n\t},\n\t\"b\":\t[1, 0.25]\n}");
    EXPECT_EQ(CCJSONConverter::dictionaryFrom(CCJSONConverter::strFrom(map))["b"].asVector()[1].asDouble(),
              0.25);
}

TEST(CCJSONConverterTest, ReadsOnlyTheWantedKind) {
    // "null" and "7" are valid JSON but no object, so they give an empty map like broken text
    // does.
    for (const char* wrong : {"[]", "", "{", "null", "7", "{\"a\":}"}) {
        EXPECT_TRUE(CCJSONConverter::dictionaryFrom(wrong).empty()) << wrong;
    }
    EXPECT_TRUE(CCJSONConverter::arrayFrom("{\"a\":1}").empty());
    EXPECT_EQ(CCJSONConverter::arrayFrom(" [1,[2]] and more").size(), 2u);

    // Half a character, as a cut name leaves behind, costs only itself.
    ValueMap read = CCJSONConverter::dictionaryFrom(R"({"n":7,"s":"\ud83d\ude00\u0000\udc00!","n":8})");
    EXPECT_EQ(read["n"].getType(), Value::Type::doubleFloating);
    EXPECT_EQ(text(read), "{\"n\":8,\"s\":\"\xF0\x9F\x98\x80!\"}");
}

// The stand-in server has a writer of its own.
TEST(CCJSONConverterTest, AgreesWithTheServer) {
    std::string json =
        R"({"z":[3000000000,0.1,1e-9,-0.5,{"10":[],"9":{}}],"A":"\u00e9\/\u001f","a":false,"":null})";
    EXPECT_EQ(text(CCJSONConverter::dictionaryFrom(json)), GameServer::canonicalText(json));
}

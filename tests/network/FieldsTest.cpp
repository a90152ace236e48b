/*
 * Checks how Fields reads a decoded answer whose values may come in several forms. One answer
 * holds numbers as text, lists as maps with numeric keys, nulls and dates, and each accessor has
 * to convert what it finds or give an empty result. Missing names count as empty, so calls can be
 * chained without checks.
 */
#include "libs/Quorvane/Network/CCJSONConverter.h"
#include "libs/Quorvane/Network/Fields.h"

#include <gmock/gmock.h>

using Quorvane::Fields;
using testing::ElementsAre;

TEST(FieldsTest, ReadsWhateverFormAnAnswerHas) {
    const Fields answer(CCJSONConverter::dictionaryFrom(R"({
        "floors": {"10": "a", "2": "b", "note": "c"}, "list": [1, "2", null],
        "text": "15", "number": 15, "big": 2500000000000000, "yes": true, "null": null,
        "date": "2020-01-10 12:00:00", "short": "2020-1-10 12:00:00",
        "inner": {"name": "Aki"}})"));
    auto texts = [](const std::vector<Fields>& list) {
        std::vector<std::string> texts;
        for (const Fields& element : list) texts.push_back(element.text());
        return texts;
    };
    // Numeric keys make the map a list in order of value, 2 before 10. "note" is left out here but
    // stays in members().
    EXPECT_THAT(texts(answer.list("floors")), ElementsAre("b", "a"));
    EXPECT_THAT(texts(answer.list("list")), ElementsAre("1", "2", ""));
    EXPECT_TRUE(answer.list("text").empty() && answer.list("inner").empty() && answer.list("none").empty());
    EXPECT_EQ(answer.members("floors").back().first, "note");
    EXPECT_EQ(answer.number("text"), 15);
    EXPECT_EQ(answer.text("number"), "15");
    EXPECT_EQ(answer.bigNumber("big"), 2500000000000000);
    EXPECT_TRUE(answer.flag("yes") && !answer.flag("none"));
    EXPECT_TRUE(answer.has("yes") && !answer.has("null") && !answer.has("none"));
    ASSERT_TRUE(answer.date("date"));
    EXPECT_EQ(answer.date("date")->toString(), "2020-01-10 12:00:00");
    EXPECT_FALSE(answer.date("none") || answer.date("short") || answer.date("number"));

    // A part outlives the whole.
    Fields inner = Fields(CCJSONConverter::dictionaryFrom(R"({"inner": {"name": "Aki"}})")).part("inner");
    // The temporary whole is gone by now, so the part must keep its data alive itself.
    EXPECT_EQ(inner.text("name"), "Aki");
    EXPECT_EQ(answer.part("text").part("name").text("name"), "");
}

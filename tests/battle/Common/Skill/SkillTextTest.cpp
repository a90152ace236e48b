/*
 * Reads skill texts at three levels: parse splits them into blocks of keys and values, SkillValue
 * turns them into nested maps and vectors, and validate lists what an author got wrong. Reading is
 * lenient where validating is strict: a value without a key or with a second colon is parsed, yet
 * reported as an error. The last test looks up the message for a failed panel change by its key.
 */
#include "Classes/Battle/Common/Skill/SkillNoEffectStringFactory.h"
#include "Classes/models/Unit/Skill/SkillParserBase.h"
#include "Classes/models/Unit/Skill/SkillValue.h"
#include "libs/Quorvane/Text/Localized.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

using Battle::SkillParserBase;
using Battle::SkillValue;

namespace {

// "a=1 b=2 | c=3": the items of each block in their order.
std::string show(const std::vector<SkillParserBase::Block>& blocks) {
    std::string text;
    for (const auto& block : blocks) {
        // Compares addresses, so that two blocks with equal items still get their bar.
        if (&block != &blocks.front()) text += "| ";
        for (const auto& [key, value] : block) text += key + "=" + value + " ";
    }
    return text;
}

}  // namespace

TEST(SkillTextTest, BlocksOfATextAreRead) {
    const struct {
        const char *text, *blocks;
    } cases[] = {
        {"[effect:damage, target:enemy_one, color:red, val:100, animation:damage_red_wave]",
         "animation=damage_red_wave color=red effect=damage target=enemy_one val=100 "},
        {"[animation:delay_turn_quenrik]", "animation=delay_turn_morvath "},  // its second name
        {"x[effect:heal_fix , val : 100], [effect:guard]y", "effect=heal_fix val=100 | effect=guard "},
        {"[condition:enclose,[condition:always],[condition:save_every_turn],logic:and]",
         "=[condition:always] child00=[condition:always] child01=[condition:save_every_turn] "
         "condition=enclose logic=and "},
        {"[effect:damage,100],[7]", "=100 child00=100 effect=damage | =7 child00=7 "},
        {"[a:1,a:2,b:1:2,c:]", "a=2 b=1:2 c= "},
        {"[a:[b:1,c:[d:2]],e:3]", "a=[b:1,c:[d:2]] e=3 "},
        {"[]", "= child00= "},
        {"[[a:1]", ""},
        {"a:1", ""},
        {"", ""},
        {"[a:炎,b:炎1炎]", "a= b=1 "},  // stored texts rely on it
        {"]a:1][b:2]", "= child00= | =]a:1 child00=]a:1 | b=2 "},
    };
    // Keys come out sorted. Items without a key are numbered child00, child01 and so on, and the
    // first also stands under the empty key. Of two equal named keys the last wins, so a:1,a:2
    // gives 2. Only the first colon divides: b:1:2 has the value 1:2.
    for (const auto& row : cases) EXPECT_EQ(show(SkillParserBase::parse(row.text)), row.blocks) << row.text;
}

TEST(SkillTextTest, ATextBecomesATree) {
    ValueVector blocks = SkillValue("[effect:x,more:[a:1,b:2]]").asValueVector();
    ASSERT_EQ(blocks.size(), 1u);
    EXPECT_EQ(
        blocks[0],
        Value(ValueMap{{"effect", Value("x")},
                       {"more", Value(ValueVector{Value(ValueMap{{"a", Value("1")}, {"b", Value("2")}})})}}));

    SkillValue ability(R"({"ver":"1.8.0","priority":3,"effects":"[effect:heal_fix]"})");
    EXPECT_TRUE(ability.asValueVector().empty());
    ValueMap members = ability.asValueMap();
    // Numbers in the JSON come out as strings, a member that holds blocks as a vector of maps.
    EXPECT_EQ(members["priority"], Value("3"));
    EXPECT_EQ(members["effects"], Value(ValueVector{Value(ValueMap{{"effect", Value("heal_fix")}})}));

    EXPECT_TRUE(SkillValue(R"([a:"ver":])").asValueMap().empty()) << "taken for JSON";
}

TEST(SkillTextTest, TheAuthorLearnsWhatIsWrong) {
    const std::string bracket = "カッコが漏れている可能性があります",
                      twice = "キーが重複しています : ", syntax = "構文が誤っています : ";
    const struct {
        const char* text;
        std::vector<std::string> errors;
    } cases[] = {
        {"[effect:damage,val:1],[effect:guard]", {}},
        {"[effect:damage", {bracket}},
        {"[effect:a,effect:b]", {twice + "effect"}},
        {"[effect:a,effect:]", {twice + "effect", syntax + "effect"}},
        {"[effect:damage,100]", {syntax + "100"}},
        {"[val:1 00,x:1:2]", {syntax + "1 00", syntax + "1:2"}},
        {"[a:[b:],c:]", {syntax + "b", syntax + "c"}},
    };
    // Errors come in the order of the text. One item can break two rules: a second effect without
    // a value is both a duplicate and bad syntax. A fresh value for each row keeps the lists
    // apart.
    for (const auto& row : cases) {
        SkillValue value("");
        value.validate(row.text);
        EXPECT_EQ(value.getErrors(), row.errors) << row.text;
    }
}

TEST(SkillTextTest, AFailedPanelChangeHasItsText) {
    AppBox app;
    Quorvane::Localized::initTexts();
    auto textOf = SkillNoEffectStringFactory::getNoEffectChangeBlockMsg;
    EXPECT_EQ(textOf("no_effect_msg_change_block_red"), "Red panels can't be changed!");
    // An unknown key gives an empty text, not the key itself.
    EXPECT_EQ(textOf("no_such_key"), "");
    EXPECT_EQ(textOf(""), "");
}

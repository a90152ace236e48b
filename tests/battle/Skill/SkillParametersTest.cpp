/*
 * Checks the parameters that describe a skill effect's keys, and the word lists to choose from. A
 * parameter holds a key, whether it is required, its limits and perhaps a value; from these come
 * the placeholder, the verdict of isValid() and the text that goes into a skill. Numbers are
 * stored first and judged afterwards, while choices and texts can be refused by setValue() itself.
 * The last test pins positions in the word lists, because a choice is stored as an index.
 */
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"

#include <gtest/gtest.h>

using namespace Battle::SkillDescription;
using Battle::SkillParameterDefine;

namespace {

// As limits these mean "open at that side", and the placeholder leaves that side out: -1 to kHigh
// shows only the -1, and kLow to kHigh shows no range at all.
constexpr int kLow = IntegerParameter::kLowest, kHigh = IntegerParameter::kHighest;
constexpr float kMost = FloatParameter::kHighest;

}  // namespace

TEST(SkillParametersTest, PlaceholdersShowWhatIsExpected) {
    const struct {
        // A reference lets rows of different parameter types share one table. The temporaries live
        // as long as the array because braces bind them to the member directly; a constructor in
        // between would leave the references dangling.
        const Parameter& parameter;
        const char* text;
    } cases[] = {
        {IntegerParameter("turn", true, -1, kHigh), "整数値 ( -1 〜 )"},
        {IntegerParameter("val", true, -46, 46), "整数値 ( -46 〜 46 )"},
        {IntegerParameter("val", true, kLow, 100), "整数値 ( 〜 100 )"},
        {IntegerParameter("val", true), "整数値"},
        {FloatParameter("val", true, 0, kMost), "実数値"},
        {FloatParameter("val", true, 0, 1), "実数値 ( 〜 1 )"},
        {FloatParameter("val", true, 0.01f, kMost), "実数値 ( 0.01 〜 )"},
        {FloatParameter("val", true, 1, 5), "実数値 ( 1 〜 5 )"},
        {SelectableParameter("target", true, {"unit_all"}), "未選択"},
        {StringParameter("animation", false), "文字列"},
    };
    for (const auto& row : cases) EXPECT_EQ(row.parameter.getPlaceholderString(), row.text);
}

TEST(SkillParametersTest, NumbersAreJudgedByTheirRange) {
    IntegerParameter turn("turn", true, -1, 5);
    EXPECT_FALSE(turn.isValid()) << "required, and nothing given";
    // An optional parameter without a value is valid; its range matters only once a value is set.
    EXPECT_TRUE(IntegerParameter("turn", false, -1, 5).isValid());
    const struct {
        int value;
        // Both limits belong to the range: -1 and 5 pass, -2 and 6 don't.
        bool valid;
    } cases[] = {{-2, false}, {-1, true}, {5, true}, {6, false}};
    for (const auto& row : cases) {
        turn.setValue(row.value);
        EXPECT_EQ(turn.isValid(), row.valid) << row.value;
        EXPECT_EQ(turn.getValue(), row.value) << "kept all the same";
    }
    turn.clearValue();
    // 0 is also what an empty parameter returns, so getValue() can't tell "no value" from a real
    // 0; hasValue() or the empty string can.
    EXPECT_EQ(turn.getValue(), 0);
    EXPECT_EQ(turn.getValueString(), "");

    FloatParameter val("val", false, 0, 1, 0);
    EXPECT_TRUE(val.hasValue()) << "0 is a default";
    EXPECT_FALSE(FloatParameter("val", false, 0, 1).hasValue());
    // Each ordered comparison with NaN is false, so a check for "below the lowest or above the
    // highest" alone would let it pass.
    val.setValue(std::numeric_limits<float>::quiet_NaN());
    EXPECT_FALSE(val.isValid());
}

TEST(SkillParametersTest, RealNumbersAreWrittenShort) {
    // At most four decimals are kept and trailing zeros dropped: 1.99997 becomes 2, and 0.00006
    // becomes 0.0001. Six significant digits are the other limit, so 123.4567 loses its last
    // decimal and 1234567.5 turns to an exponent, but the whole number 1e10 is written out.
    const struct {
        float value;
        const char* text;
    } cases[] = {
        {2, "2"},          {1.5f, "1.5"},          {0.123456f, "0.1235"},       {1.99997f, "2"},
        {-1.25f, "-1.25"}, {123.4567f, "123.457"}, {1e10f, "10000000000"},      {-0.5f, "-0.5"},
        {0.00004f, "0"},   {0.00006f, "0.0001"},   {1234567.5f, "1.23457e+06"},
    };
    for (const auto& row : cases) {
        // Several defaults lie outside 0 to 1: the range affects validity, not the text.
        EXPECT_EQ(FloatParameter("val", true, 0, 1, row.value).getValueString(), row.text);
    }
}

TEST(SkillParametersTest, ChoicesBecomeATextForSkills) {
    SelectableParameter target("target", true, {"unit_red", "unit_green", "unit_blue"}, true);
    EXPECT_FALSE(target.setValue({}));
    EXPECT_FALSE(target.isValid());
    const struct {
        // Positions in the word list, written in the order chosen: {2, 0} puts blue before red.
        // The operator comes last; "or" is dropped when there is only one word, but "not" stays
        // because it changes the meaning of even one.
        std::vector<int> chosen;
        const char *logic, *text;
    } cases[] = {
        {{0, 1, 2}, "or", "unit_red/unit_green/unit_blue/or"},
        {{2, 0}, "", "unit_blue/unit_red"},
        {{0}, "or", "unit_red"},
        {{0}, "not", "unit_red/not"},
    };
    for (const auto& row : cases) {
        // The operator is set apart from the choice, so each row sets it anew, also when it is
        // empty.
        target.setSelectableOperator(row.logic);
        EXPECT_TRUE(target.setValue(row.chosen));
        EXPECT_EQ(target.getValueString(), row.text);
    }
    target.clearValue();
    target.setValue({0, 1});
    EXPECT_EQ(target.getValueString(), "unit_red/unit_green") << "the operator went, too";
}

TEST(SkillParametersTest, OnlyARequiredTextMustNotBeEmpty) {
    StringParameter required("animation", true, "guts01"), optional("animation", false);
    // The refused text doesn't replace the value from before.
    EXPECT_FALSE(required.setValue(""));
    EXPECT_EQ(required.getValueString(), "guts01");
    EXPECT_TRUE(optional.setValue(""));
    EXPECT_TRUE(optional.hasValue());
}

TEST(SkillParametersTest, AnEffectListsItsKeys) {
    // The default {1} of the target is a position as well and picks the second word, enemy_all.
    const Parameters list =
        parameters(SelectableParameter("target", true, {"enemy_one", "enemy_all"}, true, {1}),
                   FloatParameter("val", true, 0, kMost, 2), StringParameter("animation", false));
    ASSERT_EQ(list.size(), 3u);
    EXPECT_EQ(list[0]->getKey(), "target");
    EXPECT_EQ(list[0]->getValueString(), "enemy_all");
    EXPECT_EQ(list[1]->getValueString(), "2");
    EXPECT_FALSE(list[2]->isRequired());

    const auto& val = static_cast<const FloatParameter&>(*list[1]);
    // A copy takes over the key but starts without the value, here the default 2.
    const FloatParameter copy = val;
    EXPECT_EQ(copy.getKey(), "val");
    EXPECT_FALSE(copy.hasValue());
}

// A choice is kept as a position: the lists may only grow at their ends.
TEST(SkillParametersTest, WordsKeepTheirPlaces) {
    using Define = SkillParameterDefine;
    const struct {
        const char* list;
        Define::Words words;
        // count is the length of the whole list and place an index from 0. A word added at the end
        // changes only count; a changed place means that stored choices would now point to another
        // word.
        std::size_t count, place;
        const char* word;
    } cases[] = {
        {"unit targets", Define::getUnitTargetParam(), 58, 39, "unit_cost_48"},
        {"unit targets", Define::getUnitTargetParam(), 58, 41, "unit_cost_48_or_over"},
        {"unit targets", Define::getUnitTargetParam(), 58, 31, "unit_ss"},
        {"unit targets", Define::getUnitTargetParam(), 58, 57, "unit_viewindex_4"},
        {"enemy targets", Define::getEnemyTargetParam(), 36, 23, "enemy_none"},
        {"enemy targets", Define::getEnemyTargetParam(), 36, 35, "enemy_queen"},
        {"all targets", Define::getAllTargetParam(), 93, 0, "myself"},
        {"all targets", Define::getAllTargetParam(), 93, 58, "enemy_one"},
        {"tribes", Define::getTribeParam(), 16, 9, "ss"},
        {"types", Define::getTypeParam(), 13, 11, "ra"},
        {"effects", Define::getDamageSkillEffect(), 48, 5, "damage_one_blue01"},
        {"effects", Define::getDamageSkillEffect(), 48, 20, "damage_all_red01"},
        {"effects", Define::getDamageSkillEffect(), 48, 47, "damage_all_yellow06"},
        {"panel kinds", Define::getBlockTypeParam(true), 14, 0, "block_all"},
        {"all panels", Define::getAllBlockParam(false), 20, 19, "block_nothing"},
        {"ignored panels", Define::getIgnoreBlockParam(true), 19, 6, "crash"},
    };
    for (const auto& row : cases) {
        // Must stop the test on a mismatch, since a shorter list could make the index below run
        // past its end.
        ASSERT_EQ(row.words.size(), row.count) << row.list;
        EXPECT_EQ(row.words[row.place], row.word) << row.list;
    }
    EXPECT_EQ(Define::getColorParam(true, true),
              (Define::Words{"all_color", "none", "red", "blue", "green", "yellow"}));
}

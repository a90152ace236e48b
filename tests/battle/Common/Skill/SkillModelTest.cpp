/*
 * Builds skill models straight from their texts, without a duel, and reads back the parameters and
 * children that init made. An ability's text is JSON whose effects member holds the blocks; a unit
 * skill's text is the blocks themselves. Either way each block becomes one child, which carries
 * its own priority and the kind of skill it belongs to.
 */
#include "Classes/Battle/Common/Skill/AbilitySkillModelBase.h"
#include "Classes/Battle/Common/Skill/SkillFactorModel.h"
#include "Classes/Battle/Common/Skill/UnitSkillModelBase.h"

#include <gtest/gtest.h>

namespace {

// "effect=guard priority=3 ", without the name of the type.
std::string valuesOf(const Battle::Model& model) {
    std::string text;
    for (std::size_t i = 1; i < model.getParameters().size(); ++i) {
        const Battle::IParameter* parameter = model.getParameters()[i];
        text += std::string(parameter->GetName()) + "=" + parameter->GetValueAsString() + " ";
    }
    return text;
}

template <class T>
std::unique_ptr<T> skill(const char* text) {
    std::unique_ptr<T> model(new T);
    model->InitModelParams();
    model->init(text);
    return model;
}

}  // namespace

TEST(SkillModelTest, AnAbilityDoesWhatItsTextSays) {
    auto ability = skill<Battle::AbilitySkillModelBase>(
        R"({"ver":"1.8.0","type":"ability","logic":"or","conditions":"[condition:always]",)"
        R"("effects":"[effect:heal_fix, val:100, priority:2],[effect:guard]"})");
    EXPECT_EQ(ability->GetValue<std::string>("condition"), "[condition:always]");
    EXPECT_EQ(ability->GetValue<int>("condition_logic"), 2);
    EXPECT_EQ(ability->GetValue<float>("probability"), 100);
    // The priority 2 in the text belongs to the first effect alone; the ability and the second
    // effect keep the default of -1.
    EXPECT_EQ(ability->GetValue<int>("priority"), -1);
    EXPECT_EQ(ability->GetValue<int>("skill_type"), 0);
    ASSERT_EQ(ability->children().size(), 2u);
    EXPECT_EQ(valuesOf(*ability->children()[0]), "priority=2 skill_kind_type=2 effect=heal_fix val=100 ");
    EXPECT_EQ(valuesOf(*ability->children()[1]), "priority=-1 skill_kind_type=2 effect=guard ");
}

TEST(SkillModelTest, JsonMayLackMembersOrBeBroken) {
    const struct {
        const char* text;
        int logic, priority;
        float probability;
        int kind;  // of the first effect; -1 without one
    } cases[] = {
        {R"({"ver":"1.8.0","logic":"not","probability":12.5,"priority":7,"effects":"[a:1]"})", 3, 7, 12.5f,
         0},
        {R"({"ver":"1.8.0","type":"skill","probability":null,"effects":"[a:1]"})", 1, -1, 100, 1},
        {R"({"ver":"1.8.0","logic":"or","effects":"[a:1]")", 1, -1, 100, -1},
    };
    // The kind follows the type: 2 for ability, 1 for skill, 0 without a type. A null probability
    // counts as a missing one and gives 100. The last text lacks its closing brace, so nothing of
    // it is used: logic stays 1 although it says "or", which would be 2.
    for (const auto& row : cases) {
        auto ability = skill<Battle::AbilitySkillModelBase>(row.text);
        EXPECT_EQ(ability->GetValue<int>("condition_logic"), row.logic) << row.text;
        EXPECT_EQ(ability->GetValue<int>("priority"), row.priority) << row.text;
        EXPECT_EQ(ability->GetValue<float>("probability"), row.probability) << row.text;
        const auto& effects = ability->children();
        EXPECT_EQ(effects.empty() ? -1 : effects[0]->GetValue<int>("skill_kind_type"), row.kind) << row.text;
    }
}

TEST(SkillModelTest, AUnitSkillIsPlainBlocks) {
    auto unitSkill = skill<Battle::UnitSkillModelBase>("[val:2, effect:damage, priority:x], [target:myself]");
    EXPECT_EQ(unitSkill->GetValue<int>("skill_type"), 1);
    ASSERT_EQ(unitSkill->children().size(), 2u);
    auto* effect = static_cast<Battle::SkillFactorModel*>(unitSkill->children()[0]);
    // A priority that is no number becomes 0, not the default of -1. The effect is listed before
    // val although the text has them the other way round.
    EXPECT_EQ(valuesOf(*effect), "priority=0 skill_kind_type=1 effect=damage val=2 ");
    // The first call adds the parameter, the second overwrites it.
    effect->setTarget("enemy_all");
    effect->setTarget("enemy_one");
    EXPECT_EQ(valuesOf(*effect), "priority=0 skill_kind_type=1 effect=damage val=2 target=enemy_one ");

    EXPECT_TRUE(skill<Battle::UnitSkillModelBase>("")->children().empty());
}

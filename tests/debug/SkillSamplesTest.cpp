// What the developers' tools offer to give to units and enemies.
#include "Classes/Battle/Common/Skill/AbilitySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/ReplaceSkill.h"
#include "Classes/Battle/Common/Skill/SkillFactorModel.h"
#include "Classes/Battle/Common/Skill/SkillFactorNode.h"
#include "Classes/Battle/Common/Skill/SkillModelBase.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionNodeBase.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/debug/Skill/SkillSamples.h"
#include "Classes/debug/Skill/SkillTextRows.h"
#include "platform/engine/widget/EditBox.h"
#include "tests/debug/DebugBattle.h"

#include <gmock/gmock.h>

#include <memory>

using namespace Battle;
using testing::ElementsAre;

namespace {

class SkillSamplesTest : public DebugBattle {
protected:
    // How many of its effects the battle knows.
    static std::size_t effectsOf(const std::string& text) {
        const std::unique_ptr<SkillModelBase> skill(makeSkill("UnitSkillModelBase", text, "", ""));
        std::size_t known = 0;
        for (Model* effect : skill->children()) {
            const std::unique_ptr<NodeBase> node(BattleManager::getInstance()->CreateNodeTree(effect));
            known += !AppBox::logged("Unknown skill effect");
        }
        return known;
    }
    static std::vector<int> perCategory(const std::vector<DebugSkillInfo>& skills) {
        std::vector<int> counts(5);
        for (const DebugSkillInfo& skill : skills) ++counts[static_cast<std::size_t>(skill.category)];
        return counts;
    }
    UnitNode* unit() { return PartyNode::ofBattle()->getUnitList().front(); }
    void editAbility() {
        openMenu();
        app->tapText("▷ ユニット");
        app->step(2);
        app->tap(Vec2(140, 913));
        app->tapText("アビリティ");
        app->step(2);
    }
    engine::EditBox* boxShowing(const std::string& text, Node* below = nullptr) {
        for (Node* child : (below ? below : scene.get())->getChildren()) {
            auto* box = dynamic_cast<engine::EditBox*>(child);
            if (box && box->getText() == text) return box;
            if (auto* found = boxShowing(text, child)) return found;
        }
        return nullptr;
    }
    void tapOk() {
        app->tap(OnScreen::middleOf(OnScreen::nodesShowing("OK").front()));
        app->step(5);
    }
};

TEST_F(SkillSamplesTest, TheBattleKnowsThemAll) {
    EXPECT_THAT(perCategory(enemySkillSamples()), ElementsAre(19, 4, 65, 93, 31));
    EXPECT_THAT(perCategory(unitSkillSamples()), ElementsAre(26, 14, 124, 100, 59));
    EXPECT_EQ(abilityEffectSamples().size(), 68u);
    EXPECT_EQ(abilityConditionSamples().size(), 56u);
    start();
    std::vector<std::string> texts;
    for (const auto& skills : {enemySkillSamples(), unitSkillSamples()}) {
        for (const DebugSkillInfo& skill : skills) texts.push_back(skill.skillText);
    }
    for (const SkillSample& sample : abilityEffectSamples()) texts.emplace_back(sample.text);
    for (const std::string& text : texts) {
        // One has a bracket too many, which the editor takes away.
        const std::string edited = text.substr(0, 2) == "[[" ? joinSkillText(splitSkillText(text)) : text;
        EXPECT_GT(effectsOf(edited), 0u) << text;
        EXPECT_FALSE(splitSkillText(text).empty()) << "can't be edited value by value: " << text;
    }
    for (const SkillSample& sample : abilityConditionSamples()) {
        SkillModelBase* skill = makeSkill("AbilitySkillModelBase", "[effect:heal_fix, val:1]", "", "");
        skill->SetValue("condition", std::string(sample.text));
        auto* ability = static_cast<AbilitySkillNodeBase*>(replaceSkills(*unit(), {}, {skill}).front());
        ability->createConditionNodes(unit());
        EXPECT_EQ(ability->GetChildren<StatusConditionNodeBase>().empty(), std::string(sample.text).empty())
            << sample.name;
        EXPECT_FALSE(AppBox::logged("Unknown condition")) << sample.text;
    }
}

TEST_F(SkillSamplesTest, AUnitGetsOneAbilityOrKeepsItsOwn) {
    start();
    editAbility();
    const std::string first = abilityConditionSamples()[0].text;
    boxShowing(first)->setText("");
    tapOk();
    ASSERT_TRUE(boxShowing("1.8.0")) << "without a condition nothing happens";
    boxShowing("myself")->setText("my\"self");
    boxShowing("and")->setText("or");
    app->tap(Vec2(100, 100));
    for (engine::EditBox* box = boxShowing(""); box; box = boxShowing("")) box->setText("[condition:always]");
    tapOk();
    EXPECT_FALSE(boxShowing("1.8.0"));
    const auto abilities = unit()->GetChildren<AbilitySkillNodeBase>();
    ASSERT_EQ(abilities.size(), 1u);
    EXPECT_FALSE(abilities[0]->GetChildren<SkillFactorNode>().empty());
    EXPECT_EQ(abilities[0]->getSkillName(), abilityEffectSamples()[0].name);
}

}  // namespace

#include "Classes/Battle/Common/Skill/SkillModelBase.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Party/SkillDialogLayer.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/text/Label.h"
#include "tests/battle/view/scene/RunningBattle.h"

using namespace Battle;

namespace {

class SkillDialogLayerTest : public RunningBattle<BattleSceneBase> {
protected:
    void addSkill(int index, const char* comment) {
        Model* skill = SampleBattle::add("UnitSkillModelBase", models.unit);
        skill->SetValue("skill_index", index);
        skill->SetValue("skill_name", "Skill " + std::to_string(index));
        skill->SetValue("skill_comment", std::string(comment));
        models.unit->SetValue("max_skill_point", 4);
    }
    void setGauge(const std::string& gauge, int points) {
        models.unit->SetValue(gauge.c_str(), points);
        models.unit->SetValue(("max_" + gauge).c_str(), 4);
    }
    void open() {
        start();
        scene->showSkillDialog(PartyNode::currentUnit());
        dialog = dynamic_cast<SkillDialogLayer*>(scene->getChildByTag(BattleSceneBase::kWindowTag));
        ASSERT_NE(dialog, nullptr);
        layout = dynamic_cast<Drelm::Framework::UI::UILayer*>(dialog->getChildren().front());
    }
    void press(int tag) {
        auto* button = engine::Node::create();
        button->setTag(tag);
        dialog->OnTouchEnded(nullptr, button);
    }
    engine::Node* part(const std::string& name) { return layout->GetUIComponent(name); }
    int buttonOpacity() { return part("invokeSkill")->getChildren().front()->getOpacity(); }
    std::string textOf(const char* name) { return layout->GetUIComponent<engine::Label>(name)->getString(); }

    SkillDialogLayer* dialog = nullptr;
    Drelm::Framework::UI::UILayer* layout = nullptr;
};

TEST_F(SkillDialogLayerTest, ASkillThatIsNotChargedCanOnlyBeRead) {
    addSkill(1, "Strikes all.");
    setGauge("skill_point", 1);
    open();
    EXPECT_EQ(textOf("skillName"), "Skill 1");
    EXPECT_EQ(dialog->getDialogState(), SkillDialogLayer::NotReady);
    EXPECT_TRUE(part("labels")->isVisible());
    EXPECT_EQ(textOf("count"), "3");
    EXPECT_LT(buttonOpacity(), 255);
    setGauge("skill_point", 4);  // while it is open
    app.step(1);
    EXPECT_FALSE(part("labels")->isVisible());
    EXPECT_EQ(buttonOpacity(), 255);
}

TEST_F(SkillDialogLayerTest, NobodyPaysWithHisLastHitPoints) {
    addSkill(1, "Takes half of the HP.");
    static_cast<SkillModelBase*>(models.unit->children().back())->init("[effect:hp_spend, val:0.5]");
    setGauge("skill_point", 4);
    open();
    PartyNode* party = PartyNode::ofBattle();
    const long long half = party->getMaxHp() / 2;
    party->setCurrentHp(half + 1);
    EXPECT_EQ(dialog->getDialogState(), SkillDialogLayer::Ready);
    party->setCurrentHp(half);
    app.step(1);
    EXPECT_EQ(dialog->getDialogState(), SkillDialogLayer::TooExpensive);
    EXPECT_TRUE(part("warningLabel")->isVisible());
    EXPECT_EQ(textOf("warningLabel"), "The party hasn't enough HP left for it.");
}

TEST_F(SkillDialogLayerTest, ALongDescriptionMakesItGrowUpwards) {
    std::string words;
    for (int i = 0; i < 60; ++i) words += "again and ";
    addSkill(1, words.c_str());
    open();
    engine::Node *back = part("back_ground_1"), *text = part("skillComment");
    const float bottom = back->getPositionY() - back->getContentSize().height / 2;
    EXPECT_NEAR(bottom, -196, 1);
    EXPECT_GT(back->getContentSize().height, 400);
    EXPECT_LT(part("skillName")->getPositionY(), back->getPositionY() + back->getContentSize().height / 2);
    EXPECT_GT(text->getPositionY() - text->getContentSize().height, part("labels")->getPositionY());
}

TEST_F(SkillDialogLayerTest, OfSeveralSkillsThePlayerChoosesOne) {
    for (int skill = 1; skill <= 3; ++skill) addSkill(skill, "");
    models.unit->SetValue("is_skill_multiple", 1);
    setGauge("skill_point_multiple_1", 2);
    setGauge("skill_point_multiple_2", 4);
    setGauge("skill_point_multiple_3", 4);
    open();
    auto chosen = [&] { return models.unit->GetValue<int>("invoke_skill_index"); };
    EXPECT_EQ(chosen(), 2);
    EXPECT_TRUE(part("img_frame_2")->isVisible());
    EXPECT_TRUE(part("node_inactive_1")->isVisible());
    EXPECT_FALSE(part("skill_4")->isVisible());
    press(13);
    EXPECT_EQ(chosen(), 3);
    EXPECT_FALSE(part("img_frame_2")->isVisible());
    EXPECT_TRUE(part("img_frame_3")->isVisible());
    press(0);
    EXPECT_EQ(chosen(), 0);
}

TEST_F(SkillDialogLayerTest, ASkillThatGrowsIsShownAsFarAsItHasCome) {
    for (int stage = 1; stage <= 3; ++stage) addSkill(stage, "");
    models.unit->SetValue("is_skill_charge_growth", 1);
    setGauge("skill_point_1", 4);
    setGauge("skill_point_2", 4);
    setGauge("skill_point_3", 1);
    open();
    EXPECT_EQ(textOf("skillName"), "Skill 2");
    EXPECT_EQ(dialog->getDialogState(), SkillDialogLayer::Ready);
}

}  // namespace

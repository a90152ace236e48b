// A unit's panel: its skill's gauge, the wall before it and what its player says.
#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Skill/AbilitySkillModelBase.h"
#include "Classes/Battle/Common/Status/Barrier/DamageBarrierStatusNode.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Chat/BattleChatMessages.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"
#include "tests/battle/view/scene/RunningBattle.h"

using namespace Battle;
using Drelm::Framework::UI::UILayer;

namespace {

class UnitLayerTest : public RunningBattle<BattleSceneBase> {
protected:
    void giveSkills(int count) {
        for (int i = 1; i <= count; ++i) {
            SampleBattle::add("UnitSkillModelBase", models.unit)->SetValue("skill_index", i);
        }
    }
    // "skill_point_multiple_", {{2, 6}, ...}: what each has and needs
    void setGauges(const std::string& name, std::vector<std::pair<int, int>> gauges) {
        int i = 0;
        for (auto [points, needed] : gauges) {
            const std::string key = name + std::to_string(++i);
            models.unit->SetValue(("max_" + key).c_str(), needed);
            models.unit->SetValue(key.c_str(), points);
        }
    }
    void setPoints(int points, int needed) {
        models.unit->SetValue("max_skill_point", needed);
        models.unit->SetValue("skill_point", points);
    }
    UnitLayer* panel() { return scene->getPartyLayer()->getUnitLayerAtIndex(1); }
    engine::Node* look() {  // the one that is shown
        for (engine::Node* child : panel()->getChildren()) {
            if (child->isVisible() && AppBox::find(child, "skillGauge")) return child;
        }
        return nullptr;
    }
    UILayer* layer(const char* name) { return dynamic_cast<UILayer*>(AppBox::find(look(), name)); }
    static std::string playing(UILayer* layer) {
        const engine::Timeline* running = layer->getCCBAnimationManager()->running();
        return running ? running->name : "";
    }
    std::string text(const char* name) {
        return dynamic_cast<engine::Label*>(AppBox::find(panel(), name))->getString();
    }
    bool isTurnIconShown() {
        return AppBox::find(panel(), "turnLabel")->getParent()->getParent()->isVisible();
    }
    // How full the gauge is; -1 when there is none
    float gauge() {
        auto* sprite = dynamic_cast<engine::Sprite*>(AppBox::find(look(), "skillGauge"));
        constexpr float kHeight = 84;
        EXPECT_FLOAT_EQ(sprite->getPositionY() - sprite->getContentSize().height / 2, 8)
            << "fills from below";
        return sprite->isVisible() ? sprite->getContentSize().height / kHeight : -1;
    }
};

TEST_F(UnitLayerTest, TheGaugeFillsUntilTheSkillIsReady) {
    giveSkills(1);
    setPoints(3, 6);
    start();
    const struct {
        int points;
        float gauge;
        bool isReady;
        const char* missing;
    } steps[] = {{3, 0.5f, false, "3"}, {6, 1, true, "0"},   {4, 4.0f / 6, false, "2"},
                 {6, 1, true, "0"},     {0, -1, false, "6"}, {-200, 0, false, "99"}};
    for (const auto& step : steps) {
        models.unit->SetValue("skill_point", step.points);
        app.step(20);
        EXPECT_FLOAT_EQ(gauge(), step.gauge) << step.points;
        EXPECT_EQ(layer("skillItem")->isVisible(), step.isReady) << step.points;
        EXPECT_EQ(isTurnIconShown(), !step.isReady) << step.points;
        EXPECT_EQ(text("turnLabel"), step.missing) << step.points;
    }
    EXPECT_FALSE(AppBox::find(look(), "skillGaugeFFX")->isVisible()) << "it doesn't shine any more";
}

TEST_F(UnitLayerTest, SeveralSkillsTellHowManyAreReady) {
    giveSkills(3);
    setPoints(1, 2);
    models.unit->SetValue("is_skill_multiple", 1);
    setGauges("skill_point_multiple_", {{1, 2}, {1, 4}, {1, 5}});
    start();
    EXPECT_EQ(gauge(), -1);
    EXPECT_FALSE(layer("skillItemMultiple")->isVisible());
    EXPECT_EQ(text("turnLabel"), "1");
    for (auto [points, timeline] : {std::pair{2, "Fire 3/1"}, {4, "Fire 3/2"}, {5, "Fire 3/3"}}) {
        setGauges("skill_point_multiple_", {{std::min(points, 2), 2}, {std::min(points, 4), 4}, {points, 5}});
        app.step(3);
        EXPECT_EQ(gauge(), 1);
        EXPECT_EQ(playing(layer("skillItemMultiple")), timeline);
        EXPECT_FALSE(isTurnIconShown());
    }
    panel()->setControlUnit(false);
    panel()->updateSkillOkLabel();
    EXPECT_FALSE(layer("skillItemMultiple")->isVisible()) << "a partner's";
}

TEST_F(UnitLayerTest, AGrowingSkillAnnouncesEachStage) {
    giveSkills(3);
    setPoints(1, 2);
    models.unit->SetValue("is_skill_charge_growth", 1);
    setGauges("skill_point_", {{1, 2}, {1, 4}, {1, 5}});
    start();
    auto meters = [&] {
        std::string lights;
        for (int i = 1; i <= 5; ++i) {
            auto* meter = dynamic_cast<UILayer*>(AppBox::find(panel(), "gauge0" + std::to_string(i)));
            lights += !meter->isVisible() ? ' '
                      : meter->getCCBAnimationManager()->lastCompletedName() == "chargeSkillmeter_MAXef"
                          ? '*'
                          : '.';
        }
        return lights;
    };
    auto* item = dynamic_cast<UILayer*>(look()->getChildByTag(100));
    ASSERT_NE(item, nullptr);
    EXPECT_FALSE(layer("skillItem")->isVisible());
    EXPECT_EQ(meters(), "     ");
    const struct {
        int points;
        const char *timeline, *meters, *missing;
    } steps[] = {{2, "LvUP", "*..  ", "2"},
                 {3, "SkillOK", "*..  ", "1"},
                 {4, "LvUP", "**.  ", "1"},
                 {5, "LvUP", "***  ", "0"}};
    for (const auto& step : steps) {
        setPoints(2, 2);
        setGauges("skill_point_", {{2, 2}, {std::min(step.points, 4), 4}, {step.points, 5}});
        app.step(2);
        EXPECT_TRUE(item->isVisible());
        EXPECT_EQ(playing(item), step.timeline) << step.points;
        app.step(60);
        EXPECT_EQ(meters(), step.meters) << step.points;
        EXPECT_EQ(text("turnLabel"), step.missing) << step.points;
        EXPECT_EQ(isTurnIconShown(), step.points < 5);
    }
}

// ---- The wall ----

class UnitBarrierTest : public UnitLayerTest {
protected:
    DamageBarrierStatusNode* addBarrier(int points, const char* flag) {
        auto* barrier = new DamageBarrierStatusNode;
        Model* model = SampleBattle::add("StatusModelBase", nullptr);
        barrier->bind(&battle(), model);
        barrier->setWallValue(points);
        barrier->setBarrierHP(points);
        model->SetValue("default_max_hp", static_cast<float>(points));
        model->SetValue(flag, 1);
        battle().AddChildNow(panel()->getUnitNode(), barrier);
        app.step(2);
        return barrier;
    }
    void hit(long long damage) {
        DamageInfo record;
        record.target = panel()->getUnitNode();
        record.value = damage;
        record.attribute = 1;
        auto* message = new Drelm::Framework::Battle::Message(MessageType::SimpleEnemyAttack);
        message->SetValue(MessageParameter::DamageInfos, std::vector<DamageInfo>{record});
        battle().PostMessage(message);
        app.step(120);  // the blow flies there
    }
    void post(int type) {
        battle().PostMessage(new Drelm::Framework::Battle::Message(type));
        app.step(30);
    }
    void endFloor() {
        battle().GetState(StateId::FloorEnd)->OnEnd();
        post(MessageType::PartyStatusChanged);
    }
    bool isShown() { return panel()->getDamageBarrier()->isVisible(); }
};

TEST_F(UnitBarrierTest, AWallTakesHitsUntilItFalls) {
    start();
    EXPECT_FALSE(isShown());
    addBarrier(500, "index");
    app.step(30);
    EXPECT_TRUE(isShown());
    EXPECT_EQ(AppBox::find(panel(), "WallLine")->getContentSize().width, 2.1f * 96) << "the one in front";
    hit(300);
    EXPECT_EQ(text("txt_WallHP"), "200");
    EXPECT_EQ(text("txt_Damage"), "300");
    hit(600);
    app.step(60);
    EXPECT_FALSE(isShown());
    EXPECT_TRUE(panel()->getUnitNode()->GetChildren<DamageBarrierStatusNode>().empty());
}

TEST_F(UnitBarrierTest, BehindOneThatFallsTheNextShowsItsOwnPoints) {
    start();
    addBarrier(1, "index");
    addBarrier(2500, "index");
    EXPECT_EQ(text("txt_WallHP"), "1");
    hit(300);
    app.step(60);
    post(MessageType::PartyStatusChanged);
    EXPECT_TRUE(isShown());
    EXPECT_GT(AppBox::find(panel()->getDamageBarrier(), "all")->getOpacity(), 0);
    EXPECT_EQ(text("txt_WallHP"), "2500");
}

TEST_F(UnitBarrierTest, OneThatMayRiseAgainDoesSoOnEachFloor) {
    start();
    DamageBarrierStatusNode* barrier = addBarrier(500, "resurrection");
    for (int damage : {600, 200, 600}) {  // the second leaves it standing
        hit(damage);
        EXPECT_EQ(isShown(), damage < 500);
        endFloor();
        EXPECT_EQ(barrier->getWallValue(), 500);
        EXPECT_EQ(barrier->getBarrierHP(), 500);
        EXPECT_EQ(barrier->getIsBarrierBreak(), 0);
        EXPECT_TRUE(isShown());
        EXPECT_EQ(text("txt_WallHP"), "500");
    }
}

TEST_F(UnitBarrierTest, AnAbilitysWallWaitsForItsConditions) {
    auto* ability =
        static_cast<AbilitySkillModelBase*>(SampleBattle::add("AbilitySkillModelBase", models.unit));
    ability->init(R"({"ver":"1.8.0","type":"ability","conditions":"[condition:hp_rate,upper:50]","effects":)"
                  R"("[effect:damage_barrier,target:myself,turn:-1,val:500,alwaysActivation:1]"})");
    start();
    const auto barriers = panel()->getUnitNode()->GetChildren<DamageBarrierStatusNode>();
    ASSERT_EQ(barriers.size(), 1u);
    EXPECT_EQ(barriers[0]->getBarrierHP(), 0);
    EXPECT_EQ(barriers[0]->getIsBarrierBreak(), 1);
    EXPECT_FALSE(isShown());
    PartyNode::ofBattle()->damaged(60);
    post(MessageType::PartyStatusChanged);
    EXPECT_EQ(barriers[0]->getBarrierHP(), 500);
    EXPECT_TRUE(isShown());
}

// ---- What is said ----

class UnitBalloonTest : public UnitLayerTest {
protected:
    void say(int message) { panel()->showMessage(static_cast<BattleChatMessages>(message)); }
    float size(int lookIndex) {
        std::vector<engine::Node*> balloons;
        for (engine::Node* child : panel()->getChildren()) {
            if (auto* balloon = AppBox::find(child, "message_balloon")) balloons.push_back(balloon);
        }
        return balloons.at(static_cast<std::size_t>(lookIndex))->getScale();
    }
};

TEST_F(UnitBalloonTest, TextsGoThreeSecondsAfterTheLast) {
    start();
    say(103);
    app.stepSeconds(2);
    EXPECT_EQ(text("message"), "Let's go!");
    say(101);
    app.stepSeconds(2.8f);
    EXPECT_TRUE(panel()->isShowMessage());
    EXPECT_EQ(size(0), 1);
    app.stepSeconds(0.5f);
    EXPECT_FALSE(panel()->isShowMessage());
    EXPECT_EQ(size(0), 0);

    say(101);
    app.step(30);
    panel()->changeWait(true);
    panel()->setViewIndex(2);
    say(102);
    app.step(30);
    EXPECT_EQ(size(0), 0) << "of the panel in front, which it no longer is";
    EXPECT_EQ(size(1), 1);
}

TEST_F(UnitBalloonTest, APlayerWhoThinksIsSeenTo) {
    start();
    auto* balloon = dynamic_cast<UILayer*>(AppBox::find(panel(), "dot1")->getParent()->getParent());
    EXPECT_FALSE(balloon->isVisible());
    panel()->showThinkingBalloon();
    EXPECT_TRUE(panel()->isShowThinkingBalloon());
    app.step(30);
    EXPECT_EQ(playing(balloon), "wait");
    panel()->closeThinkingBalloon();
    app.step(30);
    EXPECT_FALSE(panel()->isShowThinkingBalloon());
    EXPECT_EQ(balloon->getChildren().front()->getScale(), 0);
}

}  // namespace

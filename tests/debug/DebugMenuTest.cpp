// The menu over a battle that is being debugged, and its pages.
#include "Classes/View/Widget/Button/ToggleButton.h"
#include "Classes/debug/Menu/MainDebugLayer.h"
#include "Classes/debug/Menu/ModeDebugLayer.h"
#include "Classes/debug/OnScreen.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"
#include "tests/debug/DebugBattle.h"

using namespace Battle;

namespace {

class DebugMenuTest : public DebugBattle {
protected:
    // Gives the first direct child of the scene that has this type, or null if there is none. With
    // a base class it finds any page derived from it.
    template <class Page>
    Page* page() {
        for (Node* child : scene->getChildren()) {
            if (auto* found = dynamic_cast<Page*>(child)) return found;
        }
        return nullptr;
    }
    bool isInput() { return scene->getBattleManager()->getCurrentState().isState(StateId::PlayerInput); }
};

TEST_F(DebugMenuTest, HitPointsChangeByAPartOfAll) {
    models.unit->SetValue("max_hp", 7300LL);
    start();
    PartyNode::ofBattle()->setCurrentHp(2190);
    openMenu();
    ASSERT_TRUE(page<MainDebugLayer>());
    // Half of 7,300 is 3,650, more than the 2,190 left, so the party stops at 1; the 5% then add
    // 365.
    app->tapText("[-50%]");
    EXPECT_EQ(PartyNode::ofBattle()->getCurrentHp(), 1);
    app->tapText("[+5%]");
    EXPECT_EQ(PartyNode::ofBattle()->getCurrentHp(), 366);

    // The target counts from 0, so 1 is enemy(2).
    BattleNode::getInstance()->setTargetEnemyIndex(1);
    enemy(2)->setHp(100);
    // 500 against the 100 left: the target stops at 1, and the other two are not touched.
    page<MainDebugLayer>()->dotDamageToEnemy(0.5f);
    EXPECT_EQ(enemy(2)->getHp(), 1);
    EXPECT_EQ(enemy(1)->getHp(), 1000);
    EXPECT_EQ(enemy(3)->getHp(), 1000);
    // The damage must not leave the undead mode switched on.
    EXPECT_FALSE(flag("EnemyUndeadMode"));
    // 5% of 1,000 are 50, on top of the 1 that was left.
    page<MainDebugLayer>()->dotRecoveryToEnemy(0.05f);
    EXPECT_EQ(enemy(2)->getHp(), 51);
}

TEST_F(DebugMenuTest, EnemiesAreKilledInThePlayersTurnOnly) {
    start();
    openMenu();
    auto* menu = page<MainDebugLayer>();
    ASSERT_TRUE(menu);
    scene->skipPlayerInput();
    ASSERT_TRUE(app->stepUntil([&] { return !isInput(); }, 30));
    // Called without a tap, outside PlayerInput: enemy 1 must keep its 1,000.
    menu->didTapButtonCallBack(nullptr, 7);
    EXPECT_EQ(enemy(1)->getHp(), 1000);

    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    app->tapText("◇ 敵全滅");
    // The kill ends the player's input by itself.
    EXPECT_TRUE(app->stepUntil([&] { return !isInput(); }, 30));
    EXPECT_FALSE(enemy(1)->isAlive() || enemy(2)->isAlive() || enemy(3)->isAlive());
}

TEST_F(DebugMenuTest, ItOpensOnceAndLeadsToItsPagesAndBack) {
    start();
    openMenu();
    openMenu();
    ASSERT_TRUE(page<MainDebugLayer>());
    // page finds the first menu alone, so a second would come to light once this one is closed.
    page<MainDebugLayer>()->didTapButtonCallBack(nullptr, 100000);
    app->step(2);
    EXPECT_FALSE(page<MainDebugLayer>()) << "there was a second one";

    openMenu();
    for (const char* button :
         {"▷ ユニット", "▷ エネミー", "▷ ｽｷﾙｴﾌｪｸﾄ", "▷ ﾌﾞﾛｯｸ配置", "Next...", "2ページ目"}) {
        app->tapText(button);
        app->step(2);
        ASSERT_FALSE(page<MainDebugLayer>()) << button;
        auto* opened = page<DebugLayer>();
        ASSERT_TRUE(opened) << button;
        for (const char* back : {"もどる", "CANCEL"}) {
            // Pages differ in the label that leads back, so a label is tapped only if it shows.
            if (!OnScreen::nodesShowing(back).empty()) app->tapText(back);
        }
        app->step(2);
        ASSERT_TRUE(page<MainDebugLayer>()) << button;
    }
}

TEST_F(DebugMenuTest, OneTimeLimitAtMostAndNoSlowMotion) {
    start();
    openMenu();
    app->tapText("Next...");
    app->step(2);
    auto* modes = page<ModeDebugLayer>();
    ASSERT_TRUE(modes);
    // The same tag marks a child of the page and, inside that, the toggle.
    auto limit = [&](int tag) { return modes->getChildByTag(tag)->getChildByTag<ToggleButton*>(tag); };
    limit(4)->setOn(true);
    EXPECT_EQ(BattleNode::getInstance()->getStageTapTimeLimit(), 5);
    // Turning on this limit turns off the other; with neither on, the limit is -1.
    limit(5)->setOn(true);
    EXPECT_EQ(BattleNode::getInstance()->getStageTapTimeLimit(), 10);
    EXPECT_FALSE(limit(4)->isOn());
    limit(5)->setOn(false);
    EXPECT_EQ(BattleNode::getInstance()->getStageTapTimeLimit(), -1);

    auto* scheduler = engine::Director::getInstance()->getScheduler();
    // The scale is at 1 already and must not sink below it; each ＋ then adds a tenth.
    app->tapText("ー");
    EXPECT_EQ(scheduler->getTimeScale(), 1);
    for (int i = 0; i < 3; ++i) app->tapText("＋");
    EXPECT_FLOAT_EQ(scheduler->getTimeScale(), 1.3f);
    // The scheduler belongs to the shared director, so another speed could reach later tests.
    scheduler->setTimeScale(1);
}

TEST_F(DebugMenuTest, APauseHoldsTheBattleInItsState) {
    start();
    auto* settings = DebugSetting::getInstance();
    settings->saveDebugData("PauseUpdateStateMode", true);
    settings->saveDebugData("PauseUpdateState", true);
    app->step(2);
    // The request to end the turn is made during the pause and is not lost: the state changes soon
    // after the mode is off, though PauseUpdateState is still set.
    scene->skipPlayerInput();
    app->step(60);
    EXPECT_TRUE(isInput());
    settings->saveDebugData("PauseUpdateStateMode", false);
    EXPECT_TRUE(app->stepUntil([&] { return !isInput(); }, 30));
    settings->saveDebugData("PauseUpdateState", false);
}

TEST_F(DebugMenuTest, TheBattleCanBeginAnew) {
    // There is nothing to begin anew from until start has run; the copy then has the same seed and
    // the 4321 that was set before.
    EXPECT_EQ(DebugSetting::getInstance()->createModelFromBackUp(), nullptr);
    models.unit->SetValue("max_hp", 4321LL);
    start();
    const std::unique_ptr<BattleModel> again(DebugSetting::getInstance()->createModelFromBackUp());
    ASSERT_TRUE(again);
    EXPECT_EQ(again->GetValue<std::string>("random_seed"), models.root->GetValue<std::string>("random_seed"));
    EXPECT_NE(again->ConvToJsonStr().find("4321"), std::string::npos);
}

}  // namespace

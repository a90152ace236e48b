#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Keeper/Shop/ShopKeeper.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/Launch/GameApplication.h"
#include "Classes/View/Dialog/LostAnswer.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Shop/ShopView.h"
#include "Classes/View/Title/ConfirmResumeBattleView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"
#include "tests/game/Battle/PlannedBattle.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

using Battle::BattleManager;
using Battle::BattleSceneBase;
namespace StateId = Battle::StateId;
using testing::HasSubstr;

namespace {

constexpr const char* kQuestion = "No answer from the server";

// Mira pays, and the answer doesn't come.
class LostAnswerTest : public testing::Test {
protected:
    LostAnswerTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
        Quorvane::GameHooks::shared().askAgain = askForLostAnswer;
    }
    ~LostAnswerTest() override {
        Quorvane::GameHooks::shared().askAgain = Quorvane::GameHooks().askAgain;
        EXPECT_TRUE(app.waitUntil([] { return !LoadingLayer::isWaiting(); }));
        BattleMediator::deleteStashedData();
    }

    void run(engine::Layer* screen) {
        engine::Director::getInstance()->runWithScene(MainScene::scene(screen));
        app.stepSeconds(2);
    }
    void tap(const char* text) {
        app.tapText(text);
        app.stepSeconds(1);
    }
    void expectQuestion() {
        ASSERT_TRUE(app.waitUntil([] { return OnScreen::dialogText().find(kQuestion) != std::string::npos; }))
            << OnScreen::dialogText();
        app.stepSeconds(1);
    }
    int paid() const { return start - app.server.getWorld().players.at(99).polygons.polygon_handout; }

    // Energy for a polygon, in the shop.
    void pay() {
        run(ShopView::create(ShopKeeper::create()));
        if (!OnScreen::dialogText().empty()) tap("Not now");
        My::items().clear();
        app.tap("btn_energyPlus");
        app.stepSeconds(1);
        app.server.disturb(GameServer::Fault::noAnswer, 9);
        tap("Yes, please");
        expectQuestion();
    }

    void resume() {
        run(ConfirmResumeBattleView::create());
        tap("Yes");
        ASSERT_TRUE(app.waitUntil(
            [] {
                return BattleManager::getInstance() &&
                       BattleManager::getInstance()->getCurrentState().isRunning(StateId::PlayerInput);
            },
            60));
    }
    void fall() {
        Battle::PartyNode::ofBattle()->setCurrentHp(0);
        BattleManager::getInstance()->PostMessage(new Battle::Message(Battle::MessageType::Skip));
        BattleManager::getInstance()->goToNextState();
        ASSERT_TRUE(app.stepUntil([] { return !OnScreen::nodesShowing("Play on").empty(); }, 6000));
        app.stepSeconds(1);
        tap("Play on");
    }

    WorldBox app;
    const int start = app.server.getWorld().players.at(99).polygons.polygon_handout;
};

}  // namespace

TEST_F(LostAnswerTest, NothingLeadsAwayFromTheQuestionUntilItIsAnswered) {
    pay();
    app.shoot("LostAnswer");
    app.pressBack();
    DefaultTransition::transitFromEventPage("gacha");
    app.stepSeconds(2);
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr(kQuestion));
    EXPECT_EQ(OnScreen::topScreen(), "ShopView");
    const int shown = My::player()->getPolygon();

    app.tapText("Yes");
    EXPECT_TRUE(app.waitUntil(
        [] { return OnScreen::dialogText().find("Your energy is back") != std::string::npos; }));
    EXPECT_EQ(My::player()->getPolygon(), shown - 1);
    EXPECT_EQ(paid(), 1);
    EXPECT_EQ(app.server.countOf("shop/heal_energy"), 1);
    app.stepSeconds(2);
    EXPECT_EQ(OnScreen::topScreen(), "ShopView") << "he is still reading";
    app.tapText("OK");
    EXPECT_TRUE(app.reaches("GachaListView")) << "now the link leads on";
}

TEST_F(LostAnswerTest, AtTheTitleTheGameBeginsAnew) {
    pay();
    tap("To the title");
    EXPECT_TRUE(app.reaches("TitleView"));
    EXPECT_FALSE(LoadingLayer::isWaiting());
    app.signIn(99);
    EXPECT_EQ(paid(), 1);
    EXPECT_EQ(My::player()->getPolygon(), start - 1);
}

TEST_F(LostAnswerTest, MaintenanceMayBeTheAnswerToTheSecondQuestion) {
    auto& hooks = Quorvane::GameHooks::shared();
    hooks.createTitleScene = GameApplication::createTitleScene;
    pay();
    app.server.disturb(GameServer::Fault::noAnswer, 9);
    tap("Yes");
    expectQuestion();
    app.server.refuseOnce("common/retry", -2000);
    auto* scheduler = engine::Director::getInstance()->getScheduler();
    scheduler->setTimeScale(2);  // as in a quick battle
    tap("Yes");
    EXPECT_TRUE(app.reaches("TitleView"));
    EXPECT_EQ(scheduler->getTimeScale(), 1);
    hooks.createTitleScene = Quorvane::GameHooks().createTitleScene;
    EXPECT_FALSE(LoadingLayer::isWaiting());
    app.signIn(99);
    EXPECT_EQ(paid(), 1);
    EXPECT_EQ(My::player()->getPolygon(), start - 1);
}

// As when a room's host begins the battle.
TEST_F(LostAnswerTest, WhoIsLedAwayGetsHisAnswerUnasked) {
    pay();
    const int shown = My::player()->getPolygon();
    engine::Director::getInstance()->replaceScene(engine::Scene::create());
    EXPECT_TRUE(app.waitUntil([&] { return My::player()->getPolygon() == shown - 1; }));
    EXPECT_EQ(paid(), 1);
}

TEST_F(LostAnswerTest, AFallenPartyRisesAgainForOnePolygon) {
    const world::Json place{{"quest_id", 1}, {"stage_id", 1}, {"player_id", 99}};
    app.server.ask("quest/solo/scan", place);
    app.server.ask("quest/solo/crack", place);
    BattleMediator::stashBattleData(planBattle(1, 1));
    ASSERT_TRUE(app.waitUntil([] { return BattleMediator::hasStashedData(); }));
    resume();
    fall();
    app.server.disturb(GameServer::Fault::noAnswer, 9);
    engine::Director::getInstance()->getScheduler()->setTimeScale(2);
    tap("Yes");
    expectQuestion();
    app.shoot("LostAnswerInBattle");
    app.pressBack();
    app.stepSeconds(1);
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr(kQuestion));
    tap("To the title");
    EXPECT_TRUE(app.reaches("TitleView"));
    EXPECT_EQ(engine::Director::getInstance()->getScheduler()->getTimeScale(), 1);

    app.signIn(99);
    resume();
    fall();
    EXPECT_TRUE(app.waitUntil([] {
        return BattleManager::getInstance()->getCurrentState().isRunning(StateId::PlayerInput);
    })) << OnScreen::dialogText();
    EXPECT_EQ(paid(), 1);
}

// The next login tells what has become of it.
TEST(LostAnswerEndTest, TheProgramMayEndAtTheQuestion) {
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    Quorvane::GameHooks::shared().askAgain = askForLostAnswer;
    {
        WorldBox app;
        app.signIn(99);
        engine::Director::getInstance()->runWithScene(MainScene::scene(engine::make<engine::Layer>()));
        app.server.disturb(GameServer::Fault::noAnswer, 9);
        ShopKeeper::create()->charge();
        ShopKeeper::create()->expandFriendSlot();
        ASSERT_TRUE(app.waitUntil([] { return !OnScreen::nodesShowing("To the title").empty(); }));
    }
    EXPECT_FALSE(LoadingLayer::isWaiting());
    Quorvane::GameHooks::shared().askAgain = Quorvane::GameHooks().askAgain;
}

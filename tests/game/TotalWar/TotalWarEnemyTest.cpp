// The enemies of the total war, as Mira meets them.
#include "Classes/View/Dialog/LostAnswer.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/TotalWar/Enemy/TotalWarEnemyView.h"
#include "Classes/View/TotalWar/Enemy/TotalWarListView.h"
#include "Classes/View/TotalWar/Enemy/TotalWarTopView.h"
#include "Classes/View/Unit/Folder/UnitView.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Quest/Area/TotalWarAreaModel.h"
#include "Classes/models/Quest/Stage/TotalWarStageModel.h"
#include "Classes/models/TotalWar/TotalWarModel.h"
#include "libs/Quorvane/Application/GameHooks.h"
#include "platform/engine/runtime/Director.h"
#include "tests/game/TotalWar/MirasSuite.h"
#include "tests/support/SentRequests.h"

#include <gtest/gtest.h>

// Here the test itself plays the server: the requests of the screens are recorded in a member that
// each test gets anew, while the app is shared by the suite. A test opens the screen, answers its
// "show" and then every further request in the order in which they come. The helpers rely on that
// order, since they answer whatever was sent last.
class TotalWarEnemyTest : public MirasSuite {
protected:
    // The hook belongs to the whole program. The destructor therefore puts back the default, taken
    // from a fresh GameHooks, so that later suites don't get this dialog.
    TotalWarEnemyTest() { Quorvane::GameHooks::shared().askAgain = askForLostAnswer; }
    ~TotalWarEnemyTest() override { Quorvane::GameHooks::shared().askAgain = Quorvane::GameHooks().askAgain; }
    static bool isShown(const char* node) { return !OnScreen::nodesNamed(node).empty(); }

    // Takes the first area that is open now, so the app's clock must lie within a war.
    static BattleInformationModel* plan() {
        BattleInformationModel* battle = BattleInformationModel::create();
        battle->setArea(TotalWarAreaModel::getAvailableAreas().front());
        battle->setStage(TotalWarStageModel::create(TotalWarModel::createFromId(1, 81, 1)));
        battle->statistics = {{"taps", 12}};  // of the battle from which he has just come
        return battle;
    }
    // Below it lies the menu of the units. The server is the test.
    void open() {
        engine::Director::getInstance()->runWithScene(MainScene::scene(UnitView::create()));
        app->stepSeconds(1);
        DefaultTransition::pushTo(
            TotalWarEnemyView::create(TotalWarEnemyKeeper::create(plan(), nullptr), false), true);
        app->stepSeconds(1);
    }
    // The second number is the player's best damage so far, and a repeated attack deals just that.
    // With 400 and 400 the enemy falls, with 401 and 400 it keeps 1 HP.
    void answerShow(long long hp, long long maxDamage) {
        ASSERT_EQ(server.last().path, "totalwar/show");
        server.last().answer(R"({"value": {"player_total_war_discovery_id": 7, "count": 2, "hp": )" +
                             std::to_string(hp) + R"(, "max_damage": )" + std::to_string(maxDamage) +
                             R"(, "reattack_item_count": 3, "total_war_status": {}}})");
        app->stepSeconds(1);
    }
    // The player asks for it once more.
    void loseTheAnswer() {
        // The request that fails is the last one, at index sent - 1. After "Yes" there must be
        // exactly one more, and it must carry the same token, by which the server can tell a
        // repetition from a second attack.
        const std::size_t sent = server.count();
        server.last().fail(-1);
        app->stepSeconds(1);
        app->tapText("Yes");
        app->stepSeconds(1);
        ASSERT_EQ(server.count(), sent + 1);
        EXPECT_EQ(server.last().getToken(), server.at(sent - 1).getToken());
    }
    void startReattack() {
        app->tap("button_reattack");
        app->tap("btnExecute");
        app->stepSeconds(0.5f);
        ASSERT_EQ(server.last().path, "totalwar/quest/scan");
        server.last().answer(R"({"value": {"stamina_cost": 5}})");
        // The crack is sent while the scan's answer is being handled, so no step of the app is
        // needed in between.
        ASSERT_EQ(server.last().path, "totalwar/quest/crack");
    }
    // The approval is followed at once by the report of the attack, so afterwards server.last() is
    // that report.
    void approveReattack() {
        startReattack();
        EXPECT_TRUE(server.last().parameters["reattack"].asBool());
        server.last().answer(R"({"value": {}})");
    }

    SentRequests server;
};

TEST_F(TotalWarEnemyTest, TheBestAttackIsRepeatedWithoutABattle) {
    const struct {
        long long hp;
        const char* report;
    } cases[] = {{400, "totalwar/quest/complete"}, {401, "totalwar/quest/failure"}};
    // The damage is 400 in both rows, and a single HP decides between victory and failure. The
    // statistics in the plan stem from an earlier battle and must not be sent along.
    for (const auto& row : cases) {
        open();
        answerShow(row.hp, 400);
        approveReattack();
        EXPECT_EQ(server.last().path, row.report) << row.hp;
        EXPECT_EQ(server.last().parameters["damage"].asLong(), 400);
        EXPECT_EQ(server.last().parameters.count("statistics"), 0u) << "nobody has played";
        // An error ends the attack with a dialog, so the next row can open the screen afresh.
        server.last().answer(R"({"code": 9, "value": {}})");
        app->stepSeconds(1);
        app->tapText("OK");
        app->stepSeconds(1);
    }
}

// Energy and item are gone by then, and the blow has fallen.
TEST_F(TotalWarEnemyTest, WhateverAnswerOfARepeatedAttackGetsLostItIsOneAttack) {
    open();
    answerShow(400, 400);
    startReattack();
    // Each of the two requests is lost once, first the crack and then the report. The repetition
    // must not go back to the scan or begin another attack.
    loseTheAnswer();
    EXPECT_EQ(server.last().path, "totalwar/quest/crack");
    server.last().answer(R"({"value": {}})");
    loseTheAnswer();
    EXPECT_EQ(server.last().path, "totalwar/quest/complete");
    server.last().answer(R"({"value": {"chips": 30, "total_war_data": {"hp": 0, "total_war_status": {}}}})");
    ASSERT_TRUE(app->stepUntil([] { return isShown("GetPoint_point"); })) << "what it has brought";
    app->stepSeconds(1);
    app->tapText("Close");
    app->stepSeconds(1);
    // The answer has set the enemy's HP to 0, so the screen offers a new encounter in place of the
    // attack.
    EXPECT_FALSE(isShown("button_attack"));
    EXPECT_TRUE(isShown("btn_encounter"));

    // Back from another screen.
    DefaultTransition::pushTo(UnitView::create(), true);
    app->stepSeconds(1);
    app->pressBack();
    app->stepSeconds(1);
    answerShow(0, 400);
    EXPECT_FALSE(isShown("GetPoint_point")) << "once is enough";
}

TEST_F(TotalWarEnemyTest, RewardsWaitForWhoeverWasLedAway) {
    open();
    answerShow(400, 400);
    approveReattack();
    // Held on to here, because another screen opens before the answer, and last() could then be
    // some other request.
    SentRequests::Request& report = server.last();
    DefaultTransition::pushTo(UnitView::create(), true);
    app->stepSeconds(1);
    report.answer(R"({"value": {"chips": 30, "total_war_data": {"hp": 0, "total_war_status": {}}}})");
    app->stepSeconds(3);
    EXPECT_EQ(OnScreen::blockers(), "");
    EXPECT_FALSE(isShown("GetPoint_point"));
    // Coming back makes the screen ask for "show" again, and the rewards appear after its answer.
    // They count as seen only when the player has closed them: leaving for the menu with the
    // rewards open brings them up once more.
    app->pressBack();
    app->stepSeconds(1);
    answerShow(0, 400);
    EXPECT_TRUE(isShown("GetPoint_point"));

    DefaultTransition::transitFromEventPage("menu");  // before he has read it
    ASSERT_TRUE(app->reaches("MenuView"));
    EXPECT_FALSE(isShown("GetPoint_point"));
    DefaultTransition::popToPrevious(true);
    app->stepSeconds(1);
    answerShow(0, 400);
    EXPECT_TRUE(isShown("GetPoint_point"));
}

// Even if the link begins to lead away right before they are shown.
TEST_F(TotalWarEnemyTest, RewardsFollowNobodyElsewhere) {
    const auto beat = [this] {
        open();
        answerShow(400, 400);
        approveReattack();
        server.last().answer(
            R"({"value": {"chips": 30, "total_war_data": {"hp": 0, "total_war_status": {}}}})");
    };
    beat();
    // The first run counts the steps from the answer to the rewards, and the second leaves five
    // steps before that moment. If they appear after 60 steps, for example, the player is led away
    // after 55. A fixed number would miss this narrow gap as soon as the length of the animation
    // changes.
    int frames = 0;
    ASSERT_TRUE(app->stepUntil([&] { return ++frames, isShown("GetPoint_point"); }));
    beat();
    app->step(frames - 5);
    DefaultTransition::pushTo(UnitView::create(), true);
    app->stepSeconds(2);
    EXPECT_FALSE(isShown("GetPoint_point"));
    DefaultTransition::popToPrevious(true);
    app->stepSeconds(1);
    // The rewards that were held back must not be lost either, and come with the next "show".
    answerShow(0, 400);
    EXPECT_TRUE(isShown("GetPoint_point"));
}

TEST_F(TotalWarEnemyTest, WhoeverNeverHurtItHasNothingToRepeat) {
    open();
    answerShow(150000, 0);
    // The button is there, but with a best damage of 0 it neither opens a dialog nor sends a
    // request. The last request is still the one for the screen itself.
    app->tap(OnScreen::nodesNamed("button_reattack").front());
    app->stepSeconds(1);
    EXPECT_EQ(OnScreen::dialogText(), "");
    EXPECT_EQ(server.last().path, "totalwar/show");
}

TEST_F(TotalWarEnemyTest, AnEnemyThatIsGoneLeadsBack) {
    open();
    // An answer with HP but without the other fields that answerShow() gives means that the enemy
    // is no longer there.
    server.last().answer(R"({"value": {"hp": 5}})");
    app->stepSeconds(1);
    app->tapText("OK");
    EXPECT_TRUE(app->reaches("UnitView"));
    app->stepSeconds(1);
    EXPECT_EQ(OnScreen::blockers(), "");
}

// All screens are made before the scene begins, and the enemy's lies on top.
TEST_F(TotalWarEnemyTest, AfterABattleTheListBelowHasItsEnemies) {
    MainScene* scene = MainScene::scene(UnitView::create());
    DefaultTransition::pushTo(TotalWarListView::create(TotalWarListKeeper::create(plan()), true), false);
    DefaultTransition::pushTo(TotalWarEnemyView::create(TotalWarEnemyKeeper::create(plan(), nullptr), true),
                              false);
    engine::Director::getInstance()->runWithScene(scene);
    app->stepSeconds(1);
    // Only the screen on top has asked for its data. The list beneath sends its request when the
    // player comes back to it.
    EXPECT_EQ(server.count(), 1u);
    answerShow(1, 1);
    app->pressBack();
    app->stepSeconds(1);
    ASSERT_EQ(server.last().path, "totalwar/list");
    // One HP less than the locked enemy demands, so the border itself is tested: a tap on the lock
    // must leave the list on top, while the other enemy can still be opened.
    server.last().answer(R"({"value": {"total_war_status": {"max_hp": 49999}}})");
    app->stepSeconds(1);
    EXPECT_FALSE(OnScreen::nodesShowing("The Outpost").empty());
    app->tap("lblLockMessage");
    app->stepSeconds(1);
    EXPECT_EQ(OnScreen::topScreen(), "TotalWarListView") << "a corps with 50,000 HP opens it";
    app->tapText("The Outpost");
    EXPECT_TRUE(app->reaches("TotalWarEnemyView"));
}

TEST_F(TotalWarEnemyTest, WhoeverIsLedAwayFromABlowCanGoOn) {
    open();
    answerShow(900, 400);
    approveReattack();
    // What is left after the blow: 900 - 400 = 500.
    server.last().answer(R"({"value": {"total_war_data": {"hp": 500, "total_war_status": {}}}})");
    app->stepSeconds(0.5f);
    // The blow is still being shown and blocks the taps. If its screen is replaced now, the block
    // has to go with it, or the next screen couldn't be used.
    EXPECT_NE(OnScreen::blockers(), "");
    DefaultTransition::replaceTo(UnitView::create(), false, true, false);
    app->stepSeconds(5);
    EXPECT_EQ(OnScreen::topScreen(), "UnitView");
    EXPECT_EQ(OnScreen::blockers(), "");
}

// A battle may outlast the war, and leads back there all the same.
TEST_F(TotalWarEnemyTest, TheFirstScreenIsWholeWhenTheWarIsOver) {
    // The clock belongs to the shared app, so the time is kept here and set again at the end.
    // Otherwise the following tests would find no open area.
    const std::string before = Quorvane::DateTime::now(true).toString();
    app->setTime("2099-01-01 12:00:00");
    EXPECT_TRUE(TotalWarAreaModel::getAvailableAreas().empty());
    auto* screen = TotalWarTopView::create(AreaListKeeper::create(BattleInformationModel::create()));
    engine::Director::getInstance()->runWithScene(MainScene::scene(screen));
    app->stepSeconds(1);
    const Node* banner = OnScreen::nodesNamed("banner").front();
    // The size times the scale is the width on the screen, and it has to fill 640 even though no
    // area is left to supply a picture.
    EXPECT_GE(banner->getContentSize().width * banner->getScale(), 640);
    app->setTime(before);
}

namespace {

// Before the built-in server: a giant whom Mira has hurt by 400, and repeats it with her last shell.
class OnceMoreTest : public MirasSuite {
protected:
    // The steps have an order. First the world gets one shell and loses its old giants, then four
    // requests play a whole battle that hurts the giant by 400. The sign-in comes last, so that
    // the app learns of all this from the server.
    OnceMoreTest() {
        Quorvane::GameHooks::shared().askAgain = askForLostAnswer;
        app->server.change([](world::World& world) {
            world.players[99].items["echo_shell"] = 1;
            world.players[99].totalWar.giants.clear();
        });
        world::Json place{{"quest_id", 81}, {"stage_id", 2}, {"player_id", 99}, {"damage", 400}};
        for (const char* step : {"show", "quest/scan", "quest/crack", "quest/failure"})
            app->server.ask(std::string("totalwar/") + step, place);
        app->signIn(99);
    }
    ~OnceMoreTest() override { Quorvane::GameHooks::shared().askAgain = Quorvane::GameHooks().askAgain; }

    // All answers get lost once this request has arrived, "" for none.
    void repeat(const std::string& lostAfter) {
        BattleInformationModel* battle = BattleInformationModel::create();
        battle->setArea(TotalWarAreaModel::getAvailableAreas().front());
        battle->setStage(TotalWarStageModel::create(TotalWarModel::createFromId(1, 81, 2)));
        engine::Director::getInstance()->runWithScene(
            MainScene::scene(TotalWarEnemyView::create(TotalWarEnemyKeeper::create(battle, nullptr), false)));
        ASSERT_TRUE(app->waitUntil([] { return OnScreen::blockers().empty() && !OnScreen::isChanging(); }));
        app->stepSeconds(1);
        // The preparation has already sent a scan and a crack, so the wait below looks for a
        // higher count and not merely for one above 0.
        const int before = app->server.countOf(lostAfter);
        app->tap("button_reattack");
        app->tap("btnExecute");
        // Without a loss the attack simply goes on, and expectOneBlow() does the waiting.
        if (lostAfter.empty()) return;
        ASSERT_TRUE(app->waitUntil([&] { return app->server.countOf(lostAfter) > before; }));
        app->server.disturb(GameServer::Fault::noAnswer, 9);
        ASSERT_TRUE(app->waitUntil([] { return !OnScreen::nodesShowing("To the title").empty(); }));
        app->stepSeconds(1);
    }
    static void expectOneBlow() {
        // The damage includes the 400 of the preparation, which the 1 takes off again. One
        // repeated attack gives 800 / 400 - 1 = 1, and a second would give 2.
        const auto blows = [] {
            return app->server.getWorld().players.at(99).totalWar.giants.at("81-2").total_damage / 400 - 1;
        };
        EXPECT_TRUE(app->waitUntil([&] { return blows() > 0; }));
        // Time for a wrong second blow to arrive, as the wait above ends with the first.
        app->stepSeconds(5);
        EXPECT_EQ(blows(), 1);
        EXPECT_EQ(app->server.getWorld().players.at(99).items.at("echo_shell"), 0);
        // An item that is used up may have no entry at all, so null counts as none.
        const ItemModel* shells = My::itemOf("echo_shell");
        EXPECT_EQ(shells ? shells->getCount() : 0, 0);
    }
};

}  // namespace

TEST_F(OnceMoreTest, CostsOneShellAndStrikesOnce) {
    repeat("totalwar/quest/scan");  // the start's
    app->tapText("Yes");
    expectOneBlow();
}

TEST_F(OnceMoreTest, WhoseReportWasNotAnsweredIsReportedOnce) {
    repeat("totalwar/quest/crack");
    app->tapText("Yes");
    expectOneBlow();
}

// The attack is begun twice, before the title and after it, but in all there may be one blow and
// one shell less. The first try got no further than its scan.
TEST_F(OnceMoreTest, GoesOnAfterTheTitle) {
    repeat("totalwar/quest/scan");
    app->tapText("To the title");
    EXPECT_TRUE(app->reaches("TitleView"));
    // The new sign-in loads the player's data from the server again before the screen is built
    // anew.
    app->signIn(99);
    repeat("");
    expectOneBlow();
}

// From a battle's end back to the screens.
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/Mediator/BattleReport.h"
#include "Classes/Battle/View/AutoPlay/AutoPlayLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Battle/AfterBattle.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Guide/UnlockContentsModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "platform/engine/runtime/Director.h"
#include "tests/game/Battle/PlannedBattle.h"
#include "tests/support/SentRequests.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

namespace {

// Mira, to whom everything is open, has fought.
class AfterBattleTest : public testing::Test {
protected:
    // One signed-in world serves all the tests, as it is built once here. What a test changes in
    // it stays for the next, so tests put back their settings and compare request counts with the
    // count before.
    static void SetUpTestSuite() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app = std::make_unique<WorldBox>();
        app->signIn(99);
        app->scene();
        bool hasQuests = false;
        BackgroundCommunicator::getInstance()->inquireQuests([&] { hasQuests = true; }, nullptr, true);
        // The answer comes in a later step. The ways back are built from the quests, so no test
        // may begin without them.
        ASSERT_TRUE(app->waitUntil([&] { return hasQuests; }));
    }
    static void TearDownTestSuite() { app.reset(); }
    void SetUp() override {
        // An empty scene takes the place of whatever the last test left on screen, and two steps
        // let the change happen.
        engine::Director::getInstance()->replaceScene(engine::Scene::create());
        app->step(2);
        BattleReport::last().forget();  // as a battle's beginning does
    }

    // Plays nothing: it builds the model of a battle and writes its result into it, which is all
    // the way back looks at.
    void fight(int quest, int stage, int result) {
        battle = BattleMediator::createBattleModel(planBattle(quest, stage), nullptr);
        battle->SetValue("result", result);
    }
    // The server has been told, and had nothing to give.
    void enterMain() {
        // Takes the way back without sending a report, by handing the scene a result keeper that
        // has been filled from the battle. The member keeps hold of it after the call, while the
        // screens are in use.
        reporter = BattleResultKeeper::create();
        reporter->setBattleInformationModel(BattleMediator::createBattleInformationModel(*battle));
        BackgroundCommunicator::getInstance()->inquireQuests(nullptr, nullptr, true);
        engine::Director::getInstance()->replaceScene(makeSceneAfterBattle(*battle, {reporter}));
        app->step();
    }
    // The way back with its report: the request goes out from here, so tests of the server's
    // answers begin with this one.
    void leave() { BattleMediator::gotoMain(battle.get(), nullptr, false); }
    // A change of screens still under way counts as not there, as the top screen can't be relied
    // on until it is over.
    static bool isHomeThere() { return MainScene::currentScene() && !OnScreen::isChanging(); }
    // From the top one down to home.
    static std::string screens() {
        std::string names;
        // Each round waits for the screen to settle, notes it and goes back by one. Home itself
        // isn't listed, so a good result ends in a blank, such as "StoryAreaCategoryView ". The
        // dots at the end mean that home was not reached: the wait failed or nine screens weren't
        // enough.
        for (int i = 0; i < 9 && app->waitUntil(isHomeThere); ++i) {
            const std::string screen = OnScreen::topScreen();
            if (screen == "MyPageView") return names;
            names += screen + ' ';
            DefaultTransition::popToPrevious(false);
            app->step();
        }
        return names + "...";
    }

    static inline std::unique_ptr<WorldBox> app;
    std::unique_ptr<Battle::BattleModel> battle;
    RefPtr<BattleResultKeeper> reporter;
};

}  // namespace

// The screens are listed from the top down, as the player meets them on pressing back. The two
// cleared battles have the result summary on top; the lost and abandoned ones start right at the
// lists.
TEST_F(AfterBattleTest, TheWayBackLeadsToTheStage) {
    const struct {
        const char* name;
        int quest, stage, result;
        const char* screens;
    } cases[] = {
        {"a stage whose next one is clear, too", 1, 1, Battle::Cleared,
         "BattleResultSummaryView StoryAreaCategoryView "},
        {"a defeat", 1, 1, Battle::GameOver, "StoryAreaCategoryView "},
        {"given up", 1, 2, Battle::GivenUp, "StoryAreaCategoryView "},
        {"the story", 4, 1, Battle::GameOver, "StageListView::4 StoryAreaCategoryView "},
        {"behind a key", 2, 1, Battle::GameOver,
         "EventStageListView::2 LockAreaListView LockAreaCategoryView SpecialAreaCategoryView "},
        {"weapons", 5, 1, Battle::GameOver,
         "EventStageListView::5 EventAreaListView::Accessor SpecialAreaCategoryView "},
        {"an event", 13, 1, Battle::GameOver, "EventStageListView::13 EventAreaListView "},
        {"an evening that doesn't come again", 3, 1, Battle::Cleared,
         "BattleResultSummaryView EventAreaListView "},
        {"a day's quest", 20, 1, Battle::GameOver, "EventStageListView::20 EventAreaListView::Daily "},
        {"for growth", 18, 1, Battle::GameOver, "EventStageListView::18 EventAreaListView::Enhance "},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.name);
        fight(row.quest, row.stage, row.result);
        enterMain();
        EXPECT_EQ(screens(), row.screens);
    }
}

// Home offers a battle of events before their lists are open.
TEST_F(AfterBattleTest, ListsThatAreStillLockedStayAway) {
    using Features = UnlockContentsModel;
    const RefPtr<Features> events = Features::createFrom(Features::Function::Event);
    // Saved into the shared world, so the lock has to be taken off again below or the later tests
    // would miss their event lists.
    events->setState(Features::State::Locked);
    events->save();
    fight(11, 1, Battle::Cleared);
    enterMain();
    EXPECT_EQ(OnScreen::dialogText(), "");
    // Just the summary lies above home: the event lists that would follow it are left out, and no
    // dialog complains.
    EXPECT_EQ(screens(), "BattleResultSummaryView ");
    events->setState(Features::State::Unlocked);
    events->save();
}

TEST_F(AfterBattleTest, AReportThatGetsLostIsSentAgain) {
    // Takes the requests in place of the world's own server and leaves each one open until the
    // test answers it or lets it fail.
    SentRequests server;
    fight(1, 1, Battle::GameOver);
    leave();
    // A battle that wasn't cleared is reported as a failure.
    EXPECT_EQ(server.last().path, "quest/solo/failure");
    app->stepSeconds(1);
    EXPECT_TRUE(LoadingLayer::isShowing());
    // A lost connection, not a refusal. The OK sends the same report once more, and the loading
    // sign has to cover the wait for the second answer as well.
    server.last().fail(-1);
    app->tapText("OK");
    app->stepSeconds(0.5f);
    ASSERT_EQ(server.count(), 2u);
    EXPECT_EQ(server.last().path, "quest/solo/failure");
    EXPECT_TRUE(LoadingLayer::isShowing());
    server.last().answer(R"({"value": {}})");
    EXPECT_TRUE(app->waitUntil(isHomeThere));
    // With the report delivered there is no battle left to resume.
    EXPECT_FALSE(BattleMediator::hasStashedData());
}

TEST_F(AfterBattleTest, AReportThatIsRefusedTwiceLeadsHome) {
    // Stored before the requests are taken over, and only there after some steps, so the test
    // waits for it.
    BattleMediator::stashBattleData(planBattle(1, 1));
    app->waitUntil([] { return BattleMediator::hasStashedData(); });
    SentRequests server;
    fight(1, 1, Battle::Cleared);
    leave();
    // The first refusal leads to a second try, the second one to home. Each is told in a dialog
    // that has to be confirmed.
    for (int i = 0; i < 2; ++i) {
        server.last().answer(R"({"code": 2001, "value": {}})");
        app->tapText("OK");
        app->stepSeconds(0.5f);
    }
    ASSERT_TRUE(app->waitUntil(isHomeThere));
    EXPECT_EQ(OnScreen::topScreen(), "MyPageView");
    // The server hasn't accepted a result, so the stored battle must stay. It is deleted by hand
    // for the sake of the next tests.
    EXPECT_TRUE(BattleMediator::hasStashedData()) << "the next login asks the server";
    BattleMediator::deleteStashedData();
}

// Maintenance leads to the title while the report is under way: nobody answers it.
TEST_F(AfterBattleTest, TheNextBattleHasItsOwnReport) {
    SentRequests server;
    fight(1, 1, Battle::GameOver);
    // This report is left without an answer on purpose, so it is still open when the next battle
    // begins.
    leave();
    const engine::Node* scene = BattleMediator::gotoBattle(planBattle(1, 2));
    ASSERT_TRUE(scene && app->waitUntil([scene] { return scene->isRunning(); }));
    fight(1, 2, Battle::GameOver);
    // Counted just before leaving, since the first report and whatever the new battle has sent are
    // already among the requests.
    const std::size_t before = server.count();
    leave();
    ASSERT_EQ(server.count(), before + 1);
    // The stage tells the two reports apart: 1 would be the old one, sent again or still in use.
    EXPECT_EQ(server.last().parameters["stage_id"].asInt(), 2);
    server.last().answer(R"({"value": {}})");
    EXPECT_TRUE(app->waitUntil(isHomeThere));
}

// The host has closed the room.
TEST_F(AfterBattleTest, AGuestLeftAloneGivesUp) {
    RefPtr<BattleInformationModel> plan = planBattle(1, 1);
    battle = BattleMediator::createBattleModel(plan, nullptr);  // fills the party
    plan->setPlayMode(BattleInformationModel::PlayMode::Guest);
    BattleMediator::stashBattleData(plan);
    ASSERT_TRUE(app->waitUntil([] { return BattleMediator::hasStashedData(); }));
    // Built a second time, because the play mode has to be in the plan when the model is made,
    // while the party had to be filled by the first model.
    battle = BattleMediator::createBattleModel(plan, nullptr);
    battle->SetValue("result", static_cast<int>(Battle::RoomClosed));
    leave();
    ASSERT_TRUE(app->reaches("MyPageView"));
    // Here the world's own server answers. The abort has to be sent although the room is gone, and
    // the stored battle must not be offered again.
    EXPECT_GT(app->server.countOf("quest/multi/abort"), 0);
    EXPECT_FALSE(BattleMediator::hasStashedData());
}

// Who has fought together meets again in the room; a host who has given up doesn't.
TEST_F(AfterBattleTest, PlayersReturnToTheirRoom) {
    RefPtr<BattleInformationModel> plan = planBattle(1, 1);
    // The model is thrown away; what counts is the party it leaves in the plan.
    BattleMediator::createBattleModel(plan, nullptr);  // fills the party
    plan->setPlayMode(BattleInformationModel::PlayMode::Host);
    const struct {
        int result;
        const char* screens;
    } cases[] = {{Battle::GameOver, "CoopRoomView "}, {Battle::GivenUp, "StoryAreaCategoryView "}};
    for (const auto& row : cases) {
        battle = BattleMediator::createBattleModel(plan, nullptr);
        battle->SetValue("result", row.result);
        reporter = BattleResultKeeper::create();
        reporter->setBattleInformationModel(BattleMediator::createBattleInformationModel(*battle));
        BackgroundCommunicator::getInstance()->inquireQuests(nullptr, nullptr, true);
        // Like enterMain(), but the plan goes along, too. From it the way back learns of the room.
        engine::Director::getInstance()->replaceScene(
            makeSceneAfterBattle(*battle, {reporter, nullptr, plan}));
        app->step();
        EXPECT_EQ(screens(), row.screens);
    }
}

TEST_F(AfterBattleTest, ATotalWarHasItsOwnReport) {
    SentRequests server;
    fight(81, 1, Battle::Cleared);
    battle->SetValue("total_war_id", 1);
    // More than 32 bits can hold, the largest being 4294967295, so the damage has to stay a 64-bit
    // number all the way into the request.
    battle->SetValue("total_war_total_damage", 5000000000LL);
    leave();
    ASSERT_EQ(server.last().path, "totalwar/quest/complete");
    EXPECT_EQ(server.last().parameters["damage"].asLong(), 5000000000LL);
    EXPECT_EQ(server.last().parameters.count("battle_count"), 0u);
    // A value unlike the one in the answer, so that the 700 found later can just have come from
    // there.
    My::player()->setBit(5);
    server.last().answer(R"({"value": {
        "player": {"before": {"rank": 20, "exp": 1, "links": 10},
                   "after": {"rank": 20, "exp": 9, "links": 14, "bits": 700, "current_stamina": 3}},
        "treasure": {"units": [{"character_id": 2, "level": 1, "folder_unit_no": 904}]},
        "chips": 30, "total_war_data": {"total_war_status": {"chips": 120}}}})");
    ASSERT_TRUE(app->waitUntil(isHomeThere));
    // A total war leads back to its enemy, not to home.
    EXPECT_EQ(OnScreen::topScreen(), "TotalWarEnemyView");
    EXPECT_EQ(My::player()->getBit(), 700);
    // The answer names 30 chips won and 120 in all. The player gets the new total as it stands;
    // the 30 must not be added to it.
    EXPECT_EQ(My::player()->getTotalWarDataChips(), 120);
    // The unit among the treasure has to be in the player's possession, found by its number.
    EXPECT_NE(UnitModel::createFromSeq(904), nullptr);

    fight(81, 1, Battle::GameOver);
    leave();
    EXPECT_EQ(server.last().path, "totalwar/quest/failure");
    server.last().answer(R"({"value": {"stamina": {"stamina": 17}}})");
    app->stepSeconds(1);
    // A failure brings back stamina, and the player's energy takes on the value from the answer.
    EXPECT_EQ(My::player()->getEnergy(), 17);
}

TEST_F(AfterBattleTest, WithoutEnemiesThereIsNoBattle) {
    RefPtr<BattleInformationModel> plan = planBattle(1, 1);
    // Adds a floor with nobody on it, which makes the battle impossible to start.
    plan->floorEnemies.emplace_back();
    BattleMediator::stashBattleData(plan);
    LoadingLayer::showLoading();
    // Null says that no battle scene was made. The loading sign is already up by now, so it has to
    // be taken down on this way out as well, or it would cover the dialog.
    EXPECT_EQ(BattleMediator::gotoBattle(plan), nullptr);
    EXPECT_FALSE(LoadingLayer::isShowing());
    app->tapText("OK");
    app->stepSeconds(1);
    // A stored battle that can't start must not come back at the next login, so it is deleted.
    EXPECT_FALSE(BattleMediator::hasStashedData());
}

// Nothing to see between the two; what goes wrong is told once, and leads home.
TEST_F(AfterBattleTest, ALoopGoesOnAfterADefeat) {
    ItemModel* drink = ItemModel::createFromCode("energy_drink50", true);
    // One drink more than needed would do; the stock is there so that the loop can choose the
    // drink when the energy is gone.
    drink->setCount(5);
    My::items().pushBack(drink);
    // The requests a loop sends on its way from one battle to the next. Each round lets another
    // one be refused, once, and expects the same end.
    for (const char* path : {"quest/solo/list_helper_candidates", "item/use_multiple", "shop/heal_energy",
                             "quest/solo/scan", "quest/solo/crack"}) {
        SCOPED_TRACE(path);
        // Two of the requests are sent just when energy is missing, so these rounds start with 0
        // and switch on the matching way to fill it up. The others start with 99 and need neither.
        const bool drinks = path == std::string("item/use_multiple");
        const bool pays = path == std::string("shop/heal_energy");
        AutoPlayModel::saveUsingEnrgyDrink50(drinks);
        AutoPlayModel::saveUsingPolygon(pays);
        My::player()->setEnergy(drinks || pays ? 0 : 99);
        AutoPlayModel::setAutomaticallyLoop(true);
        const int before = app->server.countOf(path);
        app->server.refuseOnce(path, 2901);
        fight(1, 1, Battle::GameOver);
        enterMain();
        ASSERT_TRUE(app->waitUntil([] { return !OnScreen::dialogText().empty(); }));
        // Exactly one more: the refused request must not be tried again by itself.
        EXPECT_EQ(app->server.countOf(path), before + 1);
        app->tapText("OK");
        EXPECT_FALSE(AutoPlayModel::getAutomaticallyLoop());
        EXPECT_TRUE(app->reaches("MyPageView"));
        EXPECT_FALSE(LoadingLayer::isShowing());
        // A second dialog here would mean that two places have told the same failure.
        EXPECT_EQ(OnScreen::dialogText(), "");
    }
}

// Whoever follows a link first finds the next battle on the way back, once.
TEST_F(AfterBattleTest, ALoopWaitsForALinkAfterADefeat) {
    const std::string path = "quest/solo/list_helper_candidates";
    const int before = app->server.countOf(path);
    // Enough energy, so the loop would go straight on and no refill gets between.
    My::player()->setEnergy(99);
    AutoPlayModel::setAutomaticallyLoop(true);
    fight(1, 1, Battle::GameOver);
    enterMain();
    ASSERT_TRUE(app->reaches("NextRunView"));
    DefaultTransition::transitFromEventPage("quest1-1");
    ASSERT_TRUE(app->reaches("CoopRoleSelectionView"));
    app->stepSeconds(1);
    // A full second has passed on the linked screen and the next battle hasn't been prepared
    // behind it.
    EXPECT_EQ(app->server.countOf(path), before);
    // Refused so that the loop ends here. Going through would start a real battle.
    app->server.refuseOnce(path, 2901);
    app->pressBack();
    ASSERT_TRUE(app->waitUntil([] { return !OnScreen::dialogText().empty(); }));
    EXPECT_EQ(app->server.countOf(path), before + 1);
    app->tapText("OK");
    EXPECT_TRUE(app->reaches("MyPageView"));
}

TEST_F(AfterBattleTest, ALoopThatThePlayerHasLeftDoesNotGoOnAfterADefeat) {
    My::player()->setEnergy(99);
    AutoPlayModel::setAutomaticallyLoop(true);
    fight(1, 1, Battle::GameOver);
    enterMain();
    ASSERT_TRUE(app->reaches("NextRunView"));
    // Turning to another quest is more than a look at a link: the loop counts as left, and the way
    // back leads home instead of into its next battle.
    ASSERT_TRUE(app->turnsToAnotherQuest());
    app->pressBack();
    EXPECT_TRUE(app->reaches("MyPageView")) << OnScreen::topScreen();
}

// Though he plays its stage again. Whoever has gone home may do so with one tap.
TEST_F(AfterBattleTest, ALoopThatThePlayerHasLeftDoesNotGoOnWithHisNextBattle) {
    My::player()->setEnergy(99);
    // Starts a loop, loses stage 1-2, goes off to the gifts while the next battle is pending and
    // leaves them by the given tab. It switches the loop on anew, as the first call ends with it
    // off.
    const auto leaveFor = [&](const char* tab) {
        AutoPlayModel::setAutomaticallyLoop(true);
        fight(1, 2, Battle::GameOver);
        enterMain();
        ASSERT_TRUE(app->reaches("NextRunView"));
        DefaultTransition::transitFromEventPage("gift");
        ASSERT_TRUE(app->reaches("GiftView"));
        app->tap(tab);
    };
    leaveFor("btn_Ftr_Home");
    ASSERT_TRUE(app->reaches("MyPageView"));
    EXPECT_FALSE(AutoPlayModel::getAutomaticallyLoop());

    leaveFor("btn_Ftr_Quest");
    ASSERT_TRUE(app->reaches("QuestView"));
    // The same stage the loop was on, chosen by hand. A loop that was merely compared by its stage
    // would take this battle for its own and go on.
    DefaultTransition::transitFromEventPage("quest1-2");
    ASSERT_TRUE(app->reaches("HelperListView"));
    app->tapText("Tobin");
    ASSERT_TRUE(app->reaches("TeamPickerView"));
    EXPECT_FALSE(AutoPlayModel::getAutomaticallyLoop());
}

TEST_F(AfterBattleTest, ALoopOfThreeEndsWithItsTotal) {
    const int before = app->server.countOf("quest/solo/complete");
    My::player()->setEnergy(99);
    AutoPlayModel::setAutomaticallyLoop(true);
    AutoPlayModel::setLoopTotalCount(3);
    // The first battle is number 1 of 3, so two more have to follow it by themselves.
    AutoPlayModel::setLoopCount(1);
    AutoPlayModel::setAreaId(1);
    AutoPlayModel::setStageId(1);
    // Unlike fight(), this starts the battles for real and lets them play themselves, hence the
    // high limit for the steps below.
    Battle::AutoPlayLayer::getInstance()->gotoBattle(planBattle(1, 1));
    EXPECT_TRUE(
        app->stepUntil([] { return OnScreen::topScreen() == "BattleResultAutoPlaySummaryView"; }, 60000))
        << OnScreen::topScreen() << OnScreen::dialogText();
    // One report for each of the three battles, and none for a fourth.
    EXPECT_EQ(app->server.countOf("quest/solo/complete"), before + 3);
    // The loop's settings outlive the test and would send the next battle of any other one into a
    // loop.
    AutoPlayModel::resetAutomaticallyLoop();
}

#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Record/BattleBackup.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/Mediator/BattleTree.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Battle/View/TotalWar/TotalWarBattleScene.h"
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Keeper/Quest/DirectBattle.h"
#include "Classes/Keeper/TotalWar/TotalWarCorpsGetKeeper.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Battle/OpenBattle.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Result/BattleResultWeaponView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Router/Links.h"
#include "Classes/View/Title/ConfirmResumeBattleView.h"
#include "Classes/View/Title/TitleView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/LoginBonus/LoginBonusModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Stage/TotalWarStageModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "Classes/models/TotalWar/TotalWarModel.h"
#include "libs/Quorvane/Network/CCJSONConverter.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "tests/game/Battle/PlannedBattle.h"
#include "tests/support/WorldBox.h"

namespace {

// Mira's last battle was interrupted.
class ConfirmResumeBattleTest : public testing::Test {
protected:
    // Each has a world of its own: battles change it.
    void SetUp() override {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app = std::make_unique<WorldBox>();
        app->signIn(99);
        bool hasQuests = false;  // which tell how often they may be played
        BackgroundCommunicator::getInstance()->inquireQuests([&] { hasQuests = true; }, nullptr, true);
        ASSERT_TRUE(app->waitUntil([&] { return hasQuests; }));
    }
    void TearDown() override { app.reset(); }

    static void interrupt(int quest, int stage, bool isQuestOver = false) {
        BattleMediator::deleteStashedData();
        BattleMediator::stashBattleData(planBattle(quest, stage));
        ASSERT_TRUE(app->waitUntil([] { return BattleMediator::hasStashedData(); }));
        if (isQuestOver) removeQuest(quest);
        engine::Director::getInstance()->runWithScene(MainScene::scene(ConfirmResumeBattleView::create()));
        app->step();
    }
    static constexpr int kPartner = 3;  // in common battles
    using Values = std::vector<std::pair<const char*, int>>;
    // The program ended right after the last blow.
    static void storeVictory(const Values& values = {}, int quest = 1, int stage = 1) {
        BattleMediator::deleteStashedData();
        BattleMediator::stashBattleData(planBattle(quest, stage));
        Battle::BattleModel* battle = BattleMediator::getStashedBattleModel();
        for (const auto& [name, value] : values) battle->SetValue(name, value);
        if (battle->GetValue<int>("mode") != 0) {
            Battle::Model* unit = partsOf(partOf(battle, "PartyModel"), "UnitModel").back();
            unit->SetValue("owner_player_id", kPartner);
            unit->SetValue("owner_peer_id", std::string("partner"));
            unit->SetValue("owner_player_index", 1);
        }
        battle->SetValue("aborted_state", static_cast<int>(Battle::StateId::BattleEnd));
        battle->SetValue("result", static_cast<int>(Battle::Cleared));
        BattleBackup::saveNow(BattleBackup::makeRows(battle->ConvToJsonStr()));
    }
    static void interruptVictory(const Values& values = {}, int quest = 1, int stage = 1) {
        storeVictory(values, quest, stage);
        engine::Director::getInstance()->runWithScene(MainScene::scene(ConfirmResumeBattleView::create()));
        app->step();
    }
    static void expectTitle() {
        EXPECT_TRUE(app->waitUntil([] { return !OnScreen::nodesShowing("Tap to begin").empty(); }));
        app->stepSeconds(1);
    }
    static void interruptAtTitle() {
        openBattle();
        My::loginBonuses().clear();
        BattleMediator::deleteStashedData();
        BattleMediator::stashBattleData(planBattle(1, 1));
        ASSERT_TRUE(app->waitUntil([] { return BattleMediator::hasStashedData(); }));
        engine::Director::getInstance()->runWithScene(MainScene::scene(engine::make<TitleView>()));
        expectTitle();
    }
    static void endBattle(int result) {
        ASSERT_TRUE(app->waitUntil([] {
            auto* battle = Battle::BattleSceneBase::getInstance();
            return battle && battle->isRunning();
        }));
        app->stepSeconds(1);
        Battle::Model* battle = Battle::BattleManager::getInstance()->getRootModel();
        battle->SetValue("result", result);
        BattleMediator::gotoMain(battle, nullptr, false);
    }
    static void openBattle() {
        const world::Json place{{"quest_id", 1}, {"stage_id", 1}, {"player_id", 99}};
        app->server.ask("quest/solo/scan", place);
        app->server.ask("quest/solo/crack", place);
    }
    static void expectResult() {
        EXPECT_TRUE(app->waitUntil([] { return OnScreen::topScreen().find("BattleResult") == 0; }))
            << OnScreen::topScreen() << OnScreen::dialogText();
        EXPECT_FALSE(BattleMediator::hasStashedData());
        app->stepSeconds(1);
        EXPECT_FALSE(LoadingLayer::isShowing());
    }
    // As new master data do.
    static void removeQuest(int quest) {
        for (const char* table : {"quests", "stages", "total_war_expanded_stages"})
            Quorvane::SQLiteManager::getInstance()->exec(std::string("DELETE FROM mst.") + table +
                                                         " WHERE quest_id = " + std::to_string(quest));
    }
    // Against a giant, and 700 damage so far.
    static world::Json totalWar() {
        return {{"quest_id", 81}, {"stage_id", 2}, {"player_id", 99}, {"corps_no", 1}};
    }
    static world::Giant giant() { return app->server.getWorld().players.at(99).totalWar.giants.at("81-2"); }
    static void openTotalWar() {
        TotalWarCorpsListModel* corps = My::TotalWarCorpsList();
        TotalWarCorpsGetKeeper::create()->requestGetCorps();
        ASSERT_TRUE(app->waitUntil([&] { return corps->getCorpsFromIndex(0)->corpsName == "Tidebreakers"; }));
        corps->currentCorpsIndex = 0;
        app->server.change([](world::World& world) { world.players[99].totalWar.giants.clear(); });
        for (const char* step : {"show", "quest/scan", "quest/crack"})
            app->server.ask(std::string("totalwar/") + step, totalWar());
    }
    static void interruptTotalWar(int result) {
        BattleMediator::deleteStashedData();
        BattleInformationModel* plan = planBattle(81, 2);
        TotalWarStageModel* stage = TotalWarStageModel::create(TotalWarModel::createFromId(1, 81, 2));
        plan->setStage(stage);
        BattleMediator::stashBattleData(plan);
        My::TotalWarCorpsList()->currentCorpsIndex = 1;  // since then he has looked at another
        Battle::BattleModel* battle = BattleMediator::getStashedBattleModel();
        ASSERT_TRUE(battle);
        battle->SetValue("total_war_total_damage", 700LL);
        battle->SetValue("result", result);
        if (result == Battle::Cleared)
            battle->SetValue("aborted_state", static_cast<int>(Battle::StateId::BattleEnd));
        BattleBackup::saveNow(BattleBackup::makeRows(battle->ConvToJsonStr()));
        engine::Director::getInstance()->runWithScene(MainScene::scene(ConfirmResumeBattleView::create()));
        app->step();
    }
    static void expectHome() {
        EXPECT_TRUE(app->waitUntil([] { return OnScreen::topScreen() == "MyPageView"; }));
        EXPECT_FALSE(BattleMediator::hasStashedData());
        app->stepSeconds(1);
        EXPECT_EQ(OnScreen::dialogText(), "");
        EXPECT_FALSE(LoadingLayer::isShowing());
    }
    static std::string lastRequest() {
        const auto all = app->server.requests();
        for (auto request = all.rbegin(); request != all.rend(); ++request) {
            if (request->path.find("quest/solo") == 0) return request->path;
        }
        return "";
    }
    static void expectQuestion(const std::string& part) {
        EXPECT_TRUE(app->stepUntil([&] { return OnScreen::dialogText().find(part) != std::string::npos; }))
            << OnScreen::dialogText();
    }

    static inline std::unique_ptr<WorldBox> app;
};

}  // namespace

TEST_F(ConfirmResumeBattleTest, OneThatTheServerHasOpenGoesOn) {
    app->server.change([](world::World& world) {
        auto& battle = world.players[99].battle;
        battle.isOpen = true;
        battle.quest_id = battle.stage_id = 1;
        battle.continue_count = 1;
    });
    interrupt(1, 1);
    app->tapText("Yes");
    ASSERT_TRUE(app->waitUntil([] {
        auto* battle = Battle::BattleSceneBase::getInstance();
        return battle && battle->isRunning();
    }));
    const auto saved = BattleMediator::loadStashedBattleModel();
    EXPECT_EQ(saved->GetValue<int>("result"), 2) << "a continue was paid for";
    EXPECT_EQ(saved->GetValue<int>("return_count"), 1);

    Battle::BattleManager::getInstance()->ChangeState(Battle::StateId::BattleEnd);
    app->step(2);
    EXPECT_TRUE(isOpenBattleWon()) << "known before anybody sees it";
}

// The total war has a question of its own, and brings its corps back.
TEST_F(ConfirmResumeBattleTest, ATotalWarGoesOnWithItsCorps) {
    app->server.answer("totalwar/quest/resume", R"({"continue_count": 0, "corps": {"corps_no": 1,
        "corps_name": "Reeds", "teams": [{"team_no": 1, "union_units": [
            {"union_no": 1, "weight_hp": 3, "union_unit": {"main": 1, "skill": 0}}, {"union_no": 99}]}]}})");
    interrupt(1, 1);
    BattleMediator::getStashedBattleModel()->SetValue("total_war_id", 1);
    app->tapText("Yes");
    ASSERT_TRUE(app->waitUntil([] {
        auto* battle = Battle::BattleSceneBase::getInstance();
        return battle && battle->isRunning();
    }));
    EXPECT_TRUE(dynamic_cast<Battle::TotalWarBattleScene*>(Battle::BattleSceneBase::getInstance()));
    app->stepSeconds(1);  // its scene has faded in
    TotalWarCorpsModel* corps = My::TotalWarCorpsList()->getCorpsFromCorpsNo(1);
    EXPECT_EQ(corps->corpsName, "Reeds");
    TotalWarUnionUnitModel* unit = corps->getUnionUnitModelFromUninNo(1);
    EXPECT_EQ(unit->getUnitSeqNoFromSlotType(TotalWarUnionSlotType::MAIN), 1);
    EXPECT_EQ(unit->getStatusAssignFromStatusType(TotalWarUnionStatusType::HP).weight, 3);
    EXPECT_GT(unit->getTotalHP(), 0);
}

// A battle that began at once was interrupted before its answer came; whether or not the request had arrived.
TEST_F(ConfirmResumeBattleTest, OneWhoseStartWasNeverAnsweredIsPaidOnce) {
    for (auto fault : {GameServer::Fault::noAnswer, GameServer::Fault::notArrived}) {
        engine::Director::getInstance()->runWithScene(
            engine::Scene::create());  // no battle that saves itself
        app->step();
        BattleMediator::deleteStashedData();
        app->server.change([](world::World& world) { world.players[99].battle = {}; });
        app->signIn(99);
        const int before = My::player()->getEnergy();
        app->server.disturb(fault, 9);
        std::optional<int> failure;
        DirectBattle::request(BattleInformationModel::create(), {1, 1}, nullptr,
                              [&](int code) { failure = code; });
        ASSERT_TRUE(app->waitUntil([&] { return failure.has_value(); }));
        app->setTime("2024-03-05 12:00:10");
        app->signIn(99);
        engine::Director::getInstance()->runWithScene(MainScene::scene(ConfirmResumeBattleView::create()));
        app->step();
        app->tapText("Yes");
        ASSERT_TRUE(app->waitUntil([] {
            auto* battle = Battle::BattleSceneBase::getInstance();
            return battle && battle->isRunning();
        })) << OnScreen::dialogText();
        const int paid = app->server.getWorld().players.at(99).stamina;
        EXPECT_LT(paid, before) << static_cast<int>(fault);
        EXPECT_EQ(My::player()->getEnergy(), paid) << static_cast<int>(fault);
        app->setTime("2024-03-05 12:00:00");
        app->stepSeconds(1);
    }
}

// The program ended between the server's booking and its answer.
TEST_F(ConfirmResumeBattleTest, OneThatIsWonAndBookedShowsWhatItHasBrought) {
    openBattle();
    app->server.ask("quest/solo/complete", {{"quest_id", 1}, {"stage_id", 1}, {"player_id", 99}});
    app->signIn(99);
    const std::size_t units = My::folder().size();
    const int bits = My::player()->getBit();
    interruptVictory();
    expectResult();
    EXPECT_EQ(My::folder().size(), units) << "they came with the login";
    EXPECT_EQ(My::player()->getBit(), bits);
}

TEST_F(ConfirmResumeBattleTest, ATotalWarCountsThoughItIsGivenUp) {
    openTotalWar();
    interruptTotalWar(Battle::StillRunning);
    app->tapText("No");
    ASSERT_TRUE(app->waitUntil([] { return app->server.countOf("totalwar/quest/resume") > 0; }));
    app->server.disturb(GameServer::Fault::noAnswer, 9);
    expectQuestion("No answer");
    app->tapText("OK");
    expectHome();
    EXPECT_EQ(giant().hp, 1000000 - 700);
    for (const GameServer::Request& request : app->server.requests()) {
        if (request.path == "totalwar/quest/abort") EXPECT_EQ(request.number("corps_no"), 1);
    }
}

TEST_F(ConfirmResumeBattleTest, ATotalWarThatIsWonAndBookedShowsItsPrizes) {
    openTotalWar();
    world::Json place = totalWar();
    place["damage"] = 1000000;
    app->server.ask("totalwar/quest/complete", place);
    app->signIn(99);
    const auto comets = [] { return My::itemOf("gold_tide_comet")->getCount(); };
    const long long before = comets();
    const int links = My::player()->getLink();
    for (int time = 0; time < 2; ++time) {  // also when the server won't say whether it may go on
        app->server.refuseOnce("totalwar/quest/resume", -9999);
        time == 0 ? interruptTotalWar(Battle::Cleared) : app->tapText("OK");
        if (time == 0) expectQuestion("error");
    }
    EXPECT_TRUE(app->waitUntil([] { return !OnScreen::nodesNamed("GetPoint_point").empty(); }, 20))
        << OnScreen::topScreen() << OnScreen::dialogText();
    EXPECT_EQ(comets(), before);
    EXPECT_EQ(My::player()->getLink(), links);
    app->stepSeconds(1);
}

// The server has heard nothing of it yet. Nobody is asked, whoever he was in the battle.
TEST_F(ConfirmResumeBattleTest, AVictoryIsReported) {
    constexpr int kTogether = 1, kGuest = 1;
    for (const auto& [mode, role] :
         {std::pair(0, 0), std::pair(kTogether, 0), std::pair(kTogether, kGuest)}) {
        SCOPED_TRACE(std::to_string(mode) + std::to_string(role));
        openBattle();
        app->signIn(99);
        const int bits = My::player()->getBit(), energy = My::player()->getEnergy();
        interruptVictory({{"mode", mode}, {"role", role}, {"need_energy", 5}});
        expectResult();
        Node* below = Quorvane::HierarchicalScene::currentScene()->getPreviousLayer();
        EXPECT_TRUE(dynamic_cast<MyPageView*>(below)) << "a victory from before the start leads home";
        for (const GameServer::Request& request : app->server.requests()) {
            if (request.path == "quest/multi/complete")
                EXPECT_EQ(request.parameters["helpers"].list().size(), 1) << "his partner isn't forgotten";
        }
        EXPECT_GT(My::player()->getBit(), bits);
        EXPECT_EQ(My::player()->getEnergy(), energy);
    }
}

TEST_F(ConfirmResumeBattleTest, AVictoryIsReportedThoughItsRaidIsOver) {
    world::Json boss{{"quest_id", 61}, {"stage_id", 2}, {"player_id", 99}, {"raid_discovery_id", 0}};
    app->server.ask("quest/solo/scan", boss);
    const int discovery = app->server.getWorld().lastBoss;
    boss["raid_discovery_id"] = discovery;
    app->server.ask("quest/solo/crack", boss);
    app->setTime("2099-01-01 12:00:00");
    interruptVictory({{"raid_id", 1}, {"raid_discovery_id", discovery}, {"raid_host_id", 99}}, 61, 2);
    expectResult();
}

// Once the player has seen what it has brought, the link leads on.
TEST_F(ConfirmResumeBattleTest, ALinkOnTheTitleGivesNoVictoryUp) {
    openBattle();
    storeVictory();
    engine::Director::getInstance()->runWithScene(MainScene::scene(engine::Layer::create()));
    app->step();
    bool isFollowed = false;
    followAfterLogin([&] { isFollowed = true; });
    app->stepSeconds(1);
    EXPECT_EQ(OnScreen::dialogText(), "");
    EXPECT_TRUE(BattleMediator::hasStashedData());

    DefaultTransition::replaceTo(ConfirmResumeBattleView::create(), false, false, false);
    expectResult();
    EXPECT_FALSE(isFollowed);
    DefaultTransition::popToPrevious(false);
    EXPECT_TRUE(app->waitUntil([&] { return isFollowed; })) << OnScreen::topScreen();
}

// Lost answers and a refusal that passes cost nobody his prize; one that stays leads home.
TEST_F(ConfirmResumeBattleTest, AVictoryIsReportedAgain) {
    openBattle();
    app->signIn(99);
    const int bits = My::player()->getBit();
    app->server.refuseOnce("quest/solo/resume", -9999);
    interruptVictory();
    expectQuestion("error");
    app->server.refuseOnce("quest/solo/complete", -9999);
    app->tapText("OK");
    ASSERT_TRUE(app->waitUntil([] { return app->server.countOf("quest/solo/complete") > 0; }));
    expectQuestion("error");
    EXPECT_TRUE(BattleMediator::hasStashedData());
    app->server.disturb(GameServer::Fault::noAnswer, 9);
    app->tapText("OK");
    expectQuestion("No answer");
    app->tapText("OK");
    expectResult();
    EXPECT_GT(My::player()->getBit(), bits);
    EXPECT_EQ(My::player()->getBit(), app->server.getWorld().players.at(99).bits);

    openBattle();
    for (int time = 0; time < 2; ++time) {
        app->server.refuseOnce("quest/solo/complete", -9999);
        time == 0 ? interruptVictory() : app->tapText("OK");
        ASSERT_TRUE(app->waitUntil([] { return !OnScreen::dialogText().empty(); }));
    }
    expectQuestion("It can't go on");
    app->tapText("OK");
    expectHome();

    openBattle();  // earlier refusals, as at the battle's own end, don't count
    app->server.refuseOnce("quest/solo/complete", -9999);
    interruptVictory();
    expectQuestion("error");
    app->tapText("OK");
    expectResult();
}

// As after its last blow: what it has brought is booked already.
TEST_F(ConfirmResumeBattleTest, OneThatTheServerHasEndedLeadsHome) {
    app->server.change([](world::World& world) { world.players[99].battle.isOpen = false; });
    interrupt(1, 1);
    app->tapText("Yes");
    expectQuestion("It can't go on");
    EXPECT_EQ(lastRequest(), "quest/solo/resume");
    app->tapText("OK");
    expectHome();
}

TEST_F(ConfirmResumeBattleTest, GivingUpIsReportedAndMayCostAPlay) {
    interrupt(1, 1);
    app->tapText("No");
    expectHome();
    EXPECT_EQ(lastRequest(), "quest/solo/abort");

    interrupt(23, 1);
    app->tapText("No");
    expectQuestion("one of today's");
    app->tapText("Yes");
    expectHome();
}

TEST_F(ConfirmResumeBattleTest, ALinkWaitsForTheAnswer) {
    interrupt(1, 1);
    expectQuestion("interrupted");
    DefaultTransition::transitFromEventPage("gift");
    app->stepSeconds(1);
    app->tapText("No");
    EXPECT_TRUE(app->reaches("GiftView"));
}

// The login asks alone, and whatever the player does with his battle, the link follows once.
TEST_F(ConfirmResumeBattleTest, ALinkDuringTheLoginWaitsForTheBattle) {
    const struct {
        const char *name, *answer;
        int result;
        bool isRefused = false;
    } cases[] = {{"given up", "No", 0},
                 {"a login that is refused first", "No", 0, true},
                 {"won", "Yes", Battle::Cleared},
                 {"lost", "Yes", Battle::GameOver}};
    for (const auto& row : cases) {
        SCOPED_TRACE(row.name);
        interruptAtTitle();
        if (row.isRefused) app->server.refuseOnce("auth/login");
        app->tapText("Tap to begin");
        DefaultTransition::transitFromEventPage("gift");
        if (row.isRefused) {
            ASSERT_TRUE(app->waitUntil([] { return !OnScreen::dialogText().empty(); }));
            app->tapText("OK");
            expectTitle();
            app->tapText("Tap to begin");
        }
        ASSERT_TRUE(app->waitUntil([] { return !OnScreen::dialogText().empty(); })) << OnScreen::topScreen();
        EXPECT_EQ(OnScreen::topScreen(), "ConfirmResumeBattleView") << OnScreen::dialogText();
        app->tapText(row.answer);
        if (row.result != 0) endBattle(row.result);
        if (row.result == Battle::Cleared) {
            expectResult();
            DefaultTransition::popToPrevious(false);
        }
        EXPECT_TRUE(app->reaches("GiftView")) << OnScreen::topScreen() << OnScreen::dialogText();
        DefaultTransition::popToPrevious(true);
        EXPECT_TRUE(app->reaches("MyPageView"));
        app->stepSeconds(1);
        EXPECT_EQ(OnScreen::topScreen(), "MyPageView") << "once";
    }
}

TEST_F(ConfirmResumeBattleTest, ALinkDuringTheLoginWaitsForTheChoiceOfWeapons) {
    app->server.change([](world::World& world) {
        world::Weapon weapon;
        weapon.unit_accessor_id = 21;
        weapon.accessor_id = 2;
        world.players[99].weapons.push_back(weapon);
    });
    interruptAtTitle();
    app->tapText("Tap to begin");
    DefaultTransition::transitFromEventPage("gift");
    ASSERT_TRUE(app->reaches("BattleResultWeaponView"));
    app->stepSeconds(1);
    app->tap("btn_close");
    app->stepSeconds(1);
    app->tap("btnLeft2");
    ASSERT_TRUE(app->waitUntil([] { return !BattleResultWeaponView::isNeeded(); }));
    app->stepSeconds(1);
    app->tapText("OK");  // what came for it
    EXPECT_TRUE(app->reaches("GiftView")) << OnScreen::topScreen() << OnScreen::dialogText();
}

TEST_F(ConfirmResumeBattleTest, ALinkWaitsForTheNextBattleOfALoopToo) {
    My::player()->setEnergy(99);
    openBattle();
    interrupt(1, 1);
    expectQuestion("interrupted");
    DefaultTransition::transitFromEventPage("gift");
    app->stepSeconds(1);
    AutoPlayModel::setAutomaticallyLoop(true);
    app->tapText("Yes");
    endBattle(Battle::GameOver);
    ASSERT_TRUE(app->reaches("NextRunView"));
    app->stepSeconds(1);
    AutoPlayModel::resetAutomaticallyLoop();
    endBattle(Battle::GameOver);
    ASSERT_TRUE(app->reaches("StoryAreaCategoryView"));
    app->stepSeconds(1);
    app->pressBack();
    EXPECT_TRUE(app->reaches("GiftView")) << OnScreen::topScreen();
}

// The second one begins the login while the first one still asks.
TEST_F(ConfirmResumeBattleTest, OfTwoLinksOnTheTitleTheLaterOneCounts) {
    interruptAtTitle();
    DefaultTransition::transitFromEventPage("gift");
    expectQuestion("give the battle up");
    DefaultTransition::transitFromOtherApp("lobi", "4711");
    ASSERT_TRUE(app->reaches("ConfirmResumeBattleView"));
    expectQuestion("Go on with it");
    EXPECT_EQ(OnScreen::nodesShowing("Yes").size(), 1u);
    app->stepSeconds(1);
    app->tapText("No");
    EXPECT_TRUE(app->reaches("MissionCategoryView")) << OnScreen::topScreen() << OnScreen::dialogText();
}

// What the battle knows of its quest is enough to go on, and to give it up.
TEST_F(ConfirmResumeBattleTest, OneWhoseQuestIsOverIsUpToTheServer) {
    app->server.change([](world::World& world) {
        auto& battle = world.players[99].battle;
        battle.isOpen = true;
        battle.quest_id = battle.stage_id = 1;
    });
    interrupt(1, 1, true);
    app->tapText("Yes");
    ASSERT_TRUE(app->waitUntil([] {
        auto* battle = Battle::BattleSceneBase::getInstance();
        return battle && battle->isRunning();
    })) << OnScreen::dialogText();
    app->stepSeconds(1);
    Battle::Model* battle = Battle::BattleManager::getInstance()->getRootModel();
    battle->SetValue("result", static_cast<int>(Battle::Cleared));
    BattleMediator::gotoMain(battle, nullptr, false);
    EXPECT_TRUE(app->waitUntil([] { return OnScreen::topScreen().find("BattleResult") == 0; }, 20))
        << OnScreen::topScreen() << OnScreen::dialogText();
    app->stepSeconds(1);

    interrupt(2, 1, true);
    app->tapText("No");
    expectHome();
    EXPECT_EQ(lastRequest(), "quest/solo/abort");
}

// A damaged page held its text, and the file was made anew without it.
TEST_F(ConfirmResumeBattleTest, OneThatCantBeReadAnyMoreIsMentioned) {
    BattleMediator::deleteStashedData();
    EXPECT_FALSE(isBattleOpen());
    BattleMediator::stashBattleData(planBattle(1, 1));
    TemporaryStoreModel::deleteFromDB(BattleBackup::kBattleKey);
    EXPECT_TRUE(isBattleOpen());
    engine::Director::getInstance()->runWithScene(MainScene::scene(ConfirmResumeBattleView::create()));
    expectQuestion("Not enough of it was saved");
    app->tapText("OK");
    expectHome();
    EXPECT_FALSE(isBattleOpen());
}

// It is none of a lesson.
TEST_F(ConfirmResumeBattleTest, ANewcomerIsntToldOfOneThatCantGoOn) {
    BattleMediator::stashBattleData(planBattle(1, 1));
    My::player()->setTutorialProgress(TutorialStep::TeamReady);
    engine::Director::getInstance()->runWithScene(MainScene::scene(ConfirmResumeBattleView::create()));
    EXPECT_TRUE(app->waitUntil([] { return OnScreen::topScreen() == "MyPageView"; }))
        << OnScreen::dialogText();
    EXPECT_FALSE(BattleMediator::hasStashedData());
    app->stepSeconds(1);
}

TEST_F(ConfirmResumeBattleTest, NobodyIsOfferedAnothersBattle) {
    interrupt(1, 1);
    const int me = My::player()->getId();
    My::player()->setId(98);
    EXPECT_FALSE(BattleMediator::hasStashedData());
    My::player()->setId(me);
    EXPECT_TRUE(BattleMediator::hasStashedData());
    BattleMediator::deleteStashedData();
}

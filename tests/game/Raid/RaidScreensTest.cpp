#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/Keeper/Raid/RaidBossKeeper.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Raid/BattleResultRaidAttackView.h"
#include "Classes/View/Raid/BattleResultRaidEncounteredView.h"
#include "Classes/View/Raid/RaidBossListView.h"
#include "Classes/View/Raid/RaidBossView.h"
#include "Classes/View/Raid/RaidRewardDialogLayer.h"
#include "Classes/View/Raid/RaidRewardListView.h"
#include "Classes/View/Raid/RaidTopView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "host/Store.h"
#include "platform/android/AndroidHost.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

namespace {

BattleInformationModel* raidBattle() {
    BattleInformationModel* battle = BattleInformationModel::create();
    battle->setArea(RaidAreaModel::getAvailableAreas().front());
    return battle;
}

class RaidScreensTest : public testing::Test {
protected:
    RaidScreensTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
        openSampleStore(app.dataFolder(), "yes");
    }
    void show(engine::Layer* screen) {
        engine::Director::getInstance()->runWithScene(MainScene::scene(screen));
        app.stepSeconds(1);
    }
    // A boss that somebody else has found, or the player.
    RefPtr<BattleInformationModel> findBoss(bool isMine, int challenges) {
        const RefPtr<BattleInformationModel> battle = raidBattle();
        const auto bosses = RefPtr<RaidBossListKeeper>::adopt(new RaidBossListKeeper(battle));
        bosses->bossList();
        EXPECT_TRUE(app.waitUntil([&] { return !bosses->getActiveBossList().empty(); }));
        boss = bosses->getActiveBossList().front();
        boss->setHostId(isMine ? My::player()->getId() : 5);
        boss->setChallenge(challenges);
        RaidStageModel* stage = RaidStageModel::create(boss->getAreaId(), boss->getStageId());
        stage->setRaidModel(boss);
        battle->setStage(stage);
        return battle;
    }
    void showBoss(bool isMine, int challenges) {
        const RefPtr<BattleInformationModel> battle = findBoss(isMine, challenges);
        RaidBossView* view =
            RaidBossView::create(engine::pooled(RefPtr<RaidBossKeeper>::adopt(new RaidBossKeeper(battle))));
        ASSERT_NE(view, nullptr);
        show(view);
    }

    template <class Screen>
    void showResult(BattleInformationModel* battle, bool isLoop = false) {
        BattleResultKeeper* result = BattleResultKeeper::create();
        result->setBattleInformationModel(battle);
        result->setRaidModel(boss);
        Screen* screen = Screen::create(result);
        screen->setAutoPlay(isLoop);
        show(screen);
        if (!isLoop) app.stepSeconds(2);
    }
    // The next battle waits for whoever is led away before it begins, however long the server takes.
    template <class Screen>
    void leaveLoop(BattleInformationModel* battle) {
        for (const auto& [link, target] :
             {std::pair("gift", "GiftView"), {"quest1-1", "CoopRoleSelectionView"}}) {
            showResult<Screen>(battle, true);
            DefaultTransition::transitFromEventPage(link);
            ASSERT_TRUE(app.reaches(target)) << OnScreen::topScreen();
            app.stepSeconds(2);
            EXPECT_EQ(app.server.countOf("quest/solo/list_helper_candidates"), 0) << link;
        }
    }

    WorldBox app;
    RefPtr<RaidModel> boss;
};

}  // namespace

TEST_F(RaidScreensTest, FromTheTopToABoss) {
    show(RaidTopView::create(AreaListKeeper::create(BattleInformationModel::create())));
    EXPECT_EQ(OnScreen::topScreen(), "RaidTopView");
    app.tap("open");
    ASSERT_TRUE(app.reaches("RaidBossListView"));
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::nodesNamed("enemy_name").empty(); }));
    app.stepSeconds(1);
    app.tap("enemy_name");
    ASSERT_TRUE(app.reaches("RaidBossView"));
    app.stepSeconds(1);
    app.pressBack();
    ASSERT_TRUE(app.reaches("RaidBossListView"));
    // The old rows still go while the other tab counts already.
    app.stepSeconds(1);
    app.tap("tab_activeToClosedButton");
    app.tap(Vec2(320, 700));
    app.stepSeconds(2);
    EXPECT_EQ(OnScreen::topScreen(), "RaidBossListView");
    app.tap("tab_closedToActiveButton");
    app.stepSeconds(2);
    EXPECT_FALSE(OnScreen::nodesNamed("enemy_name").empty());
}

TEST_F(RaidScreensTest, TimesInWords) {
    const auto now = Quorvane::DateTime::now(true);
    const std::pair<int, const char*> cases[] = {{47 * 3600, "1 d"}, {5400, "1 h"}, {20, "0 min"}};
    for (const auto& [seconds, words] : cases)
        EXPECT_EQ(RaidTopView::formBMFontTimeString(now.addSeconds(seconds)), words);
    EXPECT_EQ(RaidTopView::getDayOfWeekString(Quorvane::DateTime::fromString("2017-04-01 15:00:00")),
              "Sat, 2017-04-01");
}

// One's own boss takes energy; another player's takes tickets, but for the first attack.
TEST_F(RaidScreensTest, WhoPaysForAnAttack) {
    PlayerModel* player = My::player();
    const struct {
        bool isMine;
        int challenges, energy, tickets;
        bool leadsOn;
    } cases[] = {{true, 0, 99, 0, true},
                 {true, 0, 0, 3, false},
                 {false, 0, 0, 0, true},
                 {false, 1, 99, 0, false},
                 {false, 1, 0, 1, true}};
    for (const auto& row : cases) {
        SCOPED_TRACE(&row - cases);
        showBoss(row.isMine, row.challenges);
        player->setEnergy(row.energy);
        player->setRaidQuestTickets(row.tickets);
        app.stepSeconds(1);
        MainScene::currentScene()->closeAllModals();
        app.tap("button_attack");
        app.stepSeconds(1);
        EXPECT_EQ(OnScreen::topScreen() != "RaidBossView", row.leadsOn) << OnScreen::dialogText();
        EXPECT_EQ(OnScreen::dialogText().empty(), row.leadsOn);
    }
}

TEST_F(RaidScreensTest, TicketsForAnAttackAreBoughtOnTheWay) {
    showBoss(false, 1);
    app.stepSeconds(1);
    MainScene::currentScene()->closeAllModals();
    My::player()->setRaidQuestTickets(0);
    app.server.change([](world::World& world) {
        world::Player& player = world.players.at(99);
        player.tickets = 0;
        player.tickets_at = player.last_login_at;
    });
    const int polygons = My::player()->getPolygon();
    app.tap("button_attack");
    for (int question = 1; question <= 2; ++question) {
        app.stepSeconds(1);
        app.tapText("Yes");
    }
    ASSERT_TRUE(app.reaches("HelperListView")) << OnScreen::dialogText();
    EXPECT_EQ(My::player()->getRaidQuestTickets(), 5);
    EXPECT_EQ(My::player()->getRaidQuestTicketsMax(), 5) << "also for who hasn't seen the raid's top";
    EXPECT_LT(My::player()->getPolygon(), polygons);

    showBoss(false, 1);
    app.stepSeconds(1);
    MainScene::currentScene()->closeAllModals();
    My::player()->setRaidQuestTickets(0);
    for (const auto set : {&PlayerModel::setPolygonPurchased, &PlayerModel::setPolygonAddition,
                           &PlayerModel::setPolygonHandout, &PlayerModel::setPolygonReward})
        (My::player()->*set)(0);
    app.tap("button_attack");
    app.stepSeconds(1);
    app.tapText("Yes");
    EXPECT_TRUE(app.reaches("PurchaseView")) << OnScreen::dialogText();
    app.stepSeconds(1);  // the store answers; else it would keep the next test waiting
}

TEST_F(RaidScreensTest, AFoundBossLeadsThroughTheRaidsScreens) {
    const RefPtr<BattleInformationModel> battle = findBoss(false, 0);
    battle->setPlayMode(BattleInformationModel::PlayMode::Solo);
    showResult<BattleResultRaidEncounteredView>(battle);
    app.tap("challenge_solo");
    ASSERT_TRUE(app.reaches("HelperListView"));
    for (const char* screen : {"RaidBossView", "RaidBossListView", "RaidTopView"}) {
        app.stepSeconds(1);
        app.pressBack();
        ASSERT_TRUE(app.reaches(screen));
    }
    app.tap("open");
    EXPECT_TRUE(app.reaches("RaidBossListView")) << OnScreen::blockers();

    app.stepSeconds(1);
    app.tap("button_raid_ticket");
    app.stepSeconds(1);
    const std::string question = OnScreen::dialogText();
    EXPECT_NE(question, "");
    DefaultTransition::transitFromEventPage("gift");
    ASSERT_TRUE(app.reaches("GiftView"));
    app.stepSeconds(1);
    EXPECT_EQ(OnScreen::dialogText(), "");
    app.pressBack();
    ASSERT_TRUE(app.reaches("RaidBossListView"));
    app.stepSeconds(1);
    app.tap("button_raid_ticket");
    app.stepSeconds(1);
    EXPECT_EQ(OnScreen::dialogText(), question) << "though a link has closed it unanswered";
}

TEST_F(RaidScreensTest, WhoSeesAFoundBossAfterTheRaidIsLedHome) {
    const RefPtr<BattleInformationModel> battle = findBoss(false, 0);
    battle->setPlayMode(BattleInformationModel::PlayMode::Solo);
    app.setTime("2031-01-01 00:00:00");
    My::player()->setRaidQuestTickets(0);
    for (const char* button : {"back_preparation", "challenge_solo"}) {
        showResult<BattleResultRaidEncounteredView>(battle);
        app.tap(button);
        app.stepSeconds(1);
        EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("raid is over")) << button;
        app.tapText("OK");
        EXPECT_TRUE(app.waitUntil([] { return OnScreen::topScreen() != "BattleResultRaidEncounteredView"; }));
    }
}

TEST_F(RaidScreensTest, NobodyBuysTicketsForARaidThatIsBeingCounted) {
    const RefPtr<BattleInformationModel> battle = findBoss(false, 1);
    battle->setPlayMode(BattleInformationModel::PlayMode::Solo);
    My::player()->setRaidQuestTickets(0);
    showResult<BattleResultRaidAttackView>(battle);
    app.setTime(RaidAreaModel::getAvailableAreas().front()->getRaidResultStart().addHours(1).toString());
    app.tap("button_battle");
    EXPECT_TRUE(app.reaches("HelperListView")) << OnScreen::dialogText();
    showResult<BattleResultRaidEncounteredView>(battle);
    app.tap("challenge_solo");
    EXPECT_TRUE(app.reaches("HelperListView")) << OnScreen::dialogText();
}

TEST_F(RaidScreensTest, AfterAnAttackTheBossCanBeFoughtAgain) {
    showResult<BattleResultRaidAttackView>(findBoss(false, 1));
    My::player()->setRaidQuestTickets(0);
    app.tap("button_battle");
    app.stepSeconds(1);
    EXPECT_NE(OnScreen::dialogText(), "") << "no ticket";
    MainScene::currentScene()->closeAllModals();
    My::player()->setRaidQuestTickets(1);
    boss->setCurrentHp(0);
    app.tap("button_battle");
    app.stepSeconds(1);
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("beaten already"));
}

TEST_F(RaidScreensTest, ALoopWaitsForWhoeverHasFollowedALink) {
    const RefPtr<BattleInformationModel> battle = findBoss(false, 1);
    battle->setPlayMode(BattleInformationModel::PlayMode::Solo);
    engine::AndroidHost::getInstance().settings().answerDelay = 3;
    leaveLoop<BattleResultRaidAttackView>(battle);
    leaveLoop<BattleResultRaidEncounteredView>(battle);
}

TEST_F(RaidScreensTest, EachShareOfTheChipsIsTold) {
    show(RaidTopView::create(AreaListKeeper::create(BattleInformationModel::create())));
    RaidCollectModel* gains = RaidCollectModel::create();
    gains->setChipsSemiMvp(30);
    gains->setChipsDiscovery(5);
    gains->setChipsParticipation(10);
    RaidRewardDialogLayer::showDialog(gains, nullptr, {0, 0, 0, 128});
    app.stepSeconds(1);
    for (const char* text : {"x45", "Second hardest hitter / 30 ", "You have found it / 5 ", "/ 10 "})
        EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr(text));
}

TEST_F(RaidScreensTest, RewardsToComeStandFirst) {
    Vector<RaidRewardListView::Reward*> rewards;
    for (int points : {3000, 1200, 500, 3000, 9000}) {
        auto reward = RefPtr<RaidRewardListView::Reward>::adopt(new RaidRewardListView::Reward);
        reward->points = points;
        rewards.pushBack(reward);
    }
    const auto order = RaidRewardListView::sorted(rewards, 1200);
    EXPECT_THAT(order, testing::ElementsAre(rewards.at(0), rewards.at(3), rewards.at(4), rewards.at(2),
                                            rewards.at(1)));
    const auto showList = [this] {
        show(RaidRewardListView::create(
            engine::pooled(RefPtr<RaidBossListKeeper>::adopt(new RaidBossListKeeper(raidBattle())))));
    };
    showList();
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::nodesNamed("progress_mask").empty(); }));
    app.server.answer("raid/reward_list", R"({"total_point_reward_list": []})");
    showList();
    EXPECT_FALSE(OnScreen::nodesShowing("0 pts").empty()) << "the player's points need no rewards";
}

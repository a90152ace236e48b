#include "Classes/View/Result/BattleResultSummaryView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Mission/MissionModel.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/android/AndroidHost.h"
#include "tests/game/Result/WonBattle.h"
#include "tests/support/SentRequests.h"

#include <gmock/gmock.h>

using Drelm::Framework::UI::UILayer;
using testing::ElementsAre;

namespace {

class BattleResultSummaryViewTest : public WonBattle {
protected:
    void win(const std::string& answer, bool isLoop = false) {
        BattleResultKeeper::deleteAutoPlayTotalResult();  // as the battle's beginning does
        Quorvane::SQLiteManager::getInstance()->exec("DELETE FROM usr.unit_accessors");
        result = BattleResultSummaryView::create(clear(answer));
        result->setAutoPlay(isLoop);
        show(result);
    }
    std::string label(const char* name) { return WonBattle::label(result, name); }
    bool finishes() {
        return app->stepUntil([this] { return result->getSteps().isOver(); }, 1200);
    }

    // The first battle of so many is won.
    static void loop(int battles) {
        AutoPlayModel::setAutomaticallyLoop(true);
        AutoPlayModel::setLoopTotalCount(battles);
        AutoPlayModel::setLoopCount(2);
    }

    // To another screen, and back.
    static void followLink(const std::string& from = "BattleResultSummaryView") {
        DefaultTransition::transitFromEventPage("gift");
        EXPECT_TRUE(app->reaches("GiftView"));
        app->stepSeconds(1);
        EXPECT_EQ(OnScreen::dialogText(), "");
        app->pressBack();
        EXPECT_TRUE(app->waitUntil([&] { return OnScreen::topScreen() == from; }));
    }

    RefPtr<BattleResultSummaryView> result;
};

constexpr const char* kTwoRanks = R"({"player": {"before": {"rank": 1, "exp": 40},
                                                 "after": {"rank": 3, "exp": 30, "bits": 9}},
                                      "acquired_bits": 31})";
constexpr const char* kPoints =
    R"({"defrag_ops_points": [{"defrag_ops_schedule_id": 1, "before_point": 80,
        "before_achievement_gauge": 0, "after_point": 90, "after_achievement_gauge": 0,
        "condition_points": [{"condition": "quest_id", "point": 10}]}]})";

}  // namespace

TEST_F(BattleResultSummaryViewTest, ExperienceStopsAtEachRank) {
    win(kTwoRanks);
    std::vector<std::string> atRankUps;
    bool wasShown = false;
    app->stepUntil([&] {
        const bool isShown = AppBox::find(result, "rankUp") != nullptr;
        if (isShown && !wasShown) atRankUps.push_back(label("expNumLbl"));
        wasShown = isShown;
        return result->getSteps().getStep() > 6;
    });
    EXPECT_THAT(atRankUps, ElementsAre("60", "260"));
    EXPECT_EQ(label("expNumLbl"), "290");
    EXPECT_EQ(label("expLbl"), "270");
    EXPECT_EQ(label("bitNumLbl"), "31");
    app->tapText("OK");
}

// Whatever is on the screen, a finger that taps on and on comes to the end, once.
TEST_F(BattleResultSummaryViewTest, TapsTakeShortCuts) {
    win(kTwoRanks);
    int frames = 0;
    while (result->getSteps().getStep() < 7 && frames < 600) {
        app->tap(Vec2(320, 900));
        frames += 2;
    }
    EXPECT_LT(frames, 250);
    EXPECT_EQ(label("expNumLbl"), "290");
    app->tapText("OK");
    ASSERT_TRUE(finishes());
    app->tap("NextButton");
    app->stepSeconds(1.5f);
    EXPECT_EQ(shown(), "list");
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
}

TEST_F(BattleResultSummaryViewTest, WhoIsNewIsIntroduced) {
    win(R"({"units": [{"character_id": 1, "level": 1, "folder_unit_no": 91},
                      {"character_id": 12, "level": 1, "folder_unit_no": 92},
                      {"character_id": 1, "level": 1, "folder_unit_no": 93}]})");
    ASSERT_TRUE(app->stepUntil([this] { return result->getSteps().isHeld(); }, 900));
    followLink();  // while the egg opens
    ASSERT_TRUE(app->stepUntil([] { return OnScreen::topScreen() == "UnitDetailView"; }, 900));
    EXPECT_EQ(result->getSteps().getStep(), 10);
    app->stepSeconds(3);  // its points are counted
    EXPECT_TRUE(OnScreen::nodesNamed("enhance_button").empty()) << "it leads away from the result";
    app->pressBack();
    ASSERT_TRUE(finishes());
    EXPECT_EQ(shown(), "BattleResultSummaryView");
}

// A known unit's egg is still opening; then somebody new comes.
TEST_F(BattleResultSummaryViewTest, ATapWhileEggsOpenHoldsNothingUp) {
    win(R"({"units": [{"character_id": 1, "level": 1, "folder_unit_no": 96},
                      {"character_id": 1, "level": 1, "folder_unit_no": 97},
                      {"character_id": 21, "level": 1, "folder_unit_no": 98},
                      {"character_id": 1, "level": 1, "folder_unit_no": 99}]})");
    ASSERT_TRUE(app->stepUntil([this] { return result->getSteps().getStep() == 10; }, 900));
    app->step(30);
    app->tap(Vec2(320, 900));
    ASSERT_TRUE(app->stepUntil([] { return OnScreen::topScreen() == "UnitDetailView"; }, 900));
    app->stepSeconds(3);
    app->pressBack();
    EXPECT_TRUE(finishes());
}

TEST_F(BattleResultSummaryViewTest, WhatANewWeaponDoesLeavesRoomForItsName) {
    auto* db = Quorvane::SQLiteManager::getInstance();
    db->exec("CREATE TEMP TABLE kept AS SELECT * FROM mst.abilities_i18n");
    db->exec("UPDATE mst.abilities_i18n SET comment = 'One\nTwo\nThree\nFour\nFive\nSix\nSeven'");
    win(R"({"accessor": {"accessor_id": 4, "unit_accessor_id": 44}})");
    ASSERT_TRUE(app->stepUntil([] { return OnScreen::dialogText().find("Seven") != std::string::npos; }, 900))
        << OnScreen::dialogText();
    app->stepSeconds(1);
    const Node *text = OnScreen::nodesNamed("detail").back(), *name = OnScreen::nodesNamed("title").back();
    EXPECT_LT(OnScreen::middleOf(text).y + text->getContentSize().height / 2,
              OnScreen::middleOf(name).y - name->getContentSize().height / 2);
    app->tapText("OK");
    db->exec("DELETE FROM mst.abilities_i18n");
    db->exec("INSERT INTO mst.abilities_i18n SELECT * FROM kept");
    ASSERT_TRUE(finishes());
}

// Nobody can leave a result halfway, so it has to go on by its dialogs' buttons.
TEST_F(BattleResultSummaryViewTest, ALinkTakesNoNewsAway) {
    win(R"({"player": {"before": {"rank": 1, "exp": 40}, "after": {"rank": 3, "exp": 30, "bits": 9}},
            "accessor": {"accessor_id": 5, "unit_accessor_id": 55},
            "treasure": {}, "unlock_contents": {"unlocked": [{"release_function": "event"}]}})");
    followLink();  // while it counts
    std::vector<std::string> told;
    const auto isOver = [this] { return result->getSteps().isOver(); };
    while (app->stepUntil([&] { return isOver() || OnScreen::dialogText() != ""; }, 1200) && !isOver()) {
        told.push_back(OnScreen::dialogText());
        followLink();
        app->stepSeconds(2);
        ASSERT_EQ(OnScreen::dialogText(), told.back());
        app->tapText("OK");
        app->stepSeconds(0.5f);
    }
    EXPECT_EQ(told.size(), 4u) << testing::PrintToString(told);
    EXPECT_TRUE(isOver());
}

// The first leaves the news open, and the second comes before they are read.
TEST_F(BattleResultSummaryViewTest, TwoLinksTakeNoNewsAwayEither) {
    win(kTwoRanks);
    ASSERT_TRUE(app->stepUntil([] { return OnScreen::dialogText() != ""; }, 1200));
    DefaultTransition::transitFromOtherApp("lobi", "4711");
    ASSERT_TRUE(app->reaches("MissionCategoryView"));
    ASSERT_TRUE(app->waitUntil([] { return !LoadingLayer::isWaiting(); }));
    DefaultTransition::transitFromEventPage("gift");
    ASSERT_TRUE(app->reaches("GiftView"));
    app->stepSeconds(1);
    EXPECT_EQ(OnScreen::dialogText(), "");
    app->pressBack();
    ASSERT_TRUE(app->reaches("MissionCategoryView"));
    app->stepSeconds(1);
    EXPECT_EQ(OnScreen::dialogText(), "");
    app->pressBack();
    ASSERT_TRUE(app->reaches("BattleResultSummaryView"));
    app->tapText("OK");
    EXPECT_TRUE(finishes());
}

// The link has to ask the server first, and the result goes on meanwhile.
TEST_F(BattleResultSummaryViewTest, NewsThatComeWhileALinkIsOnItsWayStayWithTheResult) {
    win(kTwoRanks);
    My::player()->setEnergy(20);
    ASSERT_TRUE(app->stepUntil([this] { return result->getSteps().getStep() == 6; }, 900));
    engine::AndroidHost::getInstance().settings().answerDelay = 5;
    DefaultTransition::transitFromEventPage("quest1-1");
    EXPECT_TRUE(app->stepUntil([] { return OnScreen::dialogText() != ""; }, 1200));
    EXPECT_TRUE(LoadingLayer::isWaiting());
    engine::AndroidHost::getInstance().settings().answerDelay = 0.3;
    ASSERT_TRUE(app->waitUntil([] { return shown() != "BattleResultSummaryView"; }))
        << OnScreen::dialogText();
    app->stepSeconds(1);
    EXPECT_EQ(OnScreen::dialogText(), "") << shown();
    app->pressBack();
    ASSERT_TRUE(app->reaches("BattleResultSummaryView"));
    app->tapText("OK");
    EXPECT_TRUE(finishes());
}

// Then the player chooses, also when he has stopped a loop in this battle.
TEST_F(BattleResultSummaryViewTest, AFoundBossComesThoughALinkCutsItsAnnouncementOff) {
    const int raid = RaidAreaModel::getAvailableAreas().front()->getAreaId();
    for (bool wasLoop : {false, true}) {
        win(R"({"raid_data": {"raid_id": 1, "discovery": {"raid_discovery_id": 40, "stage_id": 1, "level": 5,
                "color": "blue", "player_id": 5, "open_until": "2037-01-01 00:00:00", "quest_id": )" +
                std::to_string(raid) + "}}}",
            wasLoop);
        ASSERT_TRUE(finishes());
        app->tap(Vec2(320, 900));
        app->stepSeconds(1);
        followLink();
        ASSERT_TRUE(app->reaches("BattleResultRaidEncounteredView"));
        app->stepSeconds(8);
        EXPECT_EQ(shown(), "BattleResultRaidEncounteredView") << wasLoop;
    }
}

TEST_F(BattleResultSummaryViewTest, TheSameBattleAgain) {
    win("{}");
    app->pressBack();
    ASSERT_TRUE(finishes());
    EXPECT_EQ(shown(), "BattleResultSummaryView") << "not before it has shown everything";
    My::player()->setEnergy(20);
    SentRequests requests;
    app->tap("RetryNoChange");
    ASSERT_EQ(requests.count(), 1u);
    EXPECT_EQ(requests.last().path, "quest/solo/scan");
    app->pressBack();
    EXPECT_EQ(shown(), "BattleResultSummaryView") << "a battle is on its way";
    requests.last().fail(2901);
    app->tapText("OK");
    app->stepSeconds(1.5f);
    EXPECT_EQ(shown(), "MyPageView");
}

// The mission that the player has taken up was to win 1-1.
TEST_F(BattleResultSummaryViewTest, AGuideMissionLeadsBackToTheMissions) {
    My::challengingGuideMission()->setMissionId(2);  // another stage's
    win("{}");
    ASSERT_TRUE(finishes());
    EXPECT_FALSE(OnScreen::nodesNamed("RetryNoChange").empty());
    My::challengingGuideMission()->setMissionId(1);
    win("{}");
    ASSERT_TRUE(finishes());
    EXPECT_EQ(My::challengingGuideMission()->getMissionId(), -1);
    app->tap(Vec2(320, 900));
    EXPECT_TRUE(app->stepUntil([] { return shown().find("GuideMissionView") != shown().npos; }, 300))
        << shown();
}

// Everything at once, and nobody at the screen: the next battle begins by itself.
TEST_F(BattleResultSummaryViewTest, ALoopNeedsNoFinger) {
    loop(2);
    win(R"({"player": {"before": {"rank": 1, "exp": 40}, "after": {"rank": 3, "exp": 30, "bits": 9}},
            "units": [{"character_id": 13, "level": 1, "folder_unit_no": 95}],
            "accessor": {"accessor_id": 4, "unit_accessor_id": 44},
            "enhanced_units": {"success": [{"folder_unit_no": 1, "level": 1, "bug": 99}]},
            "bugmax_units_count": 1000,
            "treasure": {}, "unlock_contents": {"unlocked": [{"release_function": "event"}]}})",
        true);
    SentRequests requests;
    ASSERT_TRUE(app->stepUntil([&] { return requests.count() > 0; }, 3000))
        << "in step " << result->getSteps().getStep() << ", on top is " << OnScreen::topScreen();
    EXPECT_EQ(requests.last().path, "quest/solo/list_helper_candidates");
    auto* application = Quorvane::MyBase::application();
    EXPECT_FALSE(application->hasPendingEvents("EVENT_ENHANCED_UNIT_BUGMAX"));
    EXPECT_TRUE(application->hasPendingEvents("EVENT_BUGMAX_UNITS_COUNT_UPDATE")) << "the lists tell it";
    application->consumePendingEvents("EVENT_BUGMAX_UNITS_COUNT_UPDATE");
    requests.last().answer(R"({"value": {}})");
    app->step();
    EXPECT_EQ(requests.last().path, "quest/solo/scan");
    EXPECT_EQ(shown(), "BattleResultSummaryView");
    requests.last().fail(-1);
    AutoPlayModel::resetAutomaticallyLoop();
    app->stepSeconds(0.5f);
    app->tapText("OK");
    app->stepSeconds(2);
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
}

// The player has stopped it before the last battle was won. What has filled the gauges is told with the
// total.
TEST_F(BattleResultSummaryViewTest, AStoppedLoopTellsItsPointsOnce) {
    BattleResultKeeper::deleteAutoPlayTotalResult();
    AutoPlayModel::setAutomaticallyLoop(true);
    clear(kPoints);
    AutoPlayModel::resetAutomaticallyLoop();
    result = BattleResultSummaryView::create(clear(kPoints));
    show(result);
    const auto tells = [&] {
        return app->stepUntil([] { return !OnScreen::nodesNamed("current_point").empty(); }, 900);
    };
    EXPECT_FALSE(tells());
    app->tap(Vec2(320, 900));
    EXPECT_TRUE(tells()) << shown();
    DefragEventModel::deleteAutoPlayDefragResult();
    BattleResultKeeper::deleteAutoPlayTotalResult();
}

// Who taps on and on while the next battle is being counted down doesn't put it off.
TEST_F(BattleResultSummaryViewTest, TapsDontHoldUpTheLoop) {
    loop(2);
    win("{}", true);
    ASSERT_TRUE(app->stepUntil([] { return !OnScreen::nodesNamed("AutoGrindButton").empty(); }, 1200));
    SentRequests requests;
    for (int i = 0; i < 10 && requests.count() == 0; ++i) {
        app->tap(Vec2(320, 900));
        app->stepSeconds(0.5f);
    }
    ASSERT_EQ(requests.count(), 1u);
    requests.last().fail(-1);
    AutoPlayModel::resetAutomaticallyLoop();
    app->stepSeconds(0.5f);
    app->tapText("OK");
    app->stepSeconds(2);
}

// Nor does a link, whether the player is being asked or not.
TEST_F(BattleResultSummaryViewTest, ALoopCanStillBeStoppedAfterALink) {
    loop(2);
    win("{}", true);
    ASSERT_TRUE(app->stepUntil([] { return !OnScreen::nodesNamed("AutoGrindButton").empty(); }, 1200));
    followLink();
    app->step(2);
    app->tap("AutoGrindButton");
    app->stepSeconds(1);
    ASSERT_NE(OnScreen::dialogText(), "");
    followLink();
    app->stepSeconds(1);
    ASSERT_NE(OnScreen::dialogText(), "");
    app->tapText("Yes");
    EXPECT_FALSE(AutoPlayModel::getAutomaticallyLoop());
    app->stepSeconds(1);
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
}

// The server is still being asked when the time would end.
TEST_F(BattleResultSummaryViewTest, TheNextBattleOvertakesNoLink) {
    My::player()->setEnergy(20);
    loop(2);
    win("{}", true);
    ASSERT_TRUE(app->stepUntil([] { return !OnScreen::nodesNamed("AutoGrindButton").empty(); }, 1200));
    app->stepSeconds(2.5f);
    const int before = app->server.countOf("quest/solo/list_helper_candidates");
    engine::AndroidHost::getInstance().settings().answerDelay = 2;
    DefaultTransition::transitFromEventPage("quest1-1");
    ASSERT_TRUE(app->reaches("CoopRoleSelectionView"));
    engine::AndroidHost::getInstance().settings().answerDelay = 0.3;
    app->stepSeconds(1);
    EXPECT_EQ(app->server.countOf("quest/solo/list_helper_candidates"), before);
    AutoPlayModel::resetAutomaticallyLoop();
}

TEST_F(BattleResultSummaryViewTest, ALoopThatThePlayerHasLeftIsOver) {
    My::player()->setEnergy(20);
    loop(2);
    win("{}", true);
    ASSERT_TRUE(app->stepUntil([] { return !OnScreen::nodesNamed("AutoGrindButton").empty(); }, 1200));
    ASSERT_TRUE(app->turnsToAnotherQuest());
    const int before = app->server.countOf("quest/solo/list_helper_candidates");
    app->pressBack();
    ASSERT_TRUE(app->reaches("BattleResultSummaryView"));
    app->stepSeconds(4);
    EXPECT_TRUE(OnScreen::nodesNamed("AutoGrindButton").empty());
    EXPECT_EQ(app->server.countOf("quest/solo/list_helper_candidates"), before);
}

TEST_F(BattleResultSummaryViewTest, ALinkKeepsNoPointsOfALoopFromThePlayer) {
    loop(1);
    win(kPoints, true);
    ASSERT_TRUE(app->stepUntil([] { return OnScreen::dialogText() != ""; }, 3000)) << shown();
    followLink("BattleResultAutoPlaySummaryView");
    app->stepSeconds(1);
    EXPECT_NE(OnScreen::dialogText(), "");
    app->tapText("OK");
    EXPECT_TRUE(app->stepUntil([] { return !OnScreen::nodesNamed("current_point").empty(); }, 900))
        << shown();
    followLink("BattleResultAutoPlaySummaryView");
    EXPECT_TRUE(app->stepUntil([] { return !OnScreen::nodesNamed("current_point").empty(); }, 900))
        << shown();
    AutoPlayModel::resetAutomaticallyLoop();
    DefragEventModel::deleteAutoPlayDefragResult();
    BattleResultKeeper::deleteAutoPlayTotalResult();
}

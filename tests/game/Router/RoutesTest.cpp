/*
 * Asks for places by keyword, link or view and checks which screen or dialog the player ends at.
 * The fixture signs a player in, opens a sample store and puts home on a running scene. A test
 * then calls DefaultTransition, and shown lets the change settle before it reads the result. For
 * keywords, reached does both and afterwards closes dialogs and goes back through the layers, so
 * that many can follow one another in the same world.
 */
#include "Classes/Keeper/Quest/QuestKeeper.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Router/StageCriteria.h"
#include "Classes/View/Shop/FirstTimeCampaignDialogLayer.h"
#include "Classes/View/Title/TitleView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Guide/UnlockContentsModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "host/Store.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

// At home, from where banners, missions and links lead everywhere.
class RoutesTest : public testing::Test {
protected:
    // The player is a parameter so that NewcomerRoutesTest can take the same steps as 0. Home is
    // made last, once the sign-in, the store and the first mission are done.
    explicit RoutesTest(int player = 99) {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        QuestKeeper::clearCache();  // of another test's world
        app.signIn(player);
        openSampleStore(app.dataFolder(), "yes");
        FirstTimeCampaignDialogLayer::shouldAdvertise();  // once in each run: not in these tests' way
        app.finishFirstMission();
        goHome();
    }
    void goHome() {
        engine::Director::getInstance()->runWithScene(
            MainScene::scene(MyPageView::create(MyPageKeeper::create())));
        settle();
    }
    // The first short step gives a change that was only just asked for time to begin; otherwise
    // the wait could find nothing going on and end too early.
    void settle() {
        app.stepSeconds(0.1f);
        app.waitUntil([] { return !OnScreen::isChanging() && OnScreen::blockers().empty(); });
        app.stepSeconds(0.5f);
    }
    // The screen that comes, or the dialog that says why not.
    std::string shown() {
        // A dialog wins over the screen below it, so a refusal is reported as its text and not as
        // the screen where the player was stopped.
        settle();
        return OnScreen::dialogText().empty() ? OnScreen::topScreen() : OnScreen::dialogText();
    }
    // The place is read before anything is cleared away. Dialogs go first, by the back key, then
    // the layers one at a time until none is left below. Use transitTo and shown where the dialog
    // itself has to be answered.
    std::string reached(const std::string& keyword) {
        DefaultTransition::transitTo(keyword);
        std::string place = shown();
        while (!OnScreen::dialogText().empty()) {
            app.pressBack();
            settle();
        }
        while (MainScene::currentScene()->getPreviousLayer()) {
            DefaultTransition::popToPrevious(false);
            settle();
        }
        return place;
    }

    WorldBox app;
};

struct NewcomerRoutesTest : RoutesTest {
    NewcomerRoutesTest() : RoutesTest(0) {}
};

}  // namespace

TEST_F(RoutesTest, KeywordsLeadToQuestsAndStages) {
    const auto ids = [] {
        std::vector<int> all;
        for (AreaModel* area : My::quests()) all.push_back(area->getAreaId());
        return all;
    };
    // Visited first so that the list is filled; two empty lists would be equal as well and the
    // last check would prove nothing.
    reached("quest");
    ASSERT_TRUE(app.waitUntil([&] { return !ids().empty(); }));
    const std::vector<int> before = ids();
    // A number picks the quest and a dash its stage: quest1 ends at list 1, quest1-1 at the choice
    // of roles. quest777 ends where plain quest does.
    const std::pair<const char*, const char*> cases[] = {
        {"quest", "QuestView"},
        {"quest1", "StageListView::1"},
        {"quest1-1", "CoopRoleSelectionView"},
        {"quest3", "EventStageListView::3"},
        {"quest777", "QuestView"},
        {"quest_weapon", "EventAreaListView::Accessor"},
        {"quest_lock", "LockAreaCategoryView"},
        {"quest_raid", "RaidTopView"},
        {"quest_traversal", "TraversalDifficultySelectView"},
        {"quest_ranking", "RankingView"},
        {"shop/polygons/1", "PurchaseView"},
        {"shop/pack", "ShopView"},
        {"gacha12", "GachaListView"},
        {"gacha_rare", "GachaView"},
    };
    for (const auto& [keyword, place] : cases) EXPECT_THAT(reached(keyword), HasSubstr(place)) << keyword;
    EXPECT_EQ(ids(), before) << "\"all weapon quests\" is no change of one of them";
}

TEST_F(RoutesTest, WhatIsOverOrStillLockedSaysSo) {
    auto* storage = Quorvane::SQLiteManager::getInstance();
    // All ranking quests are moved into the past. The cache is cleared afterwards, so that quest64
    // is not judged by an area read before the update.
    ASSERT_TRUE(
        storage->exec("UPDATE mst.ranking_expanded_quests SET valid_end_date = '2016-01-02 00:00:00'"));
    AreaModel::clearCache();
    EXPECT_THAT(reached("quest64"), HasSubstr("not open"));

    UnlockContentsModel::clearUnlock();
    // Not through reached, which would close the dialog before its "Go there" can be tapped.
    DefaultTransition::transitTo(TransitViews::TotalWarCorpsForm);
    EXPECT_THAT(shown(), HasSubstr("guide's level 4"));
    app.tapText("Go there");
    EXPECT_EQ(shown(), "GuideMissionView");
}

TEST_F(NewcomerRoutesTest, WithoutEnergyOneIsOfferedOnTheWay) {
    My::player()->setEnergy(0);
    DefaultTransition::transitTo("quest1-1");
    EXPECT_THAT(shown(), HasSubstr("more energy for this stage"));
    // Two questions have to be answered with btnLeft2, and settle lets the second one come up
    // before it is tapped. After that the way goes on to the stage first asked for.
    for (int question = 0; question < 2; ++question) {
        app.tap("btnLeft2");
        settle();
    }
    EXPECT_EQ(shown(), "CoopRoleSelectionView");
}

TEST_F(NewcomerRoutesTest, AStageThatIsAheadLeadsToItsListAndALockedEventToWhatOpensIt) {
    // The stage is given up but not its quest: the list of quest 1 opens, without a dialog.
    // quest3, which opens its list for player 99, names the quest to be cleared first.
    EXPECT_EQ(reached("quest1-3"), "StageListView::1");
    EXPECT_THAT(reached("quest3"), HasSubstr("\"The Autumn Grove\" first"));
}

// In any state of the game: on the title it waits for the login.
TEST_F(RoutesTest, LinksFindTheirWayWhateverTheGameIsDoing) {
    DefaultTransition::transitFromEventPage("gift");
    EXPECT_EQ(shown(), "GiftView");

    engine::Director::getInstance()->replaceScene(
        engine::FadeTransition::create(0.5f, MainScene::scene(engine::make<TitleView>())));
    DefaultTransition::transitFromEventPage("menu");  // while the scene fades
    // The condition also acts: whenever it is asked while the login bonus is on top, it taps to
    // get on. Nothing is tapped on the title.
    app.waitUntil(
        [&] {
            if (OnScreen::topScreen() == "LoginBonusView") app.tap(Vec2(320, 500));
            return OnScreen::topScreen() == "MenuView";
        },
        60);
    EXPECT_EQ(shown(), "MenuView");
    app.pressBack();
    EXPECT_EQ(shown(), "MyPageView");

    // With the lessons unfinished, the same link that opened the gifts above is refused with a
    // dialog.
    My::player()->setTutorialProgress(7);
    DefaultTransition::transitFromEventPage("gift");
    EXPECT_THAT(shown(), HasSubstr("first lessons"));
    app.pressBack();
    settle();
    ASSERT_TRUE(GuidedTap::button(MainScene::currentScene()->getCurrentLayer(),
                                  OnScreen::nodesNamed("btn_Quest").front()));
    DefaultTransition::transitFromEventPage("gift");
    app.stepSeconds(1);
    // The middle of the button, turned from its own space into the screen's: one of 100 by 60 is
    // tapped at its local (50, 30). The tap must not reach the button through the dialog, or the
    // lesson's step would be over.
    const Node* below = OnScreen::nodesNamed("btn_Quest").front();
    app.tap(below->convertToWorldSpace(Vec2(below->getContentSize()) * 0.5f));
    app.stepSeconds(1);
    EXPECT_TRUE(TouchInterceptor::isIntercepted()) << "the lesson's target lies below the dialog";
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("first lessons"));
    app.tapText("OK");
    EXPECT_EQ(OnScreen::dialogText(), "") << "though the lesson allows one tap only, below it";
    // Both the held tap and the progress are undone here, or the links below would be stopped by
    // them too.
    GuidedTap::end();
    settle();
    My::player()->setTutorialProgress(0);

    DefaultTransition::transitFromRaid("host", "boss");
    EXPECT_EQ(shown(), "RaidBossListView");
    app.pressBack();
    DefaultTransition::transitFromOtherApp("lobi", "4711");
    EXPECT_EQ(shown(), "MissionCategoryView");
    // The code is kept under this key for whoever asks later, and it comes back as the text that
    // was passed in.
    EXPECT_EQ(TemporaryStoreModel::create("RECEIVED_CODE_FROM_OTHER_APP")->getValueAsMap()["code"].asString(),
              "4711");
}

// It comes last, so it is what the player sees.
TEST_F(RoutesTest, ALinkWaitsForWhatWasAskedForBefore) {
    DefaultTransition::transitTo("quest_raid");
    // A few steps only, not settle, so that the link comes while the way to the raid is still
    // being taken.
    app.step(6);
    DefaultTransition::transitFromEventPage("gift");
    EXPECT_TRUE(app.waitUntil([] { return OnScreen::topScreen() == "GiftView"; }, 10));
    EXPECT_EQ(shown(), "GiftView");

    // The loading layer stays as long as this pointer is held, like a request without its answer.
    // Two seconds later the link still hasn't moved the player.
    std::shared_ptr<void> answerOfADraw = LoadingLayer::hold(MainScene::currentScene());
    DefaultTransition::transitFromEventPage("menu");
    app.stepSeconds(2);
    EXPECT_EQ(OnScreen::topScreen(), "GiftView");
    answerOfADraw = nullptr;
    // Shown before the app takes another step, so the link finds no gap between the end of the
    // loading and its result. Only the OK lets it go on.
    DialogLayer::showOKDialog("You have it", nullptr);
    app.stepSeconds(2);
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("You have it"));
    app.tapText("OK");
    EXPECT_TRUE(app.reaches("MenuView"));
    DialogLayer::showOKDialog("Old news", nullptr);  // nobody has waited for that
    DefaultTransition::transitFromEventPage("gift");
    EXPECT_TRUE(app.reaches("GiftView"));
}

// A quest's list needs the quest's kind alone, whatever its stages ask for.
TEST_F(RoutesTest, AListOfStagesOpensByItsQuest) {
    const auto criteriaOfList = [](int quest) { return criteriaOf(AreaModel::create(quest)); };
    using Function = UnlockContentsModel::Function;
    EXPECT_EQ(criteriaOfList(1), Function::Normal);
    EXPECT_EQ(criteriaOfList(3), Function::Event);
}

TEST_F(RoutesTest, AnInvitationLeadsTheHostBackToHisRoomAndOthersToTheirTeam) {
    // Everything from 1 to 20 is unlocked, so that no lock's dialog gets in before the invitation
    // is looked at.
    UnlockContentsModel::makeUnlock({1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20});
    // A question mark does not occur in Base64, so this can't be decoded to a friend code.
    DefaultTransition::transitFromUrl("?");
    EXPECT_THAT(shown(), HasSubstr("can't be read"));
    app.pressBack();
    settle();
    DefaultTransition::transitFromUrl(Quorvane::String::toBase64("somebody"));
    EXPECT_EQ(shown(), "TeamPickerViewMultiGuest");
    // From the team picker the way leads back first.
    auto* store = TemporaryStoreModel::create();
    store->setKey("SELECTED_QUEST");
    // The quest is saved before the player's own code is followed, which now opens the room and
    // not the team picker.
    store->setValueFromMap({{"area_id", 1}, {"stage_id", 1}, {"team_seq", 0}});
    store->save();
    // Links to host and guest have the same form; only the friend code inside tells them apart.
    // Once in the room, the own code leaves the player there and another's is refused.
    const std::string own = Quorvane::String::toBase64(My::player()->getFriendCode());
    DefaultTransition::transitFromUrl(own);
    EXPECT_EQ(shown(), "CoopRoomView");
    DefaultTransition::transitFromUrl(own);
    EXPECT_EQ(shown(), "CoopRoomView");
    DefaultTransition::transitFromUrl(Quorvane::String::toBase64("somebody"));
    EXPECT_THAT(shown(), HasSubstr("in a room already"));
}

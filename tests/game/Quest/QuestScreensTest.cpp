/*
 * Plays the way from the quest top to the choice of a team, with dialogs, locks and lessons,
 * against a server inside the WorldBox. The fixture empties the quest list before it shows the
 * first quest view, so a test begins while the list is being fetched. Tests that aren't about this
 * wait until My::quests() is filled. Those that change stored features, progress or lessons then
 * replace the view by a new one, which starts from the changed state. Taps alternate with waits
 * for a view's id, because transitions take time.
 */
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Dialog/FolderOverlimitDialogLayer.h"
#include "Classes/View/Dialog/UnlockCriteriaDialogLayer.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Quest/Top/QuestView.h"
#include "Classes/View/Quest/Top/SpecialAreaCategoryView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/runtime/Director.h"
#include "server/Dates.h"
#include "tests/game/Battle/PlannedBattle.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

#include <algorithm>

namespace {

// Mira, who has everything, before the quest top. The list of quests is on its way.
class QuestScreensTest : public testing::Test {
protected:
    // The list is emptied after signing in and before the view is made, so that this view has to
    // ask the server for it. The list doesn't belong to the fixture and would otherwise still hold
    // the quests of an earlier test.
    QuestScreensTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
        QuestKeeper::clearCache();
        My::quests().clear();
        engine::Director::getInstance()->runWithScene(MainScene::scene(quests()));
        app.step();
    }
    static QuestView* quests() { return QuestView::create(engine::make<QuestKeeper>()); }
    // Null where the current layer isn't a view. shown() turns this into an empty id, so it can be
    // polled during a transition.
    static Quorvane::ViewBase* current() {
        return dynamic_cast<Quorvane::ViewBase*>(MainScene::currentScene()->getCurrentLayer());
    }
    static std::string shown() { return current() ? current()->getViewId() : ""; }
    // Whatever lies above it.
    static void touch(const std::string& button) {
        // Calls the quest view's handler directly, so a loading layer or a dialog above doesn't
        // stop the touch. It may be used only while a QuestView is the current layer, since the
        // result of the cast isn't checked.
        dynamic_cast<QuestView*>(current())->OnTouchEnded(nullptr, AppBox::find(current(), button));
    }

    WorldBox app;
};

}  // namespace

TEST_F(QuestScreensTest, ATapWaitsForTheListAndLeadsToTheQuests) {
    app.tap("btn_story");
    ASSERT_TRUE(app.waitUntil([] { return shown() == "StoryAreaCategoryView"; }));
    ASSERT_FALSE(My::quests().empty());
    app.step(60);
    app.tapText("Greenwood");
    EXPECT_TRUE(app.waitUntil([] { return shown() == "StageListView::1"; }));
}

TEST_F(QuestScreensTest, OfSeveralTapsBeforeTheListTheLastCounts) {
    // Both touches come while the list is still missing. The second takes the place of the first,
    // and neither sends a request of its own.
    touch("btn_event");
    touch("btn_story");
    EXPECT_TRUE(LoadingLayer::isShowing());
    ASSERT_TRUE(app.waitUntil([] { return shown() == "StoryAreaCategoryView"; }));
    // Gives a second request or a second change of screen the time to show up before they are
    // ruled out.
    app.step(60);
    EXPECT_EQ(app.server.countOf("quest/list"), 1);
    EXPECT_FALSE(LoadingLayer::isShowing());
    // The quest view lies directly below the story view, so the event screen of the first touch
    // wasn't opened on the way.
    EXPECT_EQ(dynamic_cast<QuestView*>(MainScene::currentScene()->getPreviousLayer())->getViewId(),
              "QuestView");
}

TEST_F(QuestScreensTest, ARefusedListIsAskedForAgain) {
    ASSERT_TRUE(app.waitUntil([] { return !My::quests().empty(); }));
    // The refusal is set and the cache emptied before the new view is made, so that it is this
    // view's request that is refused.
    app.server.refuseOnce("quest/list");
    QuestKeeper::clearCache();
    DefaultTransition::replaceTo(quests(), true, true, false);
    app.step(2);
    touch("btn_daily");
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }));
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr(Quorvane::Localized::textOf(2001)));
    EXPECT_FALSE(LoadingLayer::isShowing());
    app.pressBack();
    app.stepSeconds(1);
    EXPECT_EQ(shown(), "QuestView");
    // The touch from before the refusal is forgotten: the player was still on the quest top a
    // second after closing the dialog. This one asks again and gets through, as just one request
    // was to be refused.
    touch("btn_daily");
    EXPECT_TRUE(app.waitUntil([] { return shown() == "EventAreaListView::Daily"; }));
}

TEST_F(QuestScreensTest, WhoWaitsForTheNewDayInTheListCanPlay) {
    // The game's day changes at two o'clock, so 01:59:00 is still the old day and 02:00:30 the new
    // one.
    const char* kLastMinute = "2024-03-06 01:59:00";
    app.setTime(kLastMinute);
    app.server.change([&](world::World& world) {
        // Three plays use the stage up, but they count for the day stored with them. Once the day
        // is another, the same three no longer matter, and nothing has to be reset.
        world::Stage& errands = world.players[99].stages["20-1"];
        errands.plays = 3;
        errands.day = world::gameDay(world::timeOf(kLastMinute));
    });
    QuestKeeper::clearCache();
    DefaultTransition::replaceTo(quests(), true, true, false);
    app.tap("btn_daily");
    ASSERT_TRUE(app.reaches("EventAreaListView::Daily"));
    app.tapText("Morning Errands");
    app.stepSeconds(1);
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("enough for today"));
    app.pressBack();
    app.stepSeconds(1);
    app.setTime("2024-03-06 02:00:30");
    // On the new day the first tap has to fetch the list again, and that request is refused. The
    // player stays in the list of quests and the next tap must work, without a way back over the
    // quest top.
    app.server.refuseOnce("quest/list");
    app.tapText("Morning Errands");
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }));
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr(Quorvane::Localized::textOf(2001)));
    app.pressBack();
    app.stepSeconds(1);
    app.tapText("Morning Errands");
    EXPECT_TRUE(app.reaches("EventStageListView::20")) << OnScreen::dialogText();
}

TEST_F(QuestScreensTest, MoreRoomThatIsStillTooLittleOpensNoTile) {
    ASSERT_TRUE(app.waitUntil([] { return !My::quests().empty(); }));
    const int units = static_cast<int>(My::folder().size());
    // Twenty units more than there is room for, so the touch on the story tile brings up the
    // dialog about the full folder.
    My::player()->setFolderSize(units - 20);
    touch("btn_story");
    // Stands in for a purchase: sets the new size and tells the dialog that it succeeded. The
    // dialog has to be open for this. The assertion leaves only the lambda, so the test goes on
    // after it fails.
    const auto buyRoomFor = [&](int count) {
        My::player()->setFolderSize(count);
        ASSERT_TRUE(FolderOverlimitDialogLayer::getInstance());
        FolderOverlimitDialogLayer::getInstance()->expandFolderSucceeded();
        app.stepSeconds(1);
        app.tapText("OK");
        app.stepSeconds(1);
    };
    // With 15 units still too many the tile stays shut, and the dialog must be there again for the
    // next purchase. With room for exactly all units the story opens without another touch, so the
    // first one is remembered through both purchases.
    buyRoomFor(units - 15);
    EXPECT_EQ(shown(), "QuestView");
    buyRoomFor(units);
    EXPECT_TRUE(app.waitUntil([] { return shown() == "StoryAreaCategoryView"; }));
}

TEST_F(QuestScreensTest, ALockedFeatureShowsTheWayToWhatOpensIt) {
    ASSERT_TRUE(app.waitUntil([] { return !My::quests().empty(); }));
    int closed = 0;
    // Opens the dialog for a feature that the given quest unlocks, answers it with the button, or
    // with the back key where there is none, and returns the view that is shown when all has
    // settled.
    auto answer = [&](int quest, const char* button) {
        UnlockContentsModel* feature = UnlockContentsModel::createFrom(UnlockContentsModel::Function::Event);
        feature->setAreaId(quest);
        UnlockCriteriaDialogLayer::showDialog(feature, nullptr, false)->setCloseCallback([&] { ++closed; });
        app.stepSeconds(1);
        button ? app.tapText(button) : app.pressBack();
        // Waits for the end of the movement and until nothing blocks touches, so the next dialog
        // can be opened right away.
        app.waitUntil([] { return !OnScreen::isChanging() && OnScreen::blockers().empty(); });
        EXPECT_EQ(OnScreen::dialogText(), "");
        return shown();
    };
    const std::string go = Quorvane::Localized::textOf("DefaultTransition", "CAPTION_CHALLENGE");
    const std::string stay = Quorvane::Localized::textOf("DefaultTransition", "CAPTION_CANCEL");
    EXPECT_EQ(answer(1, stay.c_str()), "QuestView");
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(answer(1, nullptr), "QuestView");
    EXPECT_EQ(closed, 1) << "the back key tells nobody";
    EXPECT_EQ(answer(1, go.c_str()), "StageListView::1");
    // The expected view is the one the call before has led to, as an unknown quest leads nowhere
    // and the screen stays.
    EXPECT_EQ(answer(9999, go.c_str()), "StageListView::1") << "there is no such quest";
    EXPECT_THAT(answer(55, go.c_str()), testing::HasSubstr("GuideMissionView"))
        << "its mission clears that quest";
    // Four of the five calls used a button and were counted, also the one for the quest that
    // doesn't exist. The back key wasn't.
    EXPECT_EQ(closed, 4);
}

// What is open for a time shares one line of the special tile.
TEST_F(QuestScreensTest, SpecialQuestsTakeTurnsOnTheirTile) {
    ASSERT_TRUE(app.waitUntil([] { return !My::quests().empty(); }));
    // Makes the method callable from the test.
    struct Top : QuestView {
        using QuestView::updateSpecialButtons;
    };
    // Works on a copy, because the list is cleared before the chosen areas are put back. It can
    // only narrow the list: what one call leaves out doesn't return with the next, so the later
    // choice has to be part of the earlier one.
    auto keepOnly = [](std::vector<QuestType> types) {
        const Vector<AreaModel*> all = My::quests();
        My::quests().clear();
        for (AreaModel* area : all) {
            if (std::find(types.begin(), types.end(), area->getType()) != types.end())
                My::quests().pushBack(area);
        }
    };
    Quorvane::SQLiteManager::getInstance()->exec("DELETE FROM mst.traversal_schedules");
    const RefPtr<QuestKeeper> keeper = engine::make<QuestKeeper>();
    auto* top = engine::make<Top>(keeper);
    DefaultTransition::replaceTo(top, true, true, false);
    app.stepSeconds(1);
    // A list that arrived later would bring back the quests that keepOnly() takes out.
    ASSERT_TRUE(app.waitUntil([&] { return keeper->getStatus() != Quorvane::KeeperState::Requesting; }));
    // Those that can be read at each of these seconds
    auto readable = [&](std::vector<float> seconds) {
        std::string names;
        float now = 0;
        for (float second : seconds) {
            app.stepSeconds(second - now);
            now = second;
            for (const char* name : {"ranking", "raid"}) {
                const Node* label = AppBox::find(top, std::string(name) + "_label");
                if (label && label->getParent()->isVisible() && label->getOpacity() == 255)
                    names += std::string(name) + " ";
            }
        }
        return names;
    };
    keepOnly({QuestType::Ranking, QuestType::Raid});
    top->updateSpecialButtons(true);
    // Seven looks give five names. A turn lasts five seconds: ranking at 1.2 and 3.8, raid at 6.2
    // and 8.8, ranking again at 11.2. At 5 and 10 one is fading into the other and neither can be
    // read.
    EXPECT_EQ(readable({1.2f, 3.8f, 5, 6.2f, 8.8f, 10, 11.2f}), "ranking ranking raid raid ranking ");
    keepOnly({QuestType::Ranking});
    top->updateSpecialButtons(true);
    // With a single quest there is nothing to change to, so it can also be read at 5 seconds.
    EXPECT_EQ(readable({0.1f, 5, 7}), "ranking ranking ranking ");
}

// A feature that was just opened bursts its lock, once, and gives touches back whatever the player does.
TEST_F(QuestScreensTest, ALockBurstsOnce) {
    using Feature = UnlockContentsModel::Function;
    using State = UnlockContentsModel::State;
    ASSERT_TRUE(app.waitUntil([] { return !My::quests().empty(); }));
    // The state is saved before the new quest view is made, which decides by it whether the lock
    // is shut, bursts or is gone.
    auto reopen = [&](State state) {
        UnlockContentsModel* feature = UnlockContentsModel::createFrom(Feature::Event);
        feature->setState(state);
        feature->save();
        DefaultTransition::replaceTo(quests(), true, true, false);
        app.stepSeconds(0.5f);
    };
    reopen(State::Locked);
    // Looked for inside the event tile, so a lock on another tile doesn't count.
    EXPECT_TRUE(AppBox::find(AppBox::find(current(), "Event"), "lock")->isVisible());
    EXPECT_TRUE(QuestView::showUnlockCriteria(Feature::Event));
    app.pressBack();
    app.stepSeconds(1);

    // The first round leaves the view about 0.6 seconds after it was opened, the second after 3.5.
    // Touches must be free and the feature unlocked both times, so neither may depend on the burst
    // being played to its end.
    for (float seconds : {0.1f, 3.0f}) {
        reopen(State::Pending);
        EXPECT_TRUE(TouchInterceptor::isIntercepted());
        app.stepSeconds(seconds);
        DefaultTransition::replaceTo(quests(), true, true, false);
        app.stepSeconds(1);
        EXPECT_FALSE(TouchInterceptor::isIntercepted()) << TouchInterceptor::describeOwners();
        EXPECT_EQ(UnlockContentsModel::getState(Feature::Event), State::Unlocked);
    }
}

// ---- Special quests ----

TEST(SpecialCategoriesTest, OpenOnesComeFirstAndLockedOnesLast) {
    using Category = SpecialAreaCategoryView::Category;
    using State = UnlockContentsModel::State;
    AppBox app;
    // The lock decides first: Raid is last although it has status 3 and order 1. Then the higher
    // status wins, which puts TotalWar with 2 before Ranking with 1 in spite of its later order.
    // The order decides between equals, so Lock with 2 precedes Accessor with 5. A pending lock
    // counts as open here, or Accessor would stand behind TotalWar.
    const struct {
        QuestType type;
        State lock;
        int status, order;
    } rows[] = {{QuestType::Raid, State::Locked, 3, 1},
                {QuestType::Accessor, State::Pending, 3, 5},
                {QuestType::Ranking, State::Unlocked, 1, 1},
                {QuestType::Lock, State::Unlocked, 3, 2},
                {QuestType::TotalWar, State::Unlocked, 2, 4}};
    Vector<Category*> list;
    for (const auto& row : rows) {
        list.pushBack(Category::create());
        list.back()->setType(row.type);
        list.back()->setLockState(row.lock);
        list.back()->setStatus(row.status);
        list.back()->setDisplayOrder(row.order);
    }
    SpecialAreaCategoryView::sortCategories(list);
    std::vector<QuestType> shown;
    for (const Category* row : list) shown.push_back(row->getType());
    EXPECT_THAT(shown, testing::ElementsAre(QuestType::Lock, QuestType::Accessor, QuestType::TotalWar,
                                            QuestType::Ranking, QuestType::Raid));
}

TEST_F(QuestScreensTest, ASpecialQuestThatWasJustOpenedBurstsItsLock) {
    using Feature = UnlockContentsModel::Function;
    using State = UnlockContentsModel::State;
    ASSERT_TRUE(app.waitUntil([] { return !My::quests().empty(); }));
    UnlockContentsModel* weapons = UnlockContentsModel::createFrom(Feature::Accessor);
    weapons->setState(State::Pending);
    // Saved before the tap, so the special screen finds the lock pending when it opens.
    weapons->save();
    app.tap("btn_special");
    ASSERT_TRUE(app.waitUntil([] { return shown() == "SpecialAreaCategoryView"; }));
    app.stepSeconds(0.5f);
    // Half a second in, the burst is still running and holds touches back. Three seconds later
    // they have to be free and the new state stored.
    EXPECT_TRUE(TouchInterceptor::isIntercepted());
    app.stepSeconds(3);
    EXPECT_FALSE(TouchInterceptor::isIntercepted()) << TouchInterceptor::describeOwners();
    EXPECT_EQ(UnlockContentsModel::getState(Feature::Accessor), State::Unlocked);
}

// Until the battle begins, whom one takes along is chosen anew.
TEST_F(QuestScreensTest, BackFromTheTeamsEveryWayIsOpen) {
    ASSERT_TRUE(app.waitUntil([] { return !My::quests().empty(); }));
    DefaultTransition::transitTo("quest1-1");
    ASSERT_TRUE(app.reaches("CoopRoleSelectionView"));
    app.tap("btn_solo");
    ASSERT_TRUE(app.reaches("HelperListView"));
    app.tapText("Elsie Fern");
    ASSERT_TRUE(app.reaches("TeamPickerView"));
    // The back key goes through the screens in the reverse order of the way in. The second tap on
    // solo then has to lead on, although a role and a helper were chosen once before.
    for (const char* screen : {"HelperListView", "CoopRoleSelectionView"}) {
        app.pressBack();
        ASSERT_TRUE(app.reaches(screen));
    }
    app.tap("btn_solo");
    EXPECT_TRUE(app.reaches("HelperListView"));
}

// ---- Lessons ----

TEST_F(QuestScreensTest, TheLessonAboutKeysLeadsToTheGarden) {
    ASSERT_TRUE(app.waitUntil([] { return !My::quests().empty(); }));
    // As after the clear that opens them
    TutorialModel::deleteStatus();
    My::player()->setRank(20);
    // Quest 2 is the garden that the lesson ends in, seen below as EventStageListView::2. With its
    // progress set to new, the quest top that is opened next starts the lesson.
    Quorvane::SQLiteManager::getInstance()->exec(
        "UPDATE usr.player_quests SET completed = 'new' WHERE quest_id = 2");
    DefaultTransition::replaceTo(quests(), true, true, false);
    app.stepSeconds(1);
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("gate with a lock"));
    app.tapText("OK");
    app.stepSeconds(1);
    // The lesson holds touches back, but the tile it points to must still take the tap.
    EXPECT_TRUE(TouchInterceptor::isIntercepted());
    app.tap("btn_special");
    ASSERT_TRUE(app.waitUntil([] { return shown() == "SpecialAreaCategoryView"; }));
    app.tapText("Locked quests");
    // From here on only arrows lead the way, and nobody is too quick for them.
    ASSERT_TRUE(app.waitUntil([this] {
        // Taps the same spot at each turn, also during the change of screens. Such early taps must
        // neither stop the lesson nor lead it astray.
        app.tap(Vec2(320, 800));
        return shown() == "LockAreaCategoryView";
    }));
    app.stepSeconds(1);
    app.tap("banner");
    ASSERT_TRUE(app.waitUntil([] { return shown() == "LockAreaListView"; }));
    app.stepSeconds(1);
    app.tapText("Locked Garden");
    ASSERT_TRUE(app.waitUntil([] { return shown() == "EventStageListView::2"; })) << OnScreen::dialogText();
    app.stepSeconds(1);
    app.tap("costLbl");
    // Asks for the topmost screen, whereas shown() gives the main scene's current layer. The
    // question about resuming a battle is looked for in the same way.
    ASSERT_TRUE(app.waitUntil([] { return OnScreen::topScreen() == "CoopRoleSelectionView"; }))
        << OnScreen::dialogText();
    app.stepSeconds(1);
    app.tap("btn_solo");
    ASSERT_TRUE(app.waitUntil([] { return shown() == "HelperListView"; })) << OnScreen::dialogText();
    app.stepSeconds(1);
    // The lesson is still leading here, several screens after it began.
    EXPECT_TRUE(TouchInterceptor::isIntercepted());
    app.tapText("Elsie Fern");
    ASSERT_TRUE(app.waitUntil([] { return shown() == "TeamPickerView"; })) << OnScreen::dialogText();
    // A battle that was paid for isn't lost to a lesson.
    BattleMediator::stashBattleData(planBattle(1, 1));
    app.stepSeconds(1);
    // The start finds a battle already stashed. It has to ask whether to resume that one before a
    // new battle can take its place.
    app.tap("btn_Start");
    app.stepSeconds(1);
    app.tapText("OK");
    EXPECT_TRUE(app.waitUntil([] { return OnScreen::topScreen() == "ConfirmResumeBattleView"; }));
    // The stash and the state of the lesson don't belong to the fixture, so the test clears up
    // both itself.
    BattleMediator::deleteStashedData();
    TutorialModel::complete(TutorialModel::Function::LockQuest);
}

TEST_F(QuestScreensTest, WhoKnowsTheGameSkipsALesson) {
    ASSERT_TRUE(app.waitUntil([] { return !My::quests().empty(); }));
    TutorialModel::deleteStatus();
    // Compared with the test before, the rank is 100 instead of 20 and the accessor lesson counts
    // as done. Here the lesson can be skipped.
    My::player()->setRank(100);
    Quorvane::SQLiteManager::getInstance()->exec(
        "UPDATE usr.player_quests SET completed = 'new' WHERE quest_id = 2");
    TutorialModel::updateStatus({{"accessor", Value(true)}});
    DefaultTransition::replaceTo(quests(), true, true, false);
    app.stepSeconds(1);
    app.tapText("Skip");
    ASSERT_TRUE(app.waitUntil(
        [] { return OnScreen::dialogText().find("behind the special tile") != std::string::npos; }));
    // By the time the closing words are shown, the server must know of the skip, under the
    // lesson's own key.
    EXPECT_TRUE(app.server.getWorld().players[99].force_tutorials["lock_quest"]);
    app.tapText("OK");
    // Leaves time for an arrow or another dialog to follow, which must not happen after a skip.
    app.stepSeconds(2);
    EXPECT_EQ(OnScreen::dialogText(), "");
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
}

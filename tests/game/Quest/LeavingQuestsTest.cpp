#include "Classes/Keeper/Coop/CoopRoleSelectionKeeper.h"
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/Keeper/Quest/HelperListKeeper.h"
#include "Classes/Keeper/Quest/QuestKeeper.h"
#include "Classes/Keeper/Quest/StageListKeeper.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Coop/CoopRoleSelectionView.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Quest/Area/AreaListView.h"
#include "Classes/View/Quest/Area/EventScheduleAreaListView.h"
#include "Classes/View/Quest/Area/LockAreaCategoryView.h"
#include "Classes/View/Quest/Area/StoryAreaCategoryView.h"
#include "Classes/View/Quest/Helper/HelperListView.h"
#include "Classes/View/Quest/Stage/EventStageListView.h"
#include "Classes/View/Quest/Top/QuestView.h"
#include "Classes/View/Quest/Top/SpecialAreaCategoryView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Guide/UnlockContentsModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <iterator>

namespace {

using Lesson = TutorialModel::Function;
using ListType = AreaListKeeper::AreaListType;

BattleInformationModel* battle(int quest) {
    BattleInformationModel* info = BattleInformationModel::create();
    info->setArea(AreaModel::create(quest));
    info->setStage(StageModel::create(quest, 1, nullptr));
    return info;
}

AreaListKeeper* list(ListType type) {
    AreaListKeeper* keeper = AreaListKeeper::create(BattleInformationModel::create());
    keeper->setAreaListType(type);
    return keeper;
}

template <class Keeper>
Keeper* keeperOf(BattleInformationModel* info) {
    return engine::pooled(RefPtr<Keeper>::adopt(new Keeper(info)));
}

struct Way {
    const char* name;
    Node* (*open)();
};
const Way kWays[] = {
    {"quest top", []() -> Node* { return QuestView::create(engine::make<QuestKeeper>()); }},
    {"quests", []() -> Node* { return StoryAreaCategoryView::create(list(ListType::Normal), false); }},
    {"chapters", []() -> Node* { return StoryAreaCategoryView::create(list(ListType::Normal), true); }},
    {"special", []() -> Node* { return SpecialAreaCategoryView::create(list(ListType::Normal)); }},
    {"normal", []() -> Node* { return AreaListView::create(list(ListType::Normal)); }},
    {"events", []() -> Node* { return AreaListView::create(list(ListType::Event)); }},
    {"daily", []() -> Node* { return AreaListView::create(list(ListType::Daily)); }},
    {"weapons", []() -> Node* { return AreaListView::create(list(ListType::Weapon)); }},
    {"schedule",
     []() -> Node* { return EventScheduleAreaListView::create(list(ListType::EventSchedule), -1); }},
    {"locked kinds", []() -> Node* { return LockAreaCategoryView::create(list(ListType::Lock)); }},
    {"stages", []() -> Node* { return StageListView::create(StageListKeeper::create(battle(1))); }},
    {"event stages",
     []() -> Node* { return EventStageListView::create(StageListKeeper::create(battle(2))); }},
    {"alone or together",
     []() -> Node* { return CoopRoleSelectionView::create(keeperOf<CoopRoleSelectionKeeper>(battle(1))); }},
    {"helpers", []() -> Node* { return HelperListView::create(keeperOf<HelperListKeeper>(battle(1))); }},
    {"teams", []() -> Node* { return TeamPickerView::create(TeamPickerKeeper::create(battle(1))); }},
};

class LeavingQuestsTest : public testing::Test {
protected:
    LeavingQuestsTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
        QuestKeeper::clearCache();
        AreaModel::clearCache();
        My::quests().clear();
        engine::Director::getInstance()->runWithScene(
            MainScene::scene(QuestView::create(engine::make<QuestKeeper>())));
        app.waitUntil([] { return !My::quests().empty(); });
        app.stepSeconds(1);
    }
    ~LeavingQuestsTest() override { TutorialModel::run(Lesson::None); }
    static void go(Node* screen) { ASSERT_TRUE(DefaultTransition::replaceTo(screen, true, true, false)); }
    // Whatever it was about, the screen is left for another one.
    void leave(const std::string& what) {
        for (int i = 0; i < 3 && !OnScreen::dialogText().empty(); ++i) {
            app.pressBack();
            app.stepSeconds(0.5f);
        }
        TutorialModel::run(Lesson::None);
        app.stepUntil([] { return !OnScreen::isChanging(); }, 120);
        go(StoryAreaCategoryView::create(list(ListType::Normal), false));
        app.waitUntil([] { return !OnScreen::isChanging() && OnScreen::blockers().empty(); });
        EXPECT_EQ(OnScreen::blockers(), "") << what;
    }
    // Everything bursts open, wherever it is seen.
    static void openAll() {
        for (int function = 1; function <= 27; ++function) {
            auto* feature =
                UnlockContentsModel::createFrom(static_cast<UnlockContentsModel::Function>(function));
            if (!feature) continue;
            feature->setState(UnlockContentsModel::State::Pending);
            feature->save();
        }
    }
    WorldBox app;
};

}  // namespace

// Whatever a screen was about to burst open, load or point at: who leaves it has his touches back.
TEST_F(LeavingQuestsTest, NoWayLeavesTouchesBlocked) {
    for (Lesson lesson : {Lesson::None, Lesson::Accessor, Lesson::LockQuest}) {
        for (const Way& way : kWays) {
            for (float seconds : {0.3f, 1.0f}) {
                openAll();
                TutorialModel::run(lesson);
                // The list of quests is on its way, and a screen may have to wait for it.
                if (seconds < 1) BackgroundCommunicator::getInstance()->inquireQuests(nullptr, nullptr, true);
                go(way.open());
                app.stepSeconds(seconds);
                leave(way.name + (" left after " + std::to_string(seconds)) + " s, lesson " +
                      std::to_string(static_cast<int>(lesson)));
            }
        }
    }
}

TEST_F(LeavingQuestsTest, NothingToChooseFromBlocksNobody) {
    My::quests().clear();
    My::previewQuests().clear();
    Quorvane::SQLiteManager::getInstance()->exec("DELETE FROM usr.player_quests");
    for (Lesson lesson : {Lesson::None, Lesson::Accessor, Lesson::LockQuest}) {
        for (const Way& way : kWays) {
            TutorialModel::run(lesson);
            go(way.open());
            app.stepSeconds(1.5f);
            leave(std::string(way.name) + " without rows, lesson " +
                  std::to_string(static_cast<int>(lesson)));
        }
    }
}

// Rows that burst open while the list flies past them still do so, once, and the list can be used again.
TEST_F(LeavingQuestsTest, AFlungListOpensWhatItPasses) {
    using Feature = UnlockContentsModel::Function;
    const struct {
        const char* screen;
        std::vector<Feature> opened;
    } cases[] = {{"special",
                  {Feature::Lock, Feature::Raid, Feature::Ranking, Feature::Traversal, Feature::TotalWar,
                   Feature::Accessor}},
                 {"chapters", {}},
                 {"event stages", {Feature::Basic}}};
    const char* chapters = "UNLOCK_STORY_CHAPTER";
    auto* application = Quorvane::MyBase::application();
    application->addPendingEvents(chapters, Value(ValueVector{Value(1), Value(2)}));
    for (const auto& flung : cases) {
        openAll();
        const Way* way = std::find_if(std::begin(kWays), std::end(kWays), [&](const Way& known) {
            return known.name == std::string(flung.screen);
        });
        go(way->open());
        for (int fling = 0; fling < 12; ++fling) {
            const bool isUp = fling % 4 < 2;
            app.drag({320, isUp ? 300.0f : 800.0f}, {320, isUp ? 800.0f : 300.0f}, 3);
            app.stepSeconds(0.3f);
        }
        app.waitUntil([] { return OnScreen::blockers().empty(); });
        EXPECT_EQ(OnScreen::blockers(), "") << flung.screen;
        for (Feature feature : flung.opened) {
            EXPECT_EQ(UnlockContentsModel::getState(feature), UnlockContentsModel::State::Unlocked)
                << flung.screen << static_cast<int>(feature);
        }
        leave(std::string(flung.screen) + " flung");
    }
    EXPECT_FALSE(application->hasPendingEvents(chapters));
}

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
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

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
        engine::Director::getInstance()->runWithScene(
            MainScene::scene(QuestView::create(engine::make<QuestKeeper>())));
        app.waitUntil([] { return !My::quests().empty(); });
        app.stepSeconds(1);
    }
    ~LeavingQuestsTest() override { TutorialModel::run(Lesson::None); }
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
                ASSERT_TRUE(DefaultTransition::replaceTo(way.open(), true, true, false)) << way.name;
                app.stepSeconds(seconds);
                for (int i = 0; i < 3 && !OnScreen::dialogText().empty(); ++i) {
                    app.pressBack();
                    app.stepSeconds(0.5f);
                }
                TutorialModel::run(Lesson::None);
                app.stepUntil([] { return !OnScreen::isChanging(); }, 120);
                DefaultTransition::replaceTo(StoryAreaCategoryView::create(list(ListType::Normal), false),
                                             true, true, false);
                app.waitUntil([] { return !OnScreen::isChanging() && OnScreen::blockers().empty(); });
                EXPECT_EQ(OnScreen::blockers(), "")
                    << way.name << " left after " << seconds << " s, lesson " << static_cast<int>(lesson);
            }
        }
    }
}

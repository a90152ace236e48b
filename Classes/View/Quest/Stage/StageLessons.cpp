#include "Classes/View/Quest/Stage/StageLessons.h"

#include "Classes/Keeper/Coop/CoopRoleSelectionKeeper.h"
#include "Classes/View/Coop/CoopRoleSelectionView.h"
#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Guide/TutorialDialogLayer.h"
#include "Classes/View/Quest/Stage/StageSigns.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/base/WhileAlive.h"

#include <cstdlib>

namespace {

// About quests that a key opens: "quest-stage", or the stage alone.
int lessonStage() {
    const std::string place =
        Quorvane::MyBase::application()->getConstantAsString("TUTORIAL_LOCK_QUEST_STAGE_ID", "");
    return std::atoi(place.substr(place.find('-') + 1).c_str());
}

}  // namespace

// Once the rows stand still and no lock bursts any more. Without such a row nothing is blocked.
void StageListView::guideTo(long index) {
    constexpr float kPause = 0.5f;
    auto point = [this, index, touches = TouchInterceptor::hold(this)] {
        if (isOpening()) return guideTo(index);
        GuidedTap::row(this, stageTable, index);
    };
    runAction(engine::Sequence::create(engine::DelayTime::create(kPause), engine::CallFunc::create(point)));
}

// ---- The very first quests ----

void TutorialStageListView::beginLesson() {
    constexpr int kFirstStage = 1;
    const long first = AreaModel::getTutorialVersion(true) >= 5 ? rowOfStage(kFirstStage) : 0;
    guideTo(std::max(first, 0L));
}

void TutorialStageListView::successSelect() {
    loading = nullptr;
    auto next = RefPtr<CoopRoleSelectionKeeper>::adopt(
        new CoopRoleSelectionKeeper(keeper->getBattleInformationModel()));
    DefaultTransition::pushOverlay(CoopRoleSelectionView::create(engine::pooled(next)), true);
}

// ---- Quests that a key opens ----

// The lesson's stage comes first.
void TutorialLockQuestEventStageListView::sortStages() {
    const int due = lessonStage();
    engine::sortByKey(keeper->getStages(), [due](StageModel* stage) {
        return std::make_pair(stage->getStageId() != due, -stage->getStageId());
    });
}

void TutorialLockQuestEventStageListView::beginLesson() {
    TutorialDialogLayer::showDialog(Quorvane::Localized::textOf("StageListView", "TUTORIAL_LOCK_QUEST"),
                                    engine::whileAlive(this, [this] { guideTo(0); }), {255, 255, 255, 204});
}

// For the lesson's stage the next screen lends the key.
void TutorialLockQuestEventStageListView::tableCellTouched(engine::TableView* table,
                                                           engine::TableViewCell* cell) {
    StageModel* stage = rows[static_cast<std::size_t>(cell->getIndex())];
    if (stage->getStageId() == lessonStage() && stage->isAvailable())
        go(stage);
    else
        EventStageListView::tableCellTouched(table, cell);
}

#include "Classes/View/Quest/Top/TutorialSpecialAreaCategoryView.h"

#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"

SpecialAreaCategoryView* SpecialAreaCategoryView::create(AreaListKeeper* keeper) {
    if (!My::player()->isTutorialCompleted()) return engine::make<TutorialSpecialAreaCategoryView>(keeper);
    switch (TutorialModel::getRunningFunction()) {
        case TutorialModel::Function::LockQuest:
            return engine::make<TutorialLockQuestSpecialAreaCategoryView>(keeper);
        case TutorialModel::Function::Accessor:
            return engine::make<TutorialWeaponSpecialAreaCategoryView>(keeper);
        default:
            return engine::make<SpecialAreaCategoryView>(keeper);
    }
}

void TutorialSpecialAreaCategoryView::listOnly(QuestType type, Function feature, const std::string& banner,
                                               AreaModel* area) {
    Category* row = Category::create();
    row->setType(type);
    row->setArea(area);
    row->setStatus(Category::Open);
    row->setDefaultBanner(ImageStore::getFilePathWithCheckDownloaded(banner));
    row->setLockState(UnlockContentsModel::getState(feature));
    categories.pushBack(row);
}

void TutorialSpecialAreaCategoryView::listCategories() {
    constexpr int kExam = 51;
    listOnly(QuestType::Normal, Function::Normal, "05_quest/Quest_Top/exam_M_OPEN.png",
             AreaModel::create(kExam));
}

void TutorialWeaponSpecialAreaCategoryView::listCategories() {
    listOnly(QuestType::Accessor, Function::Accessor, "05_quest/Quest_Top/accessor_M.png");
}

void TutorialLockQuestSpecialAreaCategoryView::listCategories() {
    listOnly(QuestType::Lock, Function::Lock, "05_quest/Quest_Top/lock_M.png");
}

void TutorialSpecialAreaCategoryView::actionTransit() {
    ResponsiveTableViewTransitions::transit(tableView, [this] { point(); });
}

// Not before its lock has burst: the tap would cut that off.
void TutorialSpecialAreaCategoryView::point() {
    switch (stateOf(categories[0])) {
        case State::Locked:
            return;
        case State::Pending:
            runAction(engine::Sequence::create(engine::DelayTime::create(0.2f),
                                               engine::CallFunc::create([this] { point(); })));
            return;
        case State::Unlocked:
            GuidedTap::row(this, tableView, 0);
    }
}

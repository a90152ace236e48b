/*
 * Draws the quests of a keeper as banner rows, with at most one notice row above them. noticeRows
 * is the sole difference between a table row and an index in keeper->areas, so cell count, sizes,
 * lookups and taps go through the same value. It is counted at load and again on return, before
 * the table is told to refresh. A tap on a row hands its quest to the keeper, while the detail
 * button finds its quest through the row stored in its tag. The lesson variant changes the sort
 * order and points at one row.
 */
#include "Classes/View/Quest/Area/LockAreaListView.h"

#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Guide/TutorialDialogLayer.h"
#include "Classes/View/Quest/Area/AreaBanner.h"
#include "Classes/View/Quest/Area/LockAreaCategoryView.h"
#include "Classes/View/Quest/Detail/QuestDetailDialogLayer.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>
#include <cstdlib>
#include <limits>

using Drelm::Framework::UI::UILayer;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("AreaListView", key);
}

}  // namespace

// atoi yields 0 for text that doesn't begin with a number, so a malformed constant ends up as
// "none" rather than as an error.
int lockLessonQuest() {
    return std::atoi(
        Quorvane::MyBase::application()->getConstantAsString("TUTORIAL_LOCK_QUEST_STAGE_ID", "").c_str());
}

LockAreaListView* LockAreaListView::create(AreaListKeeper* keeper, int) {
    // The running lesson is looked up only at creation, so a list keeps its variant even if the
    // lesson ends while it is open.
    if (TutorialModel::getRunningFunction() == TutorialModel::Function::LockQuest)
        return engine::make<TutorialLockAreaListView>(keeper);
    return engine::make<LockAreaListView>(keeper);
}

void LockAreaListView::showOnInit() {
    // Counted before the base class takes over, so that rows asked for from then on are already
    // shifted by the right amount.
    countNotice();
    AreaListView::showOnInit();
}

void LockAreaListView::nodeActivated(bool returned) {
    LockAreaCategoryView::showLockBars();
    // A first activation leaves the counting to showOnInit.
    if (!returned) return;
    // The last free one may have been used meanwhile.
    const long before = noticeRows;
    countNotice();
    // Has to come before the update: tableCellAtIndex takes its signs from this cache and would
    // draw the old ones again.
    signs.read(keeper->areas);
    // With the same count each quest keeps its row, and redrawing the cells in use is enough. When
    // the notice goes, from 1 to 0, quests move up a row and the table's length changes, so the
    // contents are built anew.
    noticeRows == before ? tableView->updateAllUsedCells() : tableView->updateContents();
}

// ---- The notice ----

void LockAreaListView::countNotice() {
    // The player must have a free opening and the list a stage to spend it on. The lesson's
    // hasFreeUnlockable() returns false, so its list has no notice.
    noticeRows = My::isLockQuestFreeUnlockable() && hasFreeUnlockable() ? 1 : 0;
}

bool LockAreaListView::hasFreeUnlockable() const {
    return std::any_of(keeper->areas.begin(), keeper->areas.end(), [](AreaModel* area) {
        const auto& stages = area->getStages();
        return std::any_of(stages.begin(), stages.end(),
                           [](StageModel* stage) { return stage->isFreeUnlockable(); });
    });
}

// ---- Rows ----

AreaModel* LockAreaListView::areaAt(long row) const {
    // With a notice, row 0 gives index -1 and thus null, and row 1 gives the first quest. Without
    // one, row 0 is the first quest.
    const long index = row - noticeRows;
    const bool isListed = index >= 0 && index < static_cast<long>(keeper->areas.size());
    return isListed ? keeper->areas[static_cast<std::size_t>(index)] : nullptr;
}

// The inverse of areaAt: with a notice, the quest at index 2 is in row 3.
long LockAreaListView::rowOf(int areaId) const {
    for (std::size_t i = 0; i < keeper->areas.size(); ++i) {
        if (keeper->areas[i]->getAreaId() == areaId) return static_cast<long>(i) + noticeRows;
    }
    return -1;
}

long LockAreaListView::numberOfCellsInTableView(engine::TableView* table) {
    return AreaListView::numberOfCellsInTableView(table) + (ready ? noticeRows : 0);
}

Size LockAreaListView::tableCellSizeForIndex(engine::TableView*, long index) {
    return Size(582, index < noticeRows ? 130 : 275);
}

engine::TableViewCell* LockAreaListView::tableCellAtIndex(engine::TableView* table, long index) {
    auto* area = dynamic_cast<EventAreaModel*>(areaAt(index));
    if (!area) {
        auto row = listRow(table, index, "View/LockQuest_usagi.ccbi");
        row.root->setEnabled(false);
        row.content->setText("description", Quorvane::Number::format(My::player()->getCountOfFreeUnlockable(),
                                                                     text("LOCK_KEYS_FREE_KEYS_MESSAGE")));
        return row.cell;
    }
    auto row = listRow(table, index, "View/Quest_EventItem_Banner_lock.ccbi");
    UILayer* banner = row.content;
    const QuestSigns& seen = signs.of(area);
    fillAreaBanner(banner, area, seen);
    banner->setShown("reservation", false);
    banner->setShown("limit", false);

    const bool hasDetail =
        area->isAvailable() && (!area->getDetailPageUrl().empty() || !area->getIntroduction().empty());
    banner->AddInputDelegate("QuestInfo_Schedule", this);
    // The tag holds the table row, not the index of the quest, because OnTouchEnded passes it to
    // areaAt, which takes off the notice.
    banner->GetUIComponent("QuestInfo_Schedule")->setTag(static_cast<int>(index));
    banner->setShown("QuestInfo_Schedule", hasDetail);

    const int needed = seen.neededRank;
    // The highest int means that no rank opens the quest, so no rank is asked for. Otherwise a
    // needed rank of 30 locks the row at rank 29 and no longer at 30.
    const bool isLocked = needed != std::numeric_limits<int>::max() && My::player()->getRank() < needed;
    // One plate goes with the detail button and one without it. Both are set for each row, and the
    // text below must go to the same one.
    banner->setShown("lock4", isLocked && hasDetail);
    banner->setShown("lock5", isLocked && !hasDetail);
    if (!isLocked) return row.cell;
    hideOffers(banner);
    banner->setText(hasDetail ? "unlock_terms4" : "unlock_terms5",
                    Quorvane::Number::format(needed, text("RANK_CONDITION")));
    return row.cell;
}

// ---- Taps ----

void LockAreaListView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    // A tap on the notice finds no quest and does nothing.
    if (AreaModel* area = areaAt(cell->getIndex())) keeper->select(area);
}

void LockAreaListView::OnTouchEnded(Touch* touch, Node* node) {
    if (Drelm::Framework::UI::Component::UIInputComponent::nameOf(node) != "QuestInfo_Schedule")
        return AreaListView::OnTouchEnded(touch, node);
    AreaModel* area = areaAt(node->getTag());
    if (!area) return;
    if (!area->getIntroduction().empty())
        QuestDetailDialogLayer::showDialog(area, nullptr);
    else if (!area->getDetailPageUrl().empty())
        Quorvane::BrowserWrapper::showWebView(area->getDetailPageUrl());
}

// ---- The lesson ----

void TutorialLockAreaListView::sortAreaList() {
    const int quest = lockLessonQuest();
    // false sorts before true, so the lesson's quest leads until it is cleared, and the rest
    // follow by falling id. With quest 7, the ids 3, 7, 9 become 7, 9, 3, and after clearing 9, 7,
    // 3.
    engine::sortByKey(keeper->areas, [quest](AreaModel* area) {
        const bool isDue = area->getAreaId() == quest && area->getStatus() != QuestStatus::Clear;
        return std::make_pair(!isDue, -area->getAreaId());
    });
}

void TutorialLockAreaListView::nodeActivated(bool returned) {
    LockAreaListView::nodeActivated(returned);
    auto point = [this] {
        if (keeper->areas.empty()) return;
        // rowOf gives -1 for a quest that isn't listed; the first row is pointed at then.
        GuidedTap::row(this, tableView, std::max(0L, rowOf(lockLessonQuest())));
    };
    TutorialDialogLayer::showDialog(text("TUTORIAL_LOCK_QUEST_2"), engine::whileAlive(this, point),
                                    {255, 255, 255, 204});
}

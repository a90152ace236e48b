#include "Classes/View/Traversal/TraversalDifficultySelectView.h"

#include "Classes/View/Dialog/UnlockCriteriaDialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Quest/Stage/DifficultyLock.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Traversal/TraversalTopView.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/InstantActions.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::Localized;
using Function = UnlockContentsModel::Function;
using State = UnlockContentsModel::State;

namespace {

std::string text(const char* key) {
    return Localized::textOf("TraversalDifficultySelectView", key);
}

// Clear when all boards are, new before any is begun.
void showStatus(UILayer* row, const Vector<TraversalAreaModel*>& boards) {
    const auto isClear = [](const TraversalAreaModel* board) {
        return board->getStatus() == QuestStatus::Clear;
    };
    const auto isBegun = [](const TraversalAreaModel* board) { return board->getInProgress(); };
    const bool isAllClear = std::all_of(boards.begin(), boards.end(), isClear);
    row->setShown("statusIcon", isAllClear || std::none_of(boards.begin(), boards.end(), isBegun));
    row->setPicture("statusIcon",
                    isAllClear ? "00_common/tit_common_clear.png" : "00_common/tit_common_new.png");
}

}  // namespace

Function TraversalDifficultySelectView::toFunction(const TraversalDifficultyModel* difficulty) {
    switch (difficulty->questDifficulty) {
        case QuestDifficulty::Wizard:
            return Function::Wizard;
        case QuestDifficulty::ChoWiz:
            return Function::ChoWiz;
        case QuestDifficulty::GokuWiz:
            return Function::GokuWiz;
        case QuestDifficulty::Disaster:
            return Function::Disaster;
        case QuestDifficulty::ChoDisaster:
            return Function::ChoDisaster;
        default:
            return Function::None;
    }
}

Function TraversalDifficultySelectView::getUnlockCriteria() const {
    return Function::Traversal;
}

bool TraversalDifficultySelectView::init(TraversalKeeper* given) {
    constexpr float kBelowHeader = 290;
    if (!ViewBase::init()) return false;
    keeper = given;
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/Quest_TraversalStage.ccbi");
    if (!layout) return false;
    addChild(layout);
    fillHeader(layout);
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    table = ResponsiveTableView::create(this, fitBetweenMargins(place), nullptr, kBelowHeader, 0);
    table->setDelegate(this);
    placeList(place, table);
    table->updateContents();
    if (pendingRow >= 0)
        table->setGLContentOffset(Vec2(0, static_cast<float>(pendingRow) * cellSizeForTable(table).height));
    return true;
}

void TraversalDifficultySelectView::fillHeader(UILayer* layout) {
    keepOffEdges(layout, {"eventHeader"}, {});
    auto* header = CCBManager::getInstance()->readFile<UILayer>("View/Quest_Tower_StageHeader.ccbi");
    if (!header) return;
    layout->GetUIComponent("eventHeader")->addChild(header);
    const TraversalModel* event = keeper->getTraversalModel();
    header->setPicture("eventBanner", ImageStore::getImage(event->getFilename()));
    header->setText("eventDescLbl", text("DESCRIPTION"));
    header->setText("periodDay",
                    event->getEnd().toDisplayString(Localized::textOf("StageListView", "EVENT_PERIOD_DAY")));
    header->setText("periodTime",
                    event->getEnd().toDisplayString(Localized::textOf("StageListView", "EVENT_PERIOD_TIME")));
    header->setShown("periods", !event->getEnd().isUnlimited());
}

void TraversalDifficultySelectView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Quest, "TRAVERSAL_DIFFICULTY_SELECT", text("CAPTION")}.show();
    table->updateAllUsedCells();  // a board may be done
}

// ---- Rows ----

TraversalDifficultyModel* TraversalDifficultySelectView::difficultyAt(long index) const {
    return keeper->getTraversalModel()->getDifficulties()[static_cast<std::size_t>(index)];
}

long TraversalDifficultySelectView::numberOfCellsInTableView(engine::TableView*) {
    return static_cast<long>(keeper->getTraversalModel()->getDifficulties().size());
}

engine::TableViewCell* TraversalDifficultySelectView::tableCellAtIndex(engine::TableView* of, long index) {
    TraversalDifficultyModel* difficulty = difficultyAt(index);
    constexpr float kRowScale = 1.7f;  // the layout is drawn for the wheel of stages, which magnifies it
    const ListRow made = listRow(of, index, "View/Quest_EventItem.ccbi");
    UILayer* row = made.content;
    row->setScale(kRowScale);
    for (const char* hidden :
         {"remainingLbl_tb", "quest_level_tb", "listItem_t", "listItem_b", "listItem", "quest_info",
          "detailButton", "Beginner", "unknown_thumbnail", "gray", "limited_BagMaxBonus",
          "limited_time_Bonus", "limited_DefragBonus", "bonusIcon", "first_clear"})
        row->setShown(hidden, false);
    row->setShown("board", true);
    row->setText("titleLbl_tb", difficulty->name);
    row->setPicture("normal", "05_quest/bgi_quest_eventStageList_t.png");
    const Vector<TraversalAreaModel*>& boards = difficulty->getAreas();
    row->setText("costLbl", boards.empty() ? "" : std::to_string(boards.front()->getChallengeEnergy()));
    showStatus(row, boards);
    showLock(row, toFunction(difficulty), index);
    return made.cell;
}

void TraversalDifficultySelectView::showLock(UILayer* row, Function feature, long index) {
    const State state = feature == Function::None ? State::Unlocked : UnlockContentsModel::getState(feature);
    row->setShown("lock4", state != State::Unlocked);
    if (state == State::Unlocked) return;
    const UnlockContentsModel* content = UnlockContentsModel::createFrom(feature);
    showLockCaption(row, content ? content->getUnlockCriteriaText() : "");
    if (state != State::Pending) return;
    pendingRow = index;
    row->runAction(engine::CallFunc::create([=] { openLock(this, row, feature, nullptr); }));
}

void TraversalDifficultySelectView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    TraversalDifficultyModel* difficulty = difficultyAt(cell->getIndex());
    const Function feature = toFunction(difficulty);
    UnlockContentsModel* content =
        feature == Function::None ? nullptr : UnlockContentsModel::createFrom(feature);
    if (content && content->getState() == State::Locked)
        return void(UnlockCriteriaDialogLayer::showDialog(content, nullptr, false));
    keeper->selectDifficulty(difficulty->traversalDifficultyId);
    DefaultTransition::pushTo(TraversalTopView::create(keeper, nullptr), true);
}

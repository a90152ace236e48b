/*
 * Shows the categories of locked quests as rows of banners, with a notice above them while the
 * player can unlock something for free. A tap goes to the keeper, which answers through
 * successSelect or failSelect; success pushes the list of that category's quests. The scroll
 * position outlives the view in a static member, saved in onExit and restored in onEnter. A
 * variant for the lesson puts the lesson's category in front and explains the screen with dialogs.
 */
#include "Classes/View/Quest/Area/LockAreaCategoryView.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Guide/GuidanceDialogLayer.h"
#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Guide/TutorialDialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/Header.h"
#include "Classes/View/Quest/Area/LockAreaListView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

namespace {

constexpr float kTop = -2147483648.0f;  // the list's, however long it has become

std::string text(const char* key) {
    return Quorvane::Localized::textOf("AreaListView", key);
}

}  // namespace

// Static, so a view made later opens where the last one was left. It begins at the top.
Vec2 LockAreaCategoryView::scrollOffset(0, kTop);

// While the lesson about these quests runs, callers get the variant for it without having to know.
LockAreaCategoryView* LockAreaCategoryView::create(AreaListKeeper* keeper) {
    if (TutorialModel::getRunningFunction() == TutorialModel::Function::LockQuest)
        return engine::make<TutorialLockAreaCategoryView>(keeper);
    return engine::make<LockAreaCategoryView>(keeper);
}

bool LockAreaCategoryView::init(AreaListKeeper* given) {
    if (!Layer::init()) return false;
    keeper = given;
    // Categories and notice are set before the table exists, as its questions about rows and sizes
    // are answered from them.
    categories = LockAreaModel::getCategories();
    noticeShown = hasNotice();
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/ScrollViewAnchor.ccbi");
    if (!layout) return false;
    addChild(layout);
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    constexpr float kTopMargin = 20;
    tableView = ResponsiveTableView::create(this, fitBetweenMargins(place), nullptr, kTopMargin);
    tableView->setDelegate(this);
    scrollBar = placeList(place, tableView);
    return true;
}

void LockAreaCategoryView::onEnter() {
    ViewBase::onEnter();
    showLockBars();
    // Taken back on each entry, as a list opened from here may have made itself the keeper's
    // delegate.
    keeper->setDelegate(this);
    // Must come before reloadData: the number of rows, their heights and the shift of the indices
    // depend on it, and it may have changed while another screen was on top.
    noticeShown = hasNotice();
    tableView->reloadData();
    scrollBar->resetPosition();
    const float top = tableView->getViewSize().height - tableView->getContentSize().height;
    // Offsets are negative while content lies below the view, and the top is the smallest. With a
    // view of 800 and a content of 1000 the top is -200: kTop becomes -200, a saved -150 stays,
    // and a saved -300 from a longer list is raised to -200.
    tableView->setContentOffset(Vec2(scrollOffset.x, std::max(scrollOffset.y, top)));
    ResponsiveTableViewTransitions::transit(tableView, nullptr);
}

// The top is kept as such: the notice comes and goes.
void LockAreaCategoryView::onExit() {
    // Suppose the player leaves at the top, at -200, and a notice of 130 appears before the
    // return. The top is then -330, and a plain -200 would leave the notice scrolled out of sight;
    // kTop leads to the new top.
    const float top = tableView->getViewSize().height - tableView->getContentSize().height;
    scrollOffset = tableView->getContentOffset();
    if (scrollOffset.y <= top) scrollOffset.y = kTop;
    ViewBase::onExit();
}

void LockAreaCategoryView::showLockBars() {
    CaptionBar* caption = CaptionBar::getInstance();
    // Holds the keys already on the bar, so they survive if show() clears the custom view, and
    // puts them back afterwards. Another kind of view there gives null, and new keys are made.
    const RefPtr<Node> keys = caption ? dynamic_cast<LockKeys*>(caption->getCustomView()) : nullptr;
    Bars{Footer::Quest, "LOCK_QUESTS", text("CAPTION_LOCK")}.show();
    if (caption) caption->setCustomView(keys ? keys.get() : LockKeys::create());
}

// ---- Rows ----

bool LockAreaCategoryView::hasNotice() const {
    return My::isLockQuestFreeUnlockable();
}

Size LockAreaCategoryView::cellSizeForTable(engine::TableView*) {
    return Size(582, 200);
}

Size LockAreaCategoryView::tableCellSizeForIndex(engine::TableView* table, long index) {
    // Row 0 is the notice while it shows. The count, the cells and the taps rely on the same rule,
    // so they must change together.
    return noticeShown && index == 0 ? Size(582, 130) : cellSizeForTable(table);
}

long LockAreaCategoryView::numberOfCellsInTableView(engine::TableView*) {
    // Three categories with the notice make four rows.
    return static_cast<long>(categories.size()) + (noticeShown ? 1 : 0);
}

engine::TableViewCell* LockAreaCategoryView::tableCellAtIndex(engine::TableView* table, long index) {
    if (noticeShown && index == 0) {
        auto row = listRow(table, index, "View/LockQuest_usagi.ccbi");
        // The notice just informs and takes no taps.
        row.root->setEnabled(false);
        row.content->setText("description", Quorvane::Number::format(My::player()->getCountOfFreeUnlockable(),
                                                                     text("LOCK_KEYS_FREE_KEYS_MESSAGE")));
        return row.cell;
    }
    auto row = listRow(table, index, "View/Quest_EventItem_Banner_lockquest.ccbi");
    // Takes the notice out of the index: with it on show, row 1 is categories[0]; without it, row
    // 0 is.
    const LockAreaModel::Category& category =
        categories[static_cast<std::size_t>(index - (noticeShown ? 1 : 0))];
    row.content->setPicture("banner", ImageStore::getImage(category.getBanner()));
    row.content->setShown("statusIcon", false);
    return row.cell;
}

// ---- Taps ----

void LockAreaCategoryView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    // A tap on the notice gives -1 and ends at the check below, as does an index past the last
    // category.
    const long index = cell->getIndex() - (noticeShown ? 1 : 0);
    if (index < 0 || index >= static_cast<long>(categories.size())) return;
    keeper->setDelegate(this);  // a list that never came had taken it
    keeper->select(categories[static_cast<std::size_t>(index)]);
}

// Called by the keeper once the selection has succeeded; the new list works on the same keeper.
void LockAreaCategoryView::successSelect() {
    DefaultTransition::pushTo(LockAreaListView::create(keeper, -1), true);
}

void LockAreaCategoryView::failSelect(int code) {
    showFailure(code);
}

// ---- The lesson ----

bool TutorialLockAreaCategoryView::init(AreaListKeeper* given) {
    if (!LockAreaCategoryView::init(given)) return false;
    // The base has filled categories by now, and onEnter reloads the table later, so sorting here
    // is in time. If the lesson's quest can't be made, 0 is used as the category.
    LockAreaModel* lesson = LockAreaModel::create(lockLessonQuest());
    const int first = lesson ? lesson->getCategoryId() : 0;
    engine::sortByKey(categories, [first](const LockAreaModel::Category& category) {
        // False sorts before true, so the lesson's category comes first and the others follow by
        // falling id. Ids 3, 5 and 8 with the lesson in 5 give 5, 8, 3.
        return std::make_pair(category.getId() != first, -category.getId());
    });
    return true;
}

void TutorialLockAreaCategoryView::onEnter() {
    LockAreaCategoryView::onEnter();
    const auto help = GuidanceModel::createFromDisplayPlaceInTutorial(getViewId(), My::player()->getRank());
    auto next = engine::whileAlive(this, [this] { showTutorial(); });
    // General guidance goes first and the lesson follows when it closes. If there is none for this
    // place and rank, or its dialog doesn't show, the lesson starts right away.
    if (help.empty() || !GuidanceDialogLayer::show(help, true, 0, next)) showTutorial();
}

void TutorialLockAreaCategoryView::showTutorial() {
    // The pointer to the row waits until the dialog is done, so the player reads before being led
    // to tap.
    auto point = [this] { GuidedTap::row(this, tableView, 0); };
    TutorialDialogLayer::showDialog(text("TUTORIAL_LOCK_QUEST_1"), engine::whileAlive(this, point),
                                    {255, 255, 255, 204});
}

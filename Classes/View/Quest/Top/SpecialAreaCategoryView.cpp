/*
 * Lists the special quests as pictures and opens the screen that fits the tapped one. init builds
 * the table, and showCategories fills it when the quests are there and picks the place to scroll
 * to. That place is static: onExit saves it, and the next screen of this kind starts from it.
 * tableCellTouched decides by the type of the row and hands on either this view's keeper, a new
 * one, or battle information with the area set; when there is nothing to play, it mostly shows a
 * message instead.
 */
#include "Classes/View/Quest/Top/SpecialAreaCategoryView.h"

#include "Classes/Keeper/Quest/StageListKeeper.h"
#include "Classes/Keeper/Traversal/TraversalKeeper.h"
#include "Classes/View/Dialog/UnlockCriteriaDialogLayer.h"
#include "Classes/View/Guide/TutorialDialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Quest/Area/AreaListView.h"
#include "Classes/View/Quest/Area/ListStart.h"
#include "Classes/View/Quest/Area/LockAreaCategoryView.h"
#include "Classes/View/Quest/Stage/EventStageListView.h"
#include "Classes/View/Quest/Stage/StageListView.h"
#include "Classes/View/Raid/RaidTopView.h"
#include "Classes/View/Ranking/RankingView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/TotalWar/Enemy/TotalWarTopView.h"
#include "Classes/View/Traversal/TraversalDifficultySelectView.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Traversal/TraversalModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using ListType = AreaListKeeper::AreaListType;
using Quorvane::Localized;

namespace {

// Far below any real offset, so the max in showCategories turns it into the true top of the list
// on the first visit.
constexpr float kTop = -2147483648.0f;  // the list's, however long it has become
constexpr Size kRowSize(582, 275);

}  // namespace

Vec2 SpecialAreaCategoryView::scrollOffset(0, kTop);

bool SpecialAreaCategoryView::init(AreaListKeeper* given) {
    if (!Layer::init()) return false;
    keeper = given;
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/ScrollViewAnchor.ccbi");
    if (!layout) return false;
    addChild(layout);
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    constexpr float kTopMargin = 20;
    tableView = ResponsiveTableView::create(this, fitBetweenMargins(place), nullptr, kTopMargin);
    tableView->setDelegate(this);
    scrollBar = placeList(place, tableView);
    // The quests may come before or after the view is on screen. showCategories starts the
    // transition if the view is running; otherwise onEnter does, once there are categories.
    whenQuestsAreThere(this, [this] { showCategories(); });
    return true;
}

// Where the list was left, or where a lock is about to burst.
void SpecialAreaCategoryView::showCategories() {
    listCategories();
    // The reload has to follow listCategories and precede the offset below, which is worked out
    // from the new content size.
    tableView->reloadData();
    scrollBar->resetPosition();
    float place = scrollOffset.y;
    auto isPending = [](const Category* row) {
        return row->getLockState() == UnlockContentsModel::State::Pending;
    };
    // A pending lock takes precedence over the saved place. Offsets count from the bottom, where 0
    // shows the last row: with 6 rows and the third one pending, three lie below it, which gives
    // -3 * 275 = -825.
    const auto pending = std::find_if(categories.begin(), categories.end(), isPending);
    if (pending != categories.end())
        place = -static_cast<float>(categories.end() - pending - 1) * kRowSize.height;
    // The offset that shows the first row at the top, and the lowest one allowed. A view of 900
    // with content of 1650 gives -750, so -825 becomes -750. Content of 550 gives 350, which keeps
    // a short list at the top and not at the bottom.
    const float top = tableView->getViewSize().height - tableView->getContentSize().height;
    tableView->setContentOffset(Vec2(scrollOffset.x, std::max(place, top)));
    if (isRunning()) actionTransit();
}

void SpecialAreaCategoryView::actionTransit() {
    ResponsiveTableViewTransitions::transit(tableView, nullptr);
}

void SpecialAreaCategoryView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Quest, "SPECIAL_QUESTS", Localized::textOf("AreaListView", "CAPTION_SPECIAL")}.show();
    if (CaptionBar* caption = CaptionBar::getInstance()) caption->setGuideMissionButtonVisible(true);
    // Set on each entry, because push hands this same keeper to the screens it opens.
    keeper->setDelegate(this);
    if (!categories.empty()) actionTransit();
    Quorvane::AudioManager::getInstance()->playCurrentBgm();
}

void SpecialAreaCategoryView::onExit() {
    if (CaptionBar* caption = CaptionBar::getInstance()) caption->setGuideMissionButtonVisible(false);
    // An empty table has no place worth keeping, and saving it would overwrite the one from an
    // earlier visit.
    if (!categories.empty()) scrollOffset = tableView->getContentOffset();
    ViewBase::onExit();
}

Size SpecialAreaCategoryView::cellSizeForTable(engine::TableView*) {
    return kRowSize;
}

long SpecialAreaCategoryView::numberOfCellsInTableView(engine::TableView*) {
    return static_cast<long>(categories.size());
}

// ---- Taps ----

void SpecialAreaCategoryView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    // Cell indices are positions in categories, so the list must not change without a reload of
    // the table.
    const Category* row = categories[static_cast<std::size_t>(cell->getIndex())];
    AreaModel* area = row->getArea();
    BattleInformationModel* battle = keeper->getBattleInformationModel();
    // Two separate tests: isInSight asks the area and is false without one, while isOpen goes by
    // the status alone, so Waiting and Closed rows both fail it.
    const bool isInSight = area && area->isVisible(), isOpen = row->getStatus() == Category::Open;

    auto comingSoon = [](const char* key) {
        TutorialDialogLayer::showDialog(Localized::textOf("QuestView", key), nullptr, {0, 0, 0, 0});
    };
    // This changes the list type of the view's own keeper and passes that keeper on.
    auto push = [this](ListType list, auto create) {
        keeper->setAreaListType(list);
        DefaultTransition::pushTo(create(keeper), true);
    };
    // Here a new keeper takes the type, and the view's own keeps the one it has. Both share the
    // battle information.
    auto pushList = [battle](ListType type, auto create) {
        AreaListKeeper* list = AreaListKeeper::create(battle);
        list->setAreaListType(type);
        DefaultTransition::pushTo(create(list), true);
    };
    switch (row->getType()) {
        case QuestType::Ranking:
            return isInSight ? push(ListType::Ranking, RankingView::create)
                             : comingSoon("RANKING_COMING_SOON");
        case QuestType::Raid:
            return isInSight ? push(ListType::Raid, RaidTopView::create) : comingSoon("RAID_COMING_SOON");
        case QuestType::Traversal:
            if (!row->getTraversal()) return comingSoon("TRAVERSAL_COMING_SOON");
            // The keeper given to the lambda goes unused, as the traversal screen gets one made
            // from the row's own model.
            return push(ListType::Traversal, [row](AreaListKeeper*) {
                return TraversalDifficultySelectView::create(TraversalKeeper::create(row->getTraversal()));
            });
        case QuestType::TotalWar:
            // The lock comes before visibility, so a locked feature shows what opens it and not
            // the message that it is still to come.
            if (showUnlockCriteria(Function::TotalWar)) return;
            return isInSight ? push(ListType::TotalWar, TotalWarTopView::create)
                             : comingSoon("TOTALWAR_COMING_SOON");
        case QuestType::Loop: {
            // It may have closed since the list was made.
            EventAreaModel* tower = EventAreaModel::getAvailableTowerArea();
            if (!tower) return comingSoon("TOWER_COMING_SOON");
            // The stage list gets its area through the battle information, so it is set before the
            // keeper is created.
            battle->setArea(tower);
            DefaultTransition::pushTo(EventStageListView::create(StageListKeeper::create(battle)), true);
            return;
        }
        case QuestType::Accessor:
            return isOpen ? pushList(ListType::Weapon, AreaListView::create)
                          : comingSoon("WEAPON_COMING_SOON");
        case QuestType::Lock:
            return isOpen ? pushList(ListType::Lock, LockAreaCategoryView::create)
                          : comingSoon("LOCK_COMING_SOON");
        case QuestType::Normal: {
            constexpr int kExam = 51;
            // The row's own area isn't used for this type; the id is fixed.
            return openStages(AreaModel::create(kExam));
        }
        case QuestType::Event:
            return openStages(area);
        default:
            return;
    }
}

void SpecialAreaCategoryView::openStages(AreaModel* area) {
    // A row without an area does nothing when tapped.
    if (!area) return;
    keeper->getBattleInformationModel()->setArea(area);
    StageListKeeper* stages = StageListKeeper::create(keeper->getBattleInformationModel());
    DefaultTransition::pushTo(StageListView::create(stages), true);
}

bool SpecialAreaCategoryView::showUnlockCriteria(Function function) {
    // Total war goes by the state that this view holds; the other features are looked up at the
    // moment of the tap.
    const State state =
        function == Function::TotalWar ? totalWarLockState : UnlockContentsModel::getState(function);
    UnlockContentsModel* feature =
        state == State::Locked ? UnlockContentsModel::createFrom(function) : nullptr;
    // Null when the feature isn't locked, and also if no model could be made for it; either way
    // the tap goes on.
    if (!feature) return false;
    UnlockCriteriaDialogLayer::showDialog(feature, nullptr, false);
    return true;
}

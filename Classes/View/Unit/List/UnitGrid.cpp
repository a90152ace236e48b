/*
 * Runs a list of units for a screen, from its entries to the cells in the table. `reload` asks the
 * screen for all entries; `updateContents` then loads filter and order, narrows by tab and filter,
 * sorts, sets the figures and refreshes the table. Tab, search box, switcher and dialogs all end
 * in `updateContents`. Since that loads the settings again, a change must be stored before it is
 * called, or it is lost where a key is set. When a unit changes, the list is only marked outdated,
 * and `onEnter` rebuilds it.
 */
#include "Classes/View/Unit/List/UnitGrid.h"

#include "Classes/View/Filter/SearchSettingDialogLayer.h"
#include "Classes/View/Filter/SortDialogLayer.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Unit/List/HeadingCell.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListTips.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/List/ThumbnailTableView.h"
#include "Classes/View/Widget/Thumbnail/IndicateStatusSwitcher.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/List/ThumbnailStatusOf.h"
#include "Classes/models/Unit/List/ThumbnailViewModelComparer.h"
#include "Classes/models/Unit/List/UnitComparer.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/CCNodeUtil.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/widget/EditBox.h"
#include "platform/engine/widget/Sight.h"

#include <algorithm>
#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Quorvane::ISimpleThumbnail;
using Quorvane::Localized;
using Quorvane::Internal::DeviceWrapper;

// ---- What screens may change ----

UnitGrid::Entries UnitGrid::Screen::filterByTab(const Entries& all, int tab) {
    Entries kept;
    for (ISimpleThumbnail* entry : all) {
        const UnitModel* unit = unitOf(entry);
        // A unit belongs to tab 1 if it is material, else to tab 0. Cells without a unit are all
        // kept on tab 0; on tab 1 headings drop out and the others stay.
        const bool isHere =
            unit ? unit->isMaterial() == (tab == 1) : tab == 0 || !dynamic_cast<HeadingCell*>(entry);
        if (isHere) kept.pushBack(entry);
    }
    return kept;
}

void UnitGrid::Screen::sort(Entries& shown, SortOrder order, bool ascending) {
    ThumbnailViewModelComparer::sort(shown, order, ascending);
}

ThumbnailViewModel::IndicateStatuses UnitGrid::Screen::statusOf(SortOrder order) {
    return thumbnailStatusOf(order);
}

std::vector<SortOrder> UnitGrid::Settings::allOrders() {
    std::vector<SortOrder> orders;
    // `Default` ends the loop and isn't offered itself: it stands for "nothing chosen yet", which
    // `updateContents` replaces by the screen's first order.
    for (int order = 0; order < static_cast<int>(SortOrder::Default); ++order) {
        if (static_cast<SortOrder>(order) != SortOrder::LastPlay)
            orders.push_back(static_cast<SortOrder>(order));
    }
    return orders;
}

UnitGrid::Entries UnitGrid::entriesOf(const Vector<UnitModel*>& units) {
    Entries entries;
    for (UnitModel* unit : units) {
        ThumbnailViewModel* entry = ThumbnailViewModel::create(unit);
        entry->setNewIconVisible(true);
        entry->setRarityVisible(true);
        entry->setBlinkMessage(true);
        entry->setAutoEnhanceIconVisible(true);
        entry->setLeaderSkillIconVisible(true);
        entry->setMultiSkillIconVisible(true);
        entry->setAbilityIconPosition(ThumbnailViewModel::AbilityIconPosition::Right);
        entries.pushBack(entry);
    }
    return entries;
}

UnitModel* UnitGrid::unitOf(ISimpleThumbnail* entry) {
    auto* unit = dynamic_cast<ThumbnailViewModel*>(entry);
    // Null has two causes: the cell is no `ThumbnailViewModel`, or it is one without a unit, such
    // as a heading.
    return unit ? unit->getUnit() : nullptr;
}

// ---- Its parts ----

UnitGrid* UnitGrid::create(Screen* screen, UILayer* layout, const Settings& settings) {
    return engine::make<UnitGrid>(screen, layout, settings);
}

UnitGrid::UnitGrid() = default;

UnitGrid::~UnitGrid() {
    // The listener's callback holds `this` and was added with a number as its priority, not with a
    // node, so it has to be removed by hand.
    getEventDispatcher()->removeListener(statusListener);
}

bool UnitGrid::init(Screen* owner, UILayer* shownIn, const Settings& wishes) {
    if (!owner || !shownIn || !Node::init()) return false;
    screen = owner;
    layout = shownIn;
    settings = wishes;
    strip = layout->GetChildLayer(settings.strip);
    setContentSize(engine::Director::getInstance()->getWinSize());
    keepOffEdges(layout, {"tabAnchor"}, {"UnitCount", "BugMAXUnitCount", "SubWindow", "status_switcher"});
    if (strip) strip->setPositionY(strip->getPositionY() - DeviceWrapper::getMarginTop());
    // The order of these steps matters: `side` reads `tab`, the table is built from `shown`, and
    // `updateContents` uses the table, the scroll bar and the switcher.
    addTabs();
    // The screen is asked while `create` is still running, so its own pointer to this grid isn't
    // set yet. `makeEntries`, and the filtering, sorting and status calls made by `updateContents`
    // below, must do without it.
    all = shown = screen->makeEntries();
    if (!addTable()) return false;
    addSwitcher();
    showCounts();
    updateContents();
    showPlaceholder();
    // The event only sets a flag, so many changes in a row cost one rebuild at the next `onEnter`.
    statusListener = engine::CustomEventListener::create("UNIT_STATUS_CHANGED_EVENT",
                                                         [this](engine::CustomEvent*) { isOutdated = true; });
    getEventDispatcher()->addListener(statusListener, -1);
    return true;
}

void UnitGrid::addTabs() {
    if (settings.tabs) tab = layout->getOptionalComponent<UnitTab>("tab");
    // `tab` stays null if the screen wants no tabs or the layout lacks the node; `side` is then 0
    // throughout.
    if (!tab) return;
    tab->setType(*settings.tabs);
    tab->setIndexChanged([this](int) {
        updateContents();
        showPlaceholder();
        // The two tabs hold different units, so the old scroll position is dropped here even when
        // `returnsToTop` is false.
        table->setGLContentOffset(Vec2());
        ResponsiveTableViewTransitions::transit(table, nullptr);
        if (auto* box = table->getSearchEditBox()) box->closeKeyboard();
    });
}

bool UnitGrid::addTable() {
    constexpr float kSpaceAbove = 10;
    using Mode = ThumbnailTableView::ViewMode;
    Node* place = layout->GetUIComponent("TilingStage");
    if (!place) return false;
    const Size room = fitBetweenMargins(place);
    const Mode mode = settings.showsStacks ? Mode::Material : Mode::Normal;
    // The space above the first row is 10 with a search box and 0 without. `spaceBelow` applies to
    // both.
    table = settings.hasSearch
                ? ThumbnailTableView::createWithSearch(shown, room, kSpaceAbove, settings.spaceBelow, mode)
                : ThumbnailTableView::create(shown, room, 0, settings.spaceBelow, mode);
    if (!table) return false;
    table->setDelegate(screen);
    scrollBar = Quorvane::ScrollBar::create(table);
    scrollBar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    scrollBar->setMargin(Vec2(10, 0));
    place->addChild(scrollBar);
    // What follows concerns the search box alone, so a table without one is finished here.
    if (!settings.hasSearch) return true;
    table->setTextChanged([this](const std::string& text) {
        filters[side()].searchText = text;
        // The text must be saved before `updateContents`, which loads the filter by its key and
        // would otherwise bring the former text back.
        saveFilter();
        updateContents();
    });
    table->setSearchBoxVisibleChanged([this](bool isOpen) {
        if (Node* arrow = strip ? strip->getOptionalComponent("arrow") : nullptr)
            arrow->setRotation(isOpen ? 180.0f : 0.0f);
    });
    table->setSearchSettingTapped([this] { showSearchSettings(); });
    return true;
}

void UnitGrid::addSwitcher() {
    switcher = layout->getOptionalComponent<IndicateStatusSwitcher>("status_switcher");
    // A screen without a status key wants no switcher, so the layout's node is removed too; left
    // there, it would be a control with no effect.
    if (switcher && settings.status.empty()) {
        switcher->removeFromParent();
        switcher = nullptr;
    }
    if (!switcher) return;
    switcher->setIndicateStatus(IndicateStatusSwitcher::load(settings.status));
    switcher->setSwitchCallback([this] {
        updateContents();
        switcher->save(settings.status);
    });
}

void UnitGrid::onEnter() {
    Node::onEnter();
    // The rebuild comes before the transition, so that the cells which move in are the new ones.
    if (isOutdated) reload();
    if (isListShown) ResponsiveTableViewTransitions::transit(table, nullptr);
}

// ---- Who is shown ----

void UnitGrid::reload() {
    // The flag is cleared first: a change reported while the entries are made then marks the list
    // outdated again.
    isOutdated = false;
    all = screen->makeEntries();
    showCounts();
    updateContents();
}

void UnitGrid::updateContents() {
    // `filter` refers to the stored element, so `showOrder`, called below, already sees the newly
    // loaded filter through `filters`.
    FilterInfo& filter = filters[side()] = loadFilter();
    SortInfo sort = loadSort();
    // No order has been chosen yet. The screen's first one is used for this pass but not saved, so
    // a later change of the settings still takes effect.
    if (sort.selected == SortOrder::Default) {
        sort.selected = settings.first;
        sort.ascending = settings.ascending;
    }
    if (auto* box = table->getSearchEditBox()) box->setText(filter.searchText);
    showOrder(sort);
    shown =
        ThumbnailViewModelComparer::filterByInfo(screen->filterByTab(all, static_cast<int>(side())), filter);
    screen->sort(shown, sort.selected, sort.ascending);
    const ThumbnailViewModel::IndicateStatuses status = screen->statusOf(sort.selected);
    for (ISimpleThumbnail* entry : shown) {
        auto* unit = dynamic_cast<ThumbnailViewModel*>(entry);
        // Only cells that aren't a `ThumbnailViewModel`, such as a remove cell, are skipped.
        // Headings pass this cast and get the status as well.
        if (!unit) continue;
        unit->setStatus(status);
        if (switcher) unit->setSubStatus(screen->subStatusOf(switcher->getIndicateStatus()));
    }
    table->updateContentsFromTop();
    if (settings.returnsToTop) table->setGLContentOffset(Vec2());
    scrollBar->resetPosition();
    showNothing();
}

void UnitGrid::redraw() {
    table->updateAllUsedCells();
}

void UnitGrid::showCounts() {
    if (!settings.countsFolder || !layout->getOptionalComponent("lab_UnitCount")) return;
    // Counts `all`, not `shown`, so tab and filter don't alter the figure. `unitOf` gives null for
    // other cells, which counts as false.
    const auto count = std::count_if(all.begin(), all.end(), unitOf);
    const int room = My::player()->getFolderSize();
    layout->setText("lab_UnitCount", std::to_string(count));
    layout->setText("lab_UnitCountMax", std::to_string(room));
    layout->setText("lab_BugMAXUnitCount", std::to_string(My::player()->getBugmaxUnitsCount()));
    Node* label = layout->GetUIComponent("lab_UnitCount");
    // The layout's colour is remembered once, because a later call may find the label already
    // yellow or red. With room for 100, 99 units keep that colour, 100 turn it yellow and 101 red.
    if (!countColor) countColor = label->getColor();
    label->setColor(count < room    ? *countColor
                    : count == room ? engine::Color3B::yellow
                                    : engine::Color3B::red);
}

void UnitGrid::showOrder(const SortInfo& sort) {
    constexpr float kNarrow = 0.8f;
    if (!strip) return;
    const bool isFiltered = filters[side()].isFiltered();
    strip->setShown("filter_on", isFiltered);
    strip->setShown("filter_off", !isFiltered);
    strip->setText("sort_order", UnitComparer::getCaption(sort.selected));
    // The scale is set every time, since the same label serves all orders: without the 1 it would
    // stay narrow after `DefragBonus`.
    strip->GetUIComponent("sort_order")->setScaleX(sort.selected == SortOrder::DefragBonus ? kNarrow : 1);
    for (const auto& [label, key] :
         {std::pair("text_refine", "REFINE_ON"), {"text_refine_off", "REFINE_OFF"}}) {
        // A layout may have either label, both or none.
        if (strip->getOptionalComponent(label))
            strip->setText(label, Localized::textOf("UnitFilterItem", key));
    }
}

void UnitGrid::showPlaceholder() {
    // The number of the search target is part of the text's key: 2 gives "PLACE_HOLDER_2". Adding
    // or moving values of that enum therefore needs matching texts.
    const int target = static_cast<int>(filters[side()].searchCheck);
    if (auto* box = table->getSearchEditBox())
        box->setPlaceHolder(Localized::textOf("SortDialogLayer", "PLACE_HOLDER_" + std::to_string(target)));
}

void UnitGrid::showNothing() {
    const std::string nobody =
        settings.nobody.empty() ? Localized::textOf("FolderView", "MESSAGE_NO_ITEM") : settings.nobody;
    // The message goes out only if the list is shown and empty. In other cases an empty text is
    // passed, also when another tab covers the list.
    showListTips(this, shown.empty() && isListShown ? nobody : "");
}

void UnitGrid::setShown(bool on) {
    isListShown = on;
    scrollBar->setVisible(on);
    // Touches are switched along with visibility, so a hidden list doesn't take taps meant for
    // what stands in its place.
    table->setTouchEnabled(on);
    if (strip) strip->setVisible(on);
    if (switcher) switcher->setVisible(on);
    showNothing();
}

void UnitGrid::keepTouchesOf(Node* panel) {
    auto* shield = engine::TouchListener::create();
    shield->setSwallowTouches(true);
    shield->onTouchBegan = [panel](Touch* touch, Event*) {
        // Returning true claims the touch, and as the listener swallows, it goes no further. A
        // hidden panel or a touch beside it returns false and lets the list have it.
        return engine::isVisibleToRoot(panel) && Quorvane::CCNodeUtil::hitTest(panel, touch->getLocation());
    };
    getEventDispatcher()->addListener(shield, panel);
}

// ---- Filter and order ----

std::size_t UnitGrid::side() const {
    // The comparison becomes 0 or 1, an index into the arrays of two; a missing tab gives 0.
    return tab && tab->getIndex() == 1;
}

FilterInfo UnitGrid::loadFilter() {
    const std::string& key = settings.filter[side()];
    // Without a key the filter in memory is the only copy and is used again. The screen may adjust
    // the result in both cases, on each load.
    FilterInfo filter = key.empty() ? filters[side()] : FilterInfo::load(key);
    screen->adjustFilter(filter);
    return filter;
}

void UnitGrid::saveFilter() {
    const std::string& key = settings.filter[side()];
    if (!key.empty()) filters[side()].save(key);
}

SortInfo UnitGrid::loadSort() const {
    const std::string& key = settings.order[side()];
    return key.empty() ? sorts[side()] : SortInfo::load(key);
}

void UnitGrid::saveSort(const SortInfo& sort) {
    const std::string& key = settings.order[side()];
    // An order without a key lives in `sorts` and is gone with this grid; otherwise it goes to the
    // key only, and `loadSort` reads it from there.
    key.empty() ? static_cast<void>(sorts[side()] = sort) : sort.save(key);
}

Drelm::Framework::UI::UILayer* UnitGrid::showButtons(const std::string& file) {
    auto* buttons = CCBManager::getInstance()->readFile<UILayer>(file);
    if (!buttons) return nullptr;
    // The buttons are handed to the caption bar and may outlive this grid, so the callback runs
    // only while the grid is alive.
    buttons->whenTapped("sort", engine::whileAlive(this, [this] { showSortDialog(); }));
    if (CaptionBar* caption = CaptionBar::getInstance()) caption->setCustomView(buttons);
    return buttons;
}

void UnitGrid::showSortDialog() {
    SortInfo sort = loadSort();
    sort.orders = settings.offered;
    sort.defaultSelected = settings.first;
    // An unset `resetAscending` falls back to `ascending`; one set to false still counts, since
    // `value_or` asks whether there is a value, not what it is.
    sort.defaultAscending = settings.resetAscending.value_or(settings.ascending);
    FilterInfo& filter = filters[side()];
    // The box's current text is taken over, so that the dialog starts from what the player sees in
    // it.
    if (auto* box = table->getSearchEditBox()) filter.searchText = box->getText();
    auto decided = [this](const FilterInfo& newFilter, const SortInfo& newSort) {
        filters[side()] = newFilter;
        // Filter and order are both stored before the update, which loads them again.
        saveFilter();
        saveSort(newSort);
        updateContents();
    };
    // The units alone: headings and the like aren't counted.
    Entries candidates;
    for (ISimpleThumbnail* entry : screen->filterByTab(all, static_cast<int>(side()))) {
        if (unitOf(entry)) candidates.pushBack(entry);
    }
    SortDialogLayer::showDialog(filter, sort, engine::whileAlive(this, decided),
                                [candidates](const FilterInfo& candidate) {
                                    return ThumbnailViewModelComparer::count(candidates, candidate);
                                });
}

void UnitGrid::showSearchSettings() {
    auto decided = [this](SearchCheck target) {
        filters[side()].searchCheck = target;
        // Saved first for the same reason as the search text. The placeholder follows because it
        // names the new target.
        saveFilter();
        updateContents();
        showPlaceholder();
    };
    SearchSettingDialogLayer::showDialog(filters[side()].searchCheck, engine::whileAlive(this, decided));
}

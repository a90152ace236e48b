/*
 * Keeps the player's search, filter and order for one screen and gives that screen its list by
 * them. Storage comes first: a choice is written there, then the screen's updateContents() is
 * called, which is expected to come back to update(). That reads everything anew, redraws the
 * strip and returns the friends, filtered and sorted. So the members only mirror what was last
 * stored, and a change that isn't saved is lost at the next update().
 */
#include "Classes/View/Friend/FriendFilter.h"

#include "Classes/View/Filter/SearchSettingDialogLayer.h"
#include "Classes/View/Filter/SortDialogLayer.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Unit/List/UnitComparer.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/widget/EditBox.h"

using engine::whileAlive;
using Quorvane::Localized;

// The screen's view id is added to these, as in "FILTER_INFO_FriendListView", so two screens share
// their wishes only if they share an id.
static const std::string kFilterKey = "FILTER_INFO_", kSortKey = "SORT_ORDER_";

std::vector<SortOrder> FriendFilter::orders(SortOrder except) {
    std::vector<SortOrder> offered;
    // Walks the enumerators by number, so whatever stands between Id and DefragBonus is offered
    // unless it is left out by name below.
    for (int i = static_cast<int>(SortOrder::Id); i <= static_cast<int>(SortOrder::DefragBonus); ++i) {
        const auto order = static_cast<SortOrder>(i);
        if (order != SortOrder::DeepLog && order != SortOrder::UsedTraversal && order != except)
            offered.push_back(order);
    }
    return offered;
}

FriendFilter* FriendFilter::create(Screen* screen, ResponsiveTableView* table,
                                   Drelm::Framework::UI::UILayer* strip, const Settings& settings) {
    return engine::make<FriendFilter>(screen, table, strip, settings);
}

bool FriendFilter::init(Screen* owner, ResponsiveTableView* list, Drelm::Framework::UI::UILayer* above,
                        const Settings& wishes) {
    screen = owner;
    table = list;
    strip = above;
    settings = wishes;
    // Needs the screen and the settings set above, as it calls adjustFilter() and builds its keys
    // from them.
    load();
    table->setTextChanged([this](const std::string& text) {
        filter.searchText = text;
        save();
    });
    table->setSearchBoxVisibleChanged([this](bool isOpen) {
        if (Node* arrow = strip->GetUIComponent("arrow")) arrow->setRotation(isOpen ? 180.0f : 0.0f);
    });
    table->setSearchSettingTapped([this] { showSearchSettings(); });
    showPlaceholder();
    return Node::init();
}

// ---- The player's wishes ----

void FriendFilter::load() {
    filter = FilterInfo::load(kFilterKey + settings.screen);
    // The screen has the last word over the stored filter.
    screen->adjustFilter(filter);
    sort = SortInfo::load(kSortKey + settings.screen);
    // Default stands for no choice yet. With untouched settings the list is then sorted by Id,
    // ascending; this isn't stored.
    if (sort.selected != SortOrder::Default) return;
    sort.selected = settings.first;
    sort.ascending = settings.ascending;
}

// Stores the filter alone; the order is written only when the sort dialog is closed with a
// decision.
void FriendFilter::save() {
    filter.save(kFilterKey + settings.screen);
    screen->updateContents();
}

FriendFilter::List FriendFilter::update() {
    load();
    showStrip();
    List shown = screen->filtered(filter);
    FriendComparer::sort(shown, sort.selected, sort.ascending);
    return shown;
}

void FriendFilter::showStrip() {
    constexpr float kNarrow = 0.8f;
    const bool isFiltered = filter.isFiltered();
    table->getSearchEditBox()->setText(filter.searchText);
    strip->setShown("filter_on", isFiltered);
    strip->setShown("filter_off", !isFiltered);
    strip->setText("sort_order", UnitComparer::getCaption(sort.selected));
    // Set back to 1 for other orders, as the label is used again.
    strip->GetUIComponent("sort_order")->setScaleX(sort.selected == SortOrder::DefragBonus ? kNarrow : 1);
    strip->setText("text_refine", Localized::textOf("UnitFilterItem", "REFINE_ON"));
    strip->setText("text_refine_off", Localized::textOf("UnitFilterItem", "REFINE_OFF"));
}

void FriendFilter::showPlaceholder() {
    const int target = static_cast<int>(filter.searchCheck);
    table->getSearchEditBox()->setPlaceHolder(
        Localized::textOf("SortDialogLayer", "PLACE_HOLDER_" + std::to_string(target)));
}

// ---- Dialogs ----

void FriendFilter::showSearchSettings() {
    SearchSettingDialogLayer::showDialog(filter.searchCheck, whileAlive(this, [this](SearchCheck target) {
                                             filter.searchCheck = target;
                                             save();
                                             // Comes after save(), which may have loaded the
                                             // filter again, so the hint fits what is stored.
                                             showPlaceholder();
                                         }));
}

void FriendFilter::showSortDialog() {
    // Set just before the dialog opens, since load() replaces the whole of sort.
    sort.orders = settings.offered;
    sort.defaultSelected = settings.first;
    sort.defaultAscending = settings.ascending;
    // Writes the new wishes without touching the members; they follow when the screen calls
    // update().
    auto decided = [this](const FilterInfo& newFilter, const SortInfo& newSort) {
        newFilter.save(kFilterKey + settings.screen);
        newSort.save(kSortKey + settings.screen);
        screen->updateContents();
    };
    // Lets the dialog tell how many would be left by a filter that isn't stored yet.
    auto count = [this](const FilterInfo& candidate) {
        return static_cast<long long>(screen->filtered(candidate).size());
    };
    SortDialogLayer::showDialog(filter, sort, whileAlive(this, decided), count);
}

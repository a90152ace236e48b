// Search, filter and order of the helpers, kept on this device.
#include "Classes/View/Filter/SearchSettingDialogLayer.h"
#include "Classes/View/Filter/SortDialogLayer.h"
#include "Classes/View/Quest/Helper/HelperListView.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/models/Friend/FriendComparer.h"
#include "Classes/models/Unit/List/UnitComparer.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/widget/EditBox.h"

using engine::whileAlive;
using Quorvane::Localized;

namespace {

constexpr const char *kFilterKey = "FILTER_INFO_HelperListView", *kSortKey = "SORT_ORDER_HelperListView";

std::string placeHolder(SearchCheck target) {
    return Localized::textOf("SortDialogLayer",
                             Quorvane::Number::format(static_cast<int>(target), "PLACE_HOLDER_%d"));
}

}  // namespace

void HelperListView::prepareSearch() {
    filterLayer = layoutLayer->GetChildLayer("filter");
    loadSettings();
    tableView->setTextChanged([this](const std::string& text) {
        filterInfo.searchText = text;
        saveFilter();
    });
    tableView->setSearchBoxVisibleChanged([this](bool isOpen) {
        if (Node* arrow = filterLayer->GetUIComponent("arrow")) arrow->setRotation(isOpen ? 180.0f : 0.0f);
    });
    tableView->setSearchSettingTapped([this] { showSearchSettings(); });
    tableView->getSearchEditBox()->setPlaceHolder(placeHolder(filterInfo.searchCheck).c_str());
}

void HelperListView::loadSettings() {
    filterInfo = FilterInfo::load(kFilterKey);
    filterInfo.colorFilterEnabled = selectedColor == UnitColor::Colorless;
    sortInfo = SortInfo::load(kSortKey);
    if (sortInfo.selected != SortOrder::Default) return;
    sortInfo.selected = SortOrder::Cost;
    sortInfo.ascending = false;
}

void HelperListView::saveFilter() {
    filterInfo.save(kFilterKey);
    updateContents();
}

void HelperListView::showFilterBar() {
    const bool isFiltered = filterInfo.isFiltered();
    tableView->getSearchEditBox()->setText(filterInfo.searchText.c_str());
    filterLayer->setShown("filter_on", isFiltered);
    filterLayer->setShown("filter_off", !isFiltered);
    filterLayer->setText("sort_order", UnitComparer::getCaption(sortInfo.selected));
    const bool isLong = sortInfo.selected == SortOrder::DefragBonus;
    filterLayer->GetUIComponent("sort_order")->setScale(isLong ? 0.8f : 1);
    filterLayer->setText("text_refine", Localized::textOf("UnitFilterItem", "REFINE_ON"));
    filterLayer->setText("text_refine_off", Localized::textOf("UnitFilterItem", "REFINE_OFF"));
}

Vector<FriendModel*> HelperListView::filtered(const FilterInfo& filter) const {
    Vector<FriendModel*> lending;
    for (FriendModel* candidate : keeper->helperCandidates) {
        candidate->selectColorForHelper(selectedColor);
        const UnitModel* unit = candidate->getHelper(selectedColor);
        if (unit && (selectedColor == UnitColor::Colorless || unit->getColor() == selectedColor))
            lending.pushBack(candidate);
    }
    return usesFilter() ? FriendComparer::filterByInfo(lending, filter) : lending;
}

void HelperListView::showSearchSettings() {
    SearchSettingDialogLayer::showDialog(
        filterInfo.searchCheck, whileAlive(this, [this](SearchCheck target) {
            filterInfo.searchCheck = target;
            saveFilter();
            tableView->getSearchEditBox()->setPlaceHolder(placeHolder(target).c_str());
        }));
}

void HelperListView::showSortDialog() {
    sortInfo.orders.clear();
    for (int order = 1; order <= 19; ++order) {
        if (order != 15 && order != 18) sortInfo.orders.push_back(static_cast<SortOrder>(order));
    }
    sortInfo.defaultSelected = SortOrder::Cost;
    sortInfo.defaultAscending = false;
    auto decided = [this](const FilterInfo& filter, const SortInfo& sort) {
        filter.save(kFilterKey);
        sort.save(kSortKey);
        updateContents();
    };
    auto count = [this](const FilterInfo& filter) { return static_cast<long long>(filtered(filter).size()); };
    SortDialogLayer::showDialog(filterInfo, sortInfo, whileAlive(this, decided), count);
}

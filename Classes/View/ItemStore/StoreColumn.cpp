/*
 * Builds the panels of the store filter dialog and turns their state back into settings. init
 * makes the panels for display and order, and those for kinds, colours and names only if the
 * offered kinds call for them. The toggles kept from that are the state: read copies them into the
 * settings and reset puts them back to defaults. Members of panels that weren't made stay empty,
 * which read and reset check.
 */
#include "Classes/View/ItemStore/StoreColumn.h"

#include "Classes/View/Widget/Button/ToggleLabelButton.h"
#include "platform/engine/widget/EditBox.h"

#include <algorithm>

namespace {

// Indexed by the value of StoreFilterType, so a new kind needs its name at the matching place.
constexpr const char* kTypeNames[] = {"FILTER_UNIT", "FILTER_ENHANCE", "FILTER_AWAKE",
                                      "FILTER_ITEM", "FILTER_POLYGON", "FILTER_BIT"};

void ignore() {}  // what is chosen counts when the dialog is left

}  // namespace

bool StoreColumn::init(float width, const StoreFilterInfo& filter, const StoreSortInfo& sort,
                       const std::vector<StoreFilterType>& offered) {
    std::vector<Section> sections = {{"DISPLAY_LABEL", createEnableExchangePanel(filter)},
                                     {"SORT_LABEL", createSortPanel(sort)}};
    if (!offered.empty()) sections.push_back({"FILTER_LABEL", createTypePanel(filter, offered)});
    // Relies on the enum listing the kinds that are units first, with AwakeMaterial as the last of
    // them.
    const bool hasUnits = std::any_of(offered.begin(), offered.end(),
                                      [](auto type) { return type <= StoreFilterType::AwakeMaterial; });
    if (hasUnits) {
        sections.push_back({"COLORS_LABEL", createColorPanel(colors, filter.colors, ignore)});
        sections.push_back({"UNIT_NAME_LABEL", createNamePanel(filter)});
    }
    return PanelColumn::init(width, sections);
}

// ---- One of two ----

void StoreColumn::Either::choose(bool isFirst) const {
    first->setOn(isFirst);
    second->setOn(!isFirst);
}

// Makes two toggles exclude each other by replacing their callbacks. The pair is captured by
// value, as the local one is gone when a tap comes. Tapping the second turns the first off;
// tapping the one already on keeps it on. at throws if the panel has no toggle with that text.
StoreColumn::Either StoreColumn::pair(const Toggles& toggles, const char* first, const char* second) const {
    const Either either{toggles.at(text(first)), toggles.at(text(second))};
    for (ToggleLabelButton* toggle : {either.first, either.second})
        toggle->setCallback([either](ToggleLabelButton* tapped) { either.choose(tapped == either.first); });
    return either;
}

Node* StoreColumn::createEnableExchangePanel(const StoreFilterInfo& filter) {
    Toggles toggles;
    Node* panel = createTogglePanel(toggles, {text("DISPLAY_ALL"), text("DISPLAY_EXCHANGE")}, {}, ignore);
    display = pair(toggles, "DISPLAY_ALL", "DISPLAY_EXCHANGE");
    // The first toggle stands for showing everything, hence the negation: enableExchange true
    // switches the second one on.
    display.choose(!filter.enableExchange);
    return panel;
}

Node* StoreColumn::createSortPanel(const StoreSortInfo& sort) {
    Toggles toggles;
    Node* panel = createTogglePanel(
        toggles, {text("SORT_PRIORITY"), text("SORT_PRICE"), text("ASCENDING"), text("DESCENDING")}, {},
        ignore);
    // One panel holds two independent pairs, so choosing the price leaves ascending or descending
    // as it was.
    order = pair(toggles, "SORT_PRIORITY", "SORT_PRICE");
    order.first->setOn(sort.selected == StoreSortOrder::Priority);
    order.second->setOn(sort.selected == StoreSortOrder::Price);
    direction = pair(toggles, "ASCENDING", "DESCENDING");
    direction.choose(sort.ascending);
    return panel;
}

// ---- What it is to be ----

Node* StoreColumn::createTypePanel(const StoreFilterInfo& filter,
                                   const std::vector<StoreFilterType>& offered) {
    Toggles toggles;
    std::vector<std::string> names, chosen;
    for (StoreFilterType type : offered) {
        names.push_back(text(kTypeNames[static_cast<std::size_t>(type)]));
        // A saved kind that this store doesn't offer gets no toggle, so read will drop it.
        if (std::find(filter.types.begin(), filter.types.end(), type) != filter.types.end())
            chosen.push_back(names.back());
    }
    Node* panel = createTogglePanel(toggles, names, chosen, ignore);
    // names and offered run in step. Toggles are found by their text, so two kinds must not share
    // one.
    for (std::size_t i = 0; i < offered.size(); ++i) types[offered[i]] = toggles.at(names[i]);
    return panel;
}

Node* StoreColumn::createNamePanel(const StoreFilterInfo& filter) {
    constexpr float kWidth = 385, kHeight = 60;
    constexpr int kLetters = 30;
    Node* panel = makePanel(kWidth, kHeight);
    nameBox = makeTextBox(kWidth, "UNIT_NAME_PLACE_HOLDER", filter.unitNameText, kLetters);
    nameBox->setInputMode(engine::EditBoxInputMode::singleLine);
    nameBox->setPosition(kWidth / 2, kHeight / 2);
    panel->addChild(nameBox);
    return panel;
}

// ---- What is chosen ----

void StoreColumn::read(StoreFilterInfo& filter, StoreSortInfo& sort) const {
    filter.enableExchange = display.second->isOn();
    sort.selected = order.first->isOn() ? StoreSortOrder::Priority : StoreSortOrder::Price;
    sort.ascending = direction.first->isOn();
    // Rebuilt from the toggles: with Unit and Bit saved but only Bit offered and on, Bit alone
    // remains.
    filter.types.clear();
    for (const auto& [type, toggle] : types) {
        if (toggle->isOn()) filter.types.push_back(type);
    }
    // all is unset when no colour panel was made, and then the colours in filter are left
    // untouched.
    if (colors.all) colors.read(filter.colors, StoreFilterInfo::kAllColors);
    filter.unitNameText = nameBox ? nameBox->getText() : "";
}

void StoreColumn::reset() {
    // The first of each pair is the default: show everything, by priority, ascending. Only the
    // controls change here; settings follow when read is called.
    for (const Either& either : {display, order, direction}) either.choose(true);
    for (const auto& entry : types) entry.second->setOn(false);
    if (colors.all) colors.show(StoreFilterInfo().colors, StoreFilterInfo::kAllColors);
    if (nameBox) nameBox->setText("");
}

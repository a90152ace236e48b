/*
 * Offers the direction and the key of a sort as two groups of toggles, each with one choice. init
 * builds both panels, marks the state given in SortInfo and then has the base lay out the column.
 * A tap sets its whole group anew and calls `changed`. The choice lives in the toggles alone until
 * read() copies it out, so whoever calls the silent reset() has to read afterwards.
 */
#include "Classes/View/Filter/SortColumn.h"

#include "Classes/View/Widget/Button/ToggleLabelButton.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Unit/List/UnitComparer.h"
#include "libs/Quorvane/Text/LocalizedPicture.h"
#include "platform/engine/drawing/Sprite.h"

namespace {

const Size kToggle(152, 85);

}  // namespace

bool SortColumn::init(float width, const SortInfo& sort, const Changed& function) {
    changed = function;
    const std::vector<Section> sections = {{"SORT_1", createDirectionPanel()},
                                           {"SORT_2", createOrderPanel(sort)}};
    // Needs the buttons made just above. While the order is Default, the stored direction gives
    // way to the default one: `ascending` false and `defaultAscending` true show as ascending.
    setAscending(sort.selected == SortOrder::Default ? sort.defaultAscending : sort.ascending);
    choose(sort, sort.selected);
    return PanelColumn::init(width, sections);
}

Node* SortColumn::createDirectionPanel() {
    Node* panel = makePanel(311.6f, kToggle.height);
    ascendingButton = ToggleLabelButton::create(text("ASCENDING"), kToggle);
    ascendingButton->setPosition(76, kToggle.height / 2);
    descendingButton = ToggleLabelButton::create(text("DESCENDING"), kToggle);
    descendingButton->setPosition(235.6f, kToggle.height / 2);
    for (ToggleLabelButton* button : {ascendingButton, descendingButton}) {
        button->setCallback([this](ToggleLabelButton* tapped) {
            setAscending(tapped == ascendingButton);
            changed();
        });
        panel->addChild(button);
    }
    return panel;
}

Node* SortColumn::createOrderPanel(const SortInfo& sort) {
    constexpr float kRow = 94.7f, kColumn = 159.6f, kFirst = 76;
    // Three to a row, rounded up: seven orders make (7 + 2) / 3 = 3 rows, and index 6 stands alone
    // in the lowest, at y 94.7 * (3 - 2 - 0.5) = 47.35.
    const std::size_t rows = (sort.orders.size() + 2) / 3;
    Node* panel = makePanel(471.2f, kRow * static_cast<float>(rows));
    for (std::size_t i = 0; i < sort.orders.size(); ++i) {
        const SortOrder order = sort.orders[i];
        const bool isEvent = order == SortOrder::DefragBonus;
        auto* toggle =
            isEvent ? ToggleLabelButton::create(
                          engine::Sprite::create(Quorvane::localizedPicture("06_Unit/tit_Sort_defrag.png")),
                          kToggle)
                    : ToggleLabelButton::create(UnitComparer::getCaption(order), kToggle);
        toggle->setPosition(kFirst + kColumn * static_cast<float>(i % 3),
                            kRow * (static_cast<float>(rows - i / 3) - 0.5f));
        // Without an event the toggle is disabled but still goes into `orders`, so it can be
        // marked like the others.
        if (isEvent) toggle->setEnabled(DefragEventModel::getAvailableDefragEvent());
        toggle->setCallback([this, order](ToggleLabelButton*) {
            choose(order);
            changed();
        });
        panel->addChild(toggle);
        orders[order] = toggle;
    }
    return panel;
}

void SortColumn::choose(SortOrder order) {
    for (const auto& [key, toggle] : orders) toggle->setOn(key == order);
}

void SortColumn::choose(const SortInfo& sort, SortOrder order) {
    // Falls back step by step: the order asked for, then the default, then the first listed. With
    // {Level, Hp}, asking for Favorite with Default as the default ends at Level. An empty list
    // has no front(), hence the early return.
    if (orders.empty()) return;
    if (!orders.count(order)) order = sort.defaultSelected;
    choose(orders.count(order) ? order : sort.orders.front());
}

void SortColumn::setAscending(bool on) {
    ascendingButton->setOn(on);
    descendingButton->setOn(!on);
}

void SortColumn::read(SortInfo& sort) const {
    // If no toggle is on, `selected` keeps its former value.
    for (const auto& [order, toggle] : orders) {
        if (toggle->isOn()) sort.selected = order;
    }
    sort.ascending = ascendingButton->isOn();
}

void SortColumn::reset(const SortInfo& sort) {
    choose(sort, sort.defaultSelected);
    setAscending(sort.defaultAscending);
}

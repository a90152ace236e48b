/*
 * Shows five helper places above a grid of the player's units and lets a tap fill the chosen
 * place. choose() stores the place in `chosen`, and the grid asks back through the Screen
 * functions, where the filters and the tap go by it. A tap goes to the keeper; on success the
 * places and the marks in the list are rebuilt from the helper numbers in the player's model. That
 * model, not this view, says who stands where.
 */
#include "Classes/View/Friend/HelperSelectView.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/List/ThumbnailTableView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/widget/EditBox.h"

using Drelm::Framework::UI::UILayer;

// In their order on the screen.
struct HelperSelectView::Slot {
    UnitColor color;
    const char *button, *arrow, *timeline, *thumbnail, *mark;
};
// Ties each colour to its components in the layout and to the picture that marks its helper in the
// list. The layout is searched by these names, so both must change together.
const HelperSelectView::Slot HelperSelectView::kSlots[] = {
    {UnitColor::Colorless, "Material_1", "selectArrow_1", "blink_All", "Thumb_1",
     "06_Unit/helpers/tit_ helper_free.png"},
    {UnitColor::Red, "Material_2", "selectArrow_2", "blink_Fire", "Thumb_2",
     "06_Unit/helpers/tit_ helper_red.png"},
    {UnitColor::Blue, "Material_3", "selectArrow_3", "blink_Aqua", "Thumb_3",
     "06_Unit/helpers/tit_ helper_blue.png"},
    {UnitColor::Green, "Material_4", "selectArrow_4", "blink_Wood", "Thumb_4",
     "06_Unit/helpers/tit_ helper_green.png"},
    {UnitColor::Yellow, "Material_5", "selectArrow_5", "blink_Elec", "Thumb_5",
     "06_Unit/helpers/tit_ helper_yellow.png"},
};

bool HelperSelectView::init(HelperSelectKeeper* given, UnitColor color) {
    if (!ViewBase::init()) return false;
    keeper = given;
    keeper->setDelegate(this);
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/Unit_Tiling_tab_Helpers.ccbi");
    if (!layout) return false;
    addChild(layout);
    panel = layout->GetChildLayer("helpers");
    // The captured reference to the slot stays valid because kSlots is static.
    for (const Slot& slot : kSlots) panel->whenTapped(slot.button, [this, &slot] { choose(slot.color); });
    UnitGrid::Settings settings;
    settings.countsFolder = false;
    settings.tabs.reset();
    chosen = color;
    // `panel` and `chosen` must be set by now, since makeEntries(), filterByTab() and statusOf()
    // use them when the grid asks.
    grid = UnitGrid::create(this, layout, settings);
    if (!grid) return false;
    addChild(grid);
    // Comes last because choose() uses the grid and its search box.
    choose(color);
    return true;
}

void HelperSelectView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Home, "HELPER_SELECT", Quorvane::Localized::textOf("HelperSelectView", "CAPTION")}.show();
    grid->showButtons();
}

// ---- The places ----

void HelperSelectView::choose(UnitColor color) {
    chosen = color;
    // Goes through all slots, so the arrow of the place chosen before is hidden in the same pass.
    for (const Slot& slot : kSlots) {
        panel->setShown(slot.arrow, slot.color == color);
        if (slot.color == color) panel->playTimeline(slot.timeline);
    }
    grid->getTable()->getSearchEditBox()->closeKeyboard();
    // The filter depends on `chosen`, so the grid has to work out its contents anew.
    grid->updateContents();
}

// Who stands in which place, there and across the pictures in the list.
void HelperSelectView::updateHelperThumnail(const UnitGrid::Entries& entries) {
    constexpr float kMarkX = 30;
    const auto& lent = My::player()->getHelperUnitSeqs();
    // Old marks go from all entries first, or a unit that has left its place would keep its mark.
    for (Quorvane::ISimpleThumbnail* entry : entries)
        dynamic_cast<ThumbnailViewModel&>(*entry).clearMessages();
    for (const Slot& slot : kSlots) {
        auto* thumbnail = panel->GetUIComponent<Thumbnail>(slot.thumbnail);
        // Picture and tap function are emptied before the search. If the colour has no helper, or
        // the helper is not among the entries, the place stays empty.
        thumbnail->clear();
        thumbnail->setTarget(nullptr, nullptr);
        const auto number = lent.find(slot.color);
        for (Quorvane::ISimpleThumbnail* entry : entries) {
            const RefPtr<UnitModel> unit = UnitGrid::unitOf(entry);
            // Entries are matched by unit number. One unit can match several slots and then gets a
            // mark for each.
            if (number == lent.end() || unit->getSeq() != number->second) continue;
            if (auto* mark = engine::Sprite::create(slot.mark)) {
                mark->setPositionX(kMarkX);
                dynamic_cast<ThumbnailViewModel&>(*entry).addMessage(mark);
            }
            // It may have changed its colour since.
            const bool isWrong = slot.color != UnitColor::Colorless && unit->getColor() != slot.color;
            // The place gets a model of its own, so greying it leaves the list entry as it is. A
            // unit lent as red that is now blue is greyed and banned in the red place, but never
            // in the colourless one.
            auto* model = ThumbnailViewModel::create(unit);
            model->setGrayout(isWrong);
            model->setBan(isWrong);
            thumbnail->set(model);
            thumbnail->setTarget(
                nullptr, [unit](auto*) { DefaultTransition::pushTo(UnitDetailView::create(unit), true); });
        }
    }
}

void HelperSelectView::successSetToHelper() {
    loading = nullptr;
    // The marks sit on the grid's existing entries, so they are renewed before the grid shows its
    // contents again.
    updateHelperThumnail(grid->getEntries());
    grid->updateContents();
}

void HelperSelectView::failSetToHelper(int code) {
    giveUp(loading, code);
}

// ---- The list ----

UnitGrid::Entries HelperSelectView::makeEntries() {
    UnitGrid::Entries entries = UnitGrid::entriesOf(UnitModel::getUnitsInFolder());
    // The new entries are passed in, not read from the grid, which does not have them yet.
    updateHelperThumnail(entries);
    return entries;
}

// The tab is ignored; the chosen place does the sorting out. Materials never pass. With red chosen
// only red units stay, with colourless chosen all other units do.
UnitGrid::Entries HelperSelectView::filterByTab(const UnitGrid::Entries& all, int) {
    UnitGrid::Entries kept;
    for (Quorvane::ISimpleThumbnail* entry : all) {
        const UnitModel* unit = UnitGrid::unitOf(entry);
        if (!unit->isMaterial() && (chosen == UnitColor::Colorless || unit->getColor() == chosen))
            kept.pushBack(entry);
    }
    return kept;
}

void HelperSelectView::adjustFilter(FilterInfo& filter) {
    // With a coloured place chosen, filterByTab() leaves a single colour, so a choice of colours
    // would have nothing to do.
    filter.colorFilterEnabled = chosen == UnitColor::Colorless;
}

// The places tell the same of their units as the list does.
ThumbnailViewModel::IndicateStatuses HelperSelectView::statusOf(SortOrder order) {
    // Besides answering the grid, this passes the same status on to the filled places. An empty
    // place has no view model and is skipped.
    const auto status = Screen::statusOf(order);
    for (const Slot& slot : kSlots) {
        auto* thumbnail = panel->GetUIComponent<Thumbnail>(slot.thumbnail);
        if (!thumbnail->getViewModel()) continue;
        thumbnail->getViewModel()->setStatus(status);
        thumbnail->reset();
    }
    return status;
}

void HelperSelectView::thumbnailTapped(int, Quorvane::ISimpleThumbnail* entry) {
    loading = LoadingLayer::hold(this);
    // `chosen` is read at the tap, so the unit goes to the place selected at that moment.
    keeper->setToHelper(UnitGrid::unitOf(entry), chosen);
}

void HelperSelectView::thumbnailLongTapped(int, Quorvane::ISimpleThumbnail* entry) {
    DefaultTransition::pushTo(UnitDetailView::create(UnitGrid::unitOf(entry)), true);
}

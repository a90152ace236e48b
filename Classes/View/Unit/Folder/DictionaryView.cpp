/*
 * Shows the units of the dictionary in a grid, where those not yet captured have their picture
 * hidden and take no taps. init makes the grid with settings named after the view id and then
 * counts its entries for the labels, so the grid must have them by then. A tap and a long tap do
 * the same: they open the detail of a captured unit.
 */
#include "Classes/View/Unit/Folder/DictionaryView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/List/ThumbnailStatusOf.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

#include <algorithm>

using Quorvane::ISimpleThumbnail;

UnitGrid::Settings DictionaryView::settingsFor(const std::string& viewId) {
    UnitGrid::Settings settings;
    // Filter and order are named after the view, so views with different ids keep theirs apart.
    settings.filter[0] = "FILTER_INFO_" + viewId;
    settings.order[0] = "SORT_ORDER_" + viewId;
    settings.status.clear();
    settings.offered = {SortOrder::Id,     SortOrder::Base, SortOrder::Color,   SortOrder::Type,
                        SortOrder::Tribe,  SortOrder::Cost, SortOrder::Rarity,  SortOrder::Hp,
                        SortOrder::Attack, SortOrder::Heal, SortOrder::Defense, SortOrder::DefragBonus};
    settings.first = SortOrder::Id;
    settings.ascending = true;
    settings.countsFolder = false;
    settings.tabs.reset();
    settings.spaceBelow = 50;
    return settings;
}

bool DictionaryView::init() {
    if (!ViewBase::init()) return false;
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/Unit_Tiling.ccbi");
    if (!layout) return false;
    addChild(layout);
    grid = UnitGrid::create(this, layout, settingsFor(getViewId()));
    if (!grid) return false;
    addChild(grid);

    const UnitGrid::Entries& all = grid->getEntries();
    // Each entry needs a unit, since unitOf is used unchecked. With 300 entries, 120 of them
    // captured, the labels read 120 and 300.
    const auto known = std::count_if(all.begin(), all.end(), [](ISimpleThumbnail* entry) {
        return UnitGrid::unitOf(entry)->isCaptured();
    });
    layout->setText("lab_UnitCount", std::to_string(known));
    layout->setText("lab_UnitCountMax", std::to_string(all.size()));
    // This number comes from the player and not from the entries counted above.
    layout->setText("lab_BugMAXUnitCount", std::to_string(My::player()->getBugmaxUnitsCount()));
    return true;
}

void DictionaryView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Unit, "DICTIONARY", Quorvane::Localized::textOf("DictionaryView", "CAPTION")}.show();
    grid->showButtons();
}

UnitGrid::Entries DictionaryView::makeEntries() {
    UnitGrid::Entries entries;
    for (ThumbnailViewModel* entry :
         ThumbnailViewModel::createViewModelsFrom(UnitModel::getUnitsInDictionary())) {
        const UnitModel* unit = entry->getUnit();
        entry->setRarityVisible(true);
        // The picture and the touch hang on the same condition, which thumbnailTapped checks
        // again.
        entry->setThumbnailVisible(unit->isCaptured());
        entry->setTouchEnabled(unit->isCaptured());
        entry->setBugMaxedVisible(unit->hasBugMaxed());
        entries.pushBack(entry);
    }
    return entries;
}

ThumbnailViewModel::IndicateStatuses DictionaryView::statusWithoutLevel(SortOrder order) {
    using Shown = ThumbnailViewModel::IndicateStatuses;
    const Shown status = thumbnailStatusOf(order);
    // Only an order that would show the level is changed, to the number; the others keep what
    // thumbnailStatusOf gives.
    return status == Shown::Level ? Shown::Number : status;
}

// The detail turns to whom the player knows.
void DictionaryView::thumbnailTapped(int, ISimpleThumbnail* thumbnail) {
    UnitModel* unit = UnitGrid::unitOf(thumbnail);
    // Long taps come through here as well, so this one check covers both.
    if (!unit || !unit->isCaptured()) return;
    Vector<UnitModel*> known;
    // Takes what the grid shows and not all entries, so the detail follows the list on screen. If
    // A, B and C are shown and B isn't captured, it gets A and C. The tapped unit is among them,
    // being both shown and captured.
    for (ISimpleThumbnail* entry : grid->getShown()) {
        if (UnitGrid::unitOf(entry)->isCaptured()) known.pushBack(UnitGrid::unitOf(entry));
    }
    DefaultTransition::pushTo(UnitDetailView::create(known, unit), true);
}

void DictionaryView::thumbnailLongTapped(int index, ISimpleThumbnail* thumbnail) {
    thumbnailTapped(index, thumbnail);
}

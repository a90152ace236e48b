/*
 * Shows the stacks of materials in a UnitGrid that offers no filter, order or search. makeEntries
 * supplies the stacks, filterByTab splits them between two tabs, and sort puts them in one fixed
 * order through sortStacks. Taps, short or long, open the detail with the list as shown.
 */
#include "Classes/View/Unit/Folder/MaterialFolderView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SortByKey.h"

#include <string>
#include <tuple>

using Quorvane::ISimpleThumbnail;

bool MaterialFolderView::init() {
    if (!ViewBase::init()) return false;
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/Unit_Tiling_Material.ccbi");
    if (!layout) return false;
    addChild(layout);
    UnitGrid::Settings settings;
    settings.filter = settings.order = {};  // nothing to choose
    settings.status.clear();
    settings.tabs = UnitTab::Type::MaterialFolder;
    settings.hasSearch = settings.countsFolder = false;
    settings.spaceBelow = 0;
    settings.showsStacks = true;
    // The settings must be complete by here, since the grid is created from them.
    grid = UnitGrid::create(this, layout, settings);
    if (!grid) return false;
    addChild(grid);
    return true;
}

void MaterialFolderView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Unit, "MATERIAL_FOLDER", Quorvane::Localized::textOf("MaterialFolderView", "CAPTION")}
        .show();
}

UnitGrid::Entries MaterialFolderView::makeEntries() {
    UnitGrid::Entries entries = UnitGrid::entriesOf(UnitModel::getUnitsInMaterialFolder());
    // Takes away whatever sub-status entriesOf may have left on a thumbnail.
    for (ISimpleThumbnail* entry : entries)
        static_cast<ThumbnailViewModel*>(entry)->setSubStatus(ThumbnailViewModel::SubIndicateStatuses::None);
    return entries;
}

// Tab 0 keeps what enhances, any other tab what awakens. A unit that is both stands on both tabs,
// one that is neither on none. Entries must have a unit, as it isn't checked for null here.
UnitGrid::Entries MaterialFolderView::filterByTab(const UnitGrid::Entries& all, int tab) {
    UnitGrid::Entries kept;
    for (ISimpleThumbnail* entry : all) {
        const UnitModel* unit = UnitGrid::unitOf(entry);
        if (tab == 0 ? unit->isEnhanceMaterial() : unit->isAwakeMaterial()) kept.pushBack(entry);
    }
    return kept;
}

// Order and direction are ignored, so the stacks stand the same whatever the grid asks for.
void MaterialFolderView::sort(UnitGrid::Entries& shown, SortOrder, bool) {
    sortStacks(shown);
}

void MaterialFolderView::sortStacks(UnitGrid::Entries& stacks) {
    engine::sortByKey(stacks, [](ISimpleThumbnail* entry) {
        UnitModel* unit = UnitGrid::unitOf(entry);
        // Kind counts only for what enhances. Other materials all get the empty text, so within a
        // colour they are told apart by number alone, and stand before any enhancing ones whose
        // kind isn't empty.
        const std::string kind = unit->isEnhanceMaterial() ? unit->getType() : "";
        return std::make_tuple(static_cast<int>(unit->getColor()), kind, unit->getId());
    });
}

void MaterialFolderView::thumbnailTapped(int, ISimpleThumbnail* thumbnail) {
    if (UnitGrid::unitOf(thumbnail))
        DefaultTransition::pushTo(UnitDetailView::create(grid->getShown(), thumbnail), true);
}

void MaterialFolderView::thumbnailLongTapped(int index, ISimpleThumbnail* thumbnail) {
    thumbnailTapped(index, thumbnail);
}

/*
 * Fills a screen with a UnitGrid that takes this view as its Screen. init builds the grid on the
 * layout, makeEntries supplies the thumbnails with their marks, and a tap opens the detail.
 * onEnter and the taps use the grid, so init must have succeeded before them.
 */
#include "Classes/View/Unit/Folder/FolderView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/List/UnitMarks.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

bool FolderView::init(const UnitGrid::Settings& settings) {
    if (!ViewBase::init()) return false;
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/Unit_Tiling_tab.ccbi");
    if (!layout) return false;
    addChild(layout);
    grid = UnitGrid::create(this, layout, settings);
    if (!grid) return false;
    addChild(grid);
    return true;
}

void FolderView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Unit, "FOLDER", Quorvane::Localized::textOf("FolderView", "CAPTION")}.show();
    grid->showButtons();
}

UnitGrid::Entries FolderView::makeEntries() {
    UnitGrid::Entries entries = UnitGrid::entriesOf(UnitModel::getUnitsInFolder());
    markThoseInUse(entries);
    return entries;
}

void FolderView::thumbnailTapped(int, Quorvane::ISimpleThumbnail* thumbnail) {
    // The detail gets the list as shown now, not all entries.
    if (UnitGrid::unitOf(thumbnail))
        DefaultTransition::pushTo(UnitDetailView::create(grid->getShown(), thumbnail), true);
}

void FolderView::thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) {
    // A virtual call: a subclass that overrides thumbnailTapped changes the long tap as well.
    thumbnailTapped(index, thumbnail);
}

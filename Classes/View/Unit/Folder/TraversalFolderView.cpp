/*
 * Adapts the folder to the selected area of a traversal board. makeEntries takes the numbers of
 * the area's used units into a set, which sort and thumbnailTapped then read, so both go by the
 * state at the last build. Tapping a used unit offers to reset its stage, and after a reset the
 * grid is reloaded.
 */
#include "Classes/View/Unit/Folder/TraversalFolderView.h"

#include "Classes/View/Traversal/CellReset.h"
#include "Classes/View/Unit/List/UnitMarks.h"
#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/base/SortByKey.h"

#include <tuple>

using Quorvane::ISimpleThumbnail;

bool TraversalFolderView::init(TraversalKeeper* keeper) {
    // The other methods use the selected area without asking again, so a keeper without one is
    // refused here.
    if (!keeper || !keeper->getSelectedArea()) return false;
    // Set before FolderView::init, which hands this view to the grid: makeEntries needs the
    // keeper.
    traversalKeeper = keeper;
    UnitGrid::Settings settings;
    settings.order = {"TRAVERSAL_FOLDER_SORT_ORDER", "TRAVERSAL_MATERIAL_SORT_ORDER"};
    settings.first = SortOrder::UsedTraversal;
    settings.ascending = true;
    if (!FolderView::init(settings)) return false;
    cellReset = CellReset::create(keeper, [this] { grid->reload(); });
    addChild(cellReset);
    return true;
}

UnitGrid::Entries TraversalFolderView::makeEntries() {
    used = traversalKeeper->getSelectedArea()->getUsedUnits();
    UnitGrid::Entries entries = UnitGrid::entriesOf(UnitModel::getUnitsInFolder());
    for (ISimpleThumbnail* entry : entries) {
        auto* thumbnail = static_cast<ThumbnailViewModel*>(entry);
        if (used.count(thumbnail->getUnit()->getSeq()) == 0) continue;
        markUsedOnBoard(thumbnail);
        thumbnail->setGrayout(true);
    }
    return entries;
}

// Only this board counts.
void TraversalFolderView::sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) {
    if (order != SortOrder::UsedTraversal) return FolderView::sort(shown, order, ascending);
    engine::sortByKey(shown, [this, ascending](ISimpleThumbnail* entry) {
        const UnitModel* unit = UnitGrid::unitOf(entry);
        const bool isUsed = used.count(unit->getSeq()) > 0;
        // False sorts before true. With ascending, a used unit gets true != true, which is false,
        // and stands first; without it, a used unit gets true and stands last. Colour and the two
        // numbers keep their direction either way, and the last one separates units of the same
        // kind.
        return std::make_tuple(isUsed != ascending, static_cast<int>(unit->getColor()), unit->getId(),
                               unit->getSeq());
    });
}

ThumbnailViewModel::IndicateStatuses TraversalFolderView::statusOf(SortOrder order) {
    return order == SortOrder::UsedTraversal ? ThumbnailViewModel::IndicateStatuses::Level
                                             : FolderView::statusOf(order);
}

void TraversalFolderView::thumbnailTapped(int index, ISimpleThumbnail* thumbnail) {
    UnitModel* unit = UnitGrid::unitOf(thumbnail);
    if (unit && used.count(unit->getSeq()) > 0)
        cellReset->offer(unit->getUsedTraversalStage(traversalKeeper->getSelectedArea()), false);
    else
        FolderView::thumbnailTapped(index, thumbnail);
}

void TraversalFolderView::thumbnailLongTapped(int index, ISimpleThumbnail* thumbnail) {
    // Names the base method, so that a used unit opens its detail too.
    // FolderView::thumbnailLongTapped would call the override above and offer the reset instead.
    FolderView::thumbnailTapped(index, thumbnail);
}

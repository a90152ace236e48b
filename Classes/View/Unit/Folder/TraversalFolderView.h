#pragma once

#include "Classes/Keeper/Traversal/TraversalKeeper.h"
#include "Classes/View/Unit/Folder/FolderView.h"

#include <set>

class CellReset;

// The folder as a traversal board shows it: who has fought there rests, until the stage is cleared anew.
class TraversalFolderView : public FolderView {
public:
    static TraversalFolderView* create(TraversalKeeper* keeper) {
        return engine::make<TraversalFolderView>(keeper);
    }
    bool init(TraversalKeeper* keeper);
    std::string getViewId() const override { return "TraversalFolderView"; }

    UnitGrid::Entries makeEntries() override;
    void sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) override;
    ThumbnailViewModel::IndicateStatuses statusOf(SortOrder order) override;
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;

private:
    RefPtr<TraversalKeeper> traversalKeeper;
    CellReset* cellReset = nullptr;
    std::set<int> used;  // folder numbers
};

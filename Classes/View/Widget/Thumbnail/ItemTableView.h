#pragma once

#include "Classes/View/Widget/List/ResponsiveThumbnailTableView.h"

// A grid of items. It reads the screen's list of view-models, which outlives it; `reloadData` or
// `updateAllUsedCells` shows its changes.
class ItemTableView : public ResponsiveThumbnailTableView {
public:
    class ItemTableViewDataSource : public ResponsiveDataSource {
    public:
        using ResponsiveDataSource::ResponsiveDataSource;
        engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    };

    // The margins are the space before the first row and after the last one.
    static ItemTableView* create(const Thumbnails& thumbnails, Size view, Size item, float topMargin = 0,
                                 float bottomMargin = 0);
    static ItemTableView* create(const Thumbnails& thumbnails, Size view, float topMargin = 0,
                                 float bottomMargin = 0) {
        return create(thumbnails, view, Size(114, 135), topMargin, bottomMargin);
    }

    // What a pop-up points at; null for what isn't on show.
    Node* thumbnailAtIndex(long index);
};

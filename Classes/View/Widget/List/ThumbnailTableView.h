#pragma once

#include "Classes/View/Widget/List/ResponsiveThumbnailTableView.h"
#include "Classes/View/Widget/List/SearchableTable.h"

class Thumbnail;

// The grid of units: as many columns as fit, spread over the width, and a search box if asked for.
//
// The screen's list is read, not copied: it outlives the grid, and its changes show at the next reload.
// Entries that aren't units show the node that they make themselves, such as headings.
class ThumbnailTableView : public SearchableTable<ResponsiveThumbnailTableView> {
public:
    enum class ViewMode { Normal, Material };  // units one by one, or stacked with their counts

    class ThumbnailTableViewDataSource : public ResponsiveDataSource {
    public:
        ThumbnailTableViewDataSource(const Thumbnails& thumbnails, const Size& thumbnail, float sideMargin,
                                     ViewMode mode);

        ViewMode getViewMode() const { return mode; }
        void setViewMode(ViewMode value, const Size& thumbnail);
        engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;

    private:
        Thumbnail* obtainThumbnail(ResponsiveRootNode* root) const;
        Size thumbnailSize() const {
            return Size(cellSize.width - insetLeft - insetRight, cellSize.height - insetTop - insetBottom);
        }

        ViewMode mode;
    };

    // `top` and `bottom`: the space before the first row and after the last one.
    static ThumbnailTableView* create(const Thumbnails& thumbnails, const Size& view, float top, float bottom,
                                      ViewMode mode = ViewMode::Normal);
    static ThumbnailTableView* create(const Thumbnails& thumbnails, const Size& view, const Size& thumbnail,
                                      float top, float bottom, ViewMode mode = ViewMode::Normal);
    static ThumbnailTableView* create(const Thumbnails& thumbnails, const Size& view, const Size& thumbnail,
                                      ViewMode mode = ViewMode::Normal);
    static ThumbnailTableView* create(const Thumbnails& thumbnails, const Size& view,
                                      ViewMode mode = ViewMode::Normal);
    static ThumbnailTableView* createWithSearch(const Thumbnails& thumbnails, const Size& view, float top,
                                                float bottom, ViewMode mode = ViewMode::Normal);
    static ThumbnailTableView* createWithSearch(const Thumbnails& thumbnails, const Size& view,
                                                const Size& thumbnail, float top, float bottom,
                                                ViewMode mode = ViewMode::Normal);

    ViewMode getViewMode() const;
    void setViewMode(ViewMode mode);                // shows at the next reload
    Thumbnail* thumbnailAtIndex(long index) const;  // null when it isn't on show

private:
    static ThumbnailTableView* make(const Thumbnails& thumbnails, const Size& view, const Size& thumbnail,
                                    float top, float bottom, ViewMode mode, bool hasSearch);

    ThumbnailTableViewDataSource* cells = nullptr;
};

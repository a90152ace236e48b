#pragma once

#include "Classes/View/Widget/List/ResponsiveTable.h"

// A grid of pictures whose cells respond.
class ResponsiveThumbnailTableView : public ResponsiveTable<Quorvane::SimpleThumbnailTableView> {
public:
    class ResponsiveDataSource : public Quorvane::SimpleThumbnailTableView::DataSource {
    public:
        using DataSource::DataSource;
        engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
        void tableCellHighlight(engine::TableView* table, engine::TableViewCell* cell) override;
        void tableCellUnhighlight(engine::TableView* table, engine::TableViewCell* cell) override;
    };

    // The caller's list is read, not copied: it outlives the table, and its changes show at the next reload.
    static ResponsiveThumbnailTableView* create(const Thumbnails& thumbnails, engine::Size view,
                                                engine::Size cell, float insetTop = 0, float insetRight = 0,
                                                float insetBottom = 0, float insetLeft = 0,
                                                engine::Node* container = nullptr, float topMargin = 0);
};

#pragma once

#include "libs/Quorvane/View/ISimpleThumbnail.h"
#include "libs/Quorvane/View/List/CCMultiColumnTableView.h"

#include <memory>

namespace Quorvane {

struct SimpleThumbnailTableViewDelegate {
    virtual ~SimpleThumbnailTableViewDelegate() = default;
    virtual void thumbnailTapped(int index, ISimpleThumbnail* thumbnail) = 0;
    virtual void thumbnailLongTapped(int index, ISimpleThumbnail* thumbnail) = 0;
};

// A grid of pictures: units, items, weapons. It reads the caller's list, which must outlive it; changes show
// at the next reload.
class SimpleThumbnailTableView : public CCMultiColumnTableView {
public:
    using Thumbnails = Vector<ISimpleThumbnail*>;

    // Makes the cells and hears of their taps.
    class DataSource : public engine::TableViewDataSource, public CCMultiColumnTableViewDelegate {
    public:
        // Nodes in a cell.
        static constexpr int kThumbnailTag = 100, kOverlayTag = 101;

        DataSource(const Thumbnails& thumbnails, Size cellSize, float insetTop, float insetRight,
                   float insetBottom, float insetLeft);

        Size tableCellSizeForIndex(engine::TableView* table, long index) override;
        Size cellSizeForTable(engine::TableView*) override { return cellSize; }
        engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
        long numberOfCellsInTableView(engine::TableView* table) override;

        void tableCellTouched(engine::TableView*, engine::TableViewCell*) override {}
        void tableCellHighlight(engine::TableView* table, engine::TableViewCell* cell) override;
        void tableCellUnhighlight(engine::TableView* table, engine::TableViewCell* cell) override;
        void tableCellTapped(CCMultiColumnTableView* table, engine::TableViewCell* cell) override;
        void tableCellLongTapped(CCMultiColumnTableView* table, engine::TableViewCell* cell) override;

        SimpleThumbnailTableViewDelegate* delegate = nullptr;  // not held
        const Thumbnails& thumbnails;
        Size cellSize;
        float insetTop, insetRight, insetBottom, insetLeft;  // the picture is smaller than its cell by these
        engine::Color4B overlayColor{0, 0, 0, 128};

    protected:
        ISimpleThumbnail* thumbnailAt(long index) const;  // null for none

    private:
        static void showOverlay(engine::TableViewCell* cell, bool on);
    };

    static SimpleThumbnailTableView* create(const Thumbnails& thumbnails, Size view, Size cell,
                                            float insetTop = 0, float insetRight = 0, float insetBottom = 0,
                                            float insetLeft = 0, Node* container = nullptr,
                                            float topMargin = 0, float bottomMargin = 0);
    SimpleThumbnailTableView();
    ~SimpleThumbnailTableView() override;
    using engine::TableView::init;
    // Subclasses give a data source of their own class. Shows the first row at the top.
    bool init(std::unique_ptr<DataSource> source, Size view, Node* container, float topMargin,
              float bottomMargin);

    void setDelegate(SimpleThumbnailTableViewDelegate* value) { source->delegate = value; }
    SimpleThumbnailTableViewDelegate* getDelegate() const { return source->delegate; }
    void setOverlayColor(const engine::Color4B& color) { source->overlayColor = color; }

private:
    std::unique_ptr<DataSource> source;
};

}  // namespace Quorvane

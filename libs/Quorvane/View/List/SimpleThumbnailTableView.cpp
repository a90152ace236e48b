/*
 * Fills a multi-column table with thumbnails from the caller's list and reports taps on them. The
 * table owns a data source that serves as both its source and its delegate, and that source holds
 * a reference to the list. Each cell's tag carries its index in the list, which is how a later tap
 * finds its thumbnail again. Indices are checked at every lookup, because the list can change
 * between reloads.
 */
#include "libs/Quorvane/View/List/SimpleThumbnailTableView.h"

#include "libs/Quorvane/View/List/ThumbnailSprite.h"
#include "platform/engine/base/Make.h"

namespace Quorvane {

using engine::TableViewCell;
using DataSource = SimpleThumbnailTableView::DataSource;

// ---- The table ----

SimpleThumbnailTableView* SimpleThumbnailTableView::create(const Thumbnails& thumbnails, Size view, Size cell,
                                                           float insetTop, float insetRight,
                                                           float insetBottom, float insetLeft,
                                                           Node* container, float topMargin,
                                                           float bottomMargin) {
    return engine::make<SimpleThumbnailTableView>(
        std::make_unique<DataSource>(thumbnails, cell, insetTop, insetRight, insetBottom, insetLeft), view,
        container, topMargin, bottomMargin);
}

SimpleThumbnailTableView::SimpleThumbnailTableView() = default;
SimpleThumbnailTableView::~SimpleThumbnailTableView() = default;

bool SimpleThumbnailTableView::init(std::unique_ptr<DataSource> made, Size view, Node* node, float top,
                                    float bottom) {
    // The table keeps the source before the base class gets a bare pointer to it, so the pointer
    // stays good after init returns.
    source = std::move(made);
    fillOrder = engine::FillOrder::topDown;
    if (!CCMultiColumnTableView::init(source.get(), view, node, top, bottom)) return false;
    CCMultiColumnTableView::setDelegate(source.get());
    return true;
}

// ---- Its cells ----

DataSource::DataSource(const Thumbnails& thumbnails, Size cellSize, float insetTop, float insetRight,
                       float insetBottom, float insetLeft)
    : thumbnails(thumbnails),
      cellSize(cellSize),
      insetTop(insetTop),
      insetRight(insetRight),
      insetBottom(insetBottom),
      insetLeft(insetLeft) {}

// The caller's list may have shrunk since the last reload.
ISimpleThumbnail* DataSource::thumbnailAt(long index) const {
    const auto place = static_cast<std::size_t>(index);
    // The sign is tested as well as the size, since a negative index turns into a huge unsigned
    // number.
    return index >= 0 && place < thumbnails.size() ? thumbnails[place] : nullptr;
}

long DataSource::numberOfCellsInTableView(engine::TableView*) {
    return static_cast<long>(thumbnails.size());
}

Size DataSource::tableCellSizeForIndex(engine::TableView* table, long index) {
    ISimpleThumbnail* thumbnail = thumbnailAt(index);
    // A missing thumbnail gets the common cell size, so a stale index still has a usable answer.
    return !thumbnail || thumbnail->useDefaultThumbnail() ? cellSizeForTable(table)
                                                          : thumbnail->getExtraCellSize();
}

TableViewCell* DataSource::tableCellAtIndex(engine::TableView* table, long index) {
    ISimpleThumbnail* thumbnail = thumbnailAt(index);
    if (!thumbnail) return nullptr;
    // A reused cell may still hold the node of another row, of either kind. The code below
    // therefore looks at what is there before it adds anything.
    TableViewCell* cell = table->dequeueCell();
    if (!cell) cell = TableViewCell::create();
    cell->setTag(static_cast<int>(index));

    Node* shown = cell->getChildByTag(kThumbnailTag);
    if (!thumbnail->useDefaultThumbnail()) {
        // A custom node belongs to one thumbnail and is made afresh each time, so the old one goes
        // first. If createExtraCell gives null, the cell stays without a picture.
        if (shown) cell->removeChild(shown);
        if (Node* node = thumbnail->createExtraCell()) {
            node->setPosition(Vec2(cell->getContentSize()) * 0.5f);
            cell->addChild(node, 0, kThumbnailTag);
        }
        return cell;
    }
    // The cast fails for an empty cell and for one that held a custom node of another class; both
    // get a new picture. One that succeeds is kept and only changes its image.
    auto* picture = dynamic_cast<ThumbnailSprite*>(shown);
    if (!picture) {
        if (shown) cell->removeChild(shown);
        // The insets shrink the picture: a cell 100 wide with 5 left and 5 right gives it a width
        // of 90. Its position is the middle of the cell whatever the insets are.
        picture = ThumbnailSprite::create(cellSize.width - insetRight - insetLeft,
                                          cellSize.height - insetTop - insetBottom);
        picture->ignoreAnchorPointForPosition(false);
        picture->setPosition(Vec2(cellSize) * 0.5f);
        cell->addChild(picture, 0, kThumbnailTag);
    }
    picture->setImageFromFile(thumbnail->getFileName());
    return cell;
}

// ---- Their taps ----

void DataSource::showOverlay(TableViewCell* cell, bool on) {
    // A cell without a colour layer under this tag is left as it is.
    if (auto* overlay = dynamic_cast<engine::ColorLayer*>(cell->getChildByTag(kOverlayTag)))
        overlay->setVisible(on);
}

void DataSource::tableCellHighlight(engine::TableView*, TableViewCell* cell) {
    showOverlay(cell, true);
}

void DataSource::tableCellUnhighlight(engine::TableView*, TableViewCell* cell) {
    showOverlay(cell, false);
}

void DataSource::tableCellTapped(CCMultiColumnTableView*, TableViewCell* cell) {
    ISimpleThumbnail* thumbnail = thumbnailAt(cell->getTag());
    // The thumbnail can be null here if the list shrank after the cell was made. One with touch
    // disabled reports nothing.
    if (delegate && thumbnail && thumbnail->isTouchEnabled())
        delegate->thumbnailTapped(cell->getTag(), thumbnail);
}

void DataSource::tableCellLongTapped(CCMultiColumnTableView*, TableViewCell* cell) {
    ISimpleThumbnail* thumbnail = thumbnailAt(cell->getTag());
    if (delegate && thumbnail && thumbnail->isTouchEnabled())
        delegate->thumbnailLongTapped(cell->getTag(), thumbnail);
}

}  // namespace Quorvane

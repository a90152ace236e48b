#include "Classes/View/Widget/List/ThumbnailTableView.h"

#include "Classes/View/Widget/Thumbnail/MaterialThumbnail.h"
#include "platform/engine/base/Make.h"

#include <algorithm>
#include <cmath>
#include <memory>

using engine::TableViewCell;
using Cells = ThumbnailTableView::ThumbnailTableViewDataSource;

namespace {

constexpr float kRowMargin = 10;

Size sizeFor(ThumbnailTableView::ViewMode mode) {
    return Size(100, mode == ThumbnailTableView::ViewMode::Normal ? 100 : 133);
}

// Spreads the columns evenly.
float sideMargin(float view, float thumbnail, ThumbnailTableView::ViewMode mode) {
    const float gap = mode == ThumbnailTableView::ViewMode::Material ? 18 : 14;
    const float columns = std::max(1.0f, std::floor(view / (thumbnail + gap)));
    const float pitch = std::floor(view / columns * 100) / 100;  // never wider than the view
    return std::max((pitch - thumbnail) * 0.5f, columns > 1 ? gap * 0.5f : 0);
}

}  // namespace

// ---- Its cells ----

Cells::ThumbnailTableViewDataSource(const Thumbnails& thumbnails, const Size& thumbnail, float sideMargin,
                                    ViewMode mode)
    : ResponsiveDataSource(thumbnails, thumbnail + Size(2 * sideMargin, 2 * kRowMargin), kRowMargin,
                           sideMargin, kRowMargin, sideMargin),
      mode(mode) {
    overlayColor = engine::Color4B(0, 0, 0, 0);
}

void Cells::setViewMode(ViewMode value, const Size& thumbnail) {
    mode = value;
    cellSize = thumbnail + Size(insetLeft + insetRight, insetTop + insetBottom);
}

Thumbnail* Cells::obtainThumbnail(ResponsiveRootNode* root) const {
    const char* kind = mode == ViewMode::Normal ? "Normal" : "Material";
    Node* shown = root->getChildByTag(kThumbnailTag);
    auto* thumbnail = dynamic_cast<Thumbnail*>(shown);
    if (!thumbnail || thumbnail->getName() != kind) {
        if (shown) shown->removeFromParent();
        const Size size = thumbnailSize();
        thumbnail = mode == ViewMode::Normal ? Thumbnail::create(size.width, size.height)
                                             : MaterialThumbnail::create(size.width, size.height);
        thumbnail->setName(kind);
        thumbnail->ignoreAnchorPointForPosition(false);
        root->addChild(thumbnail, 0, kThumbnailTag);
    }
    thumbnail->setPosition(Vec2(root->getContentSize()) * 0.5f);
    return thumbnail;
}

TableViewCell* Cells::tableCellAtIndex(engine::TableView* table, long index) {
    Quorvane::ISimpleThumbnail* entry = thumbnailAt(index);
    if (!entry) return nullptr;
    auto* rows = dynamic_cast<ResponsiveRows*>(table);
    TableViewCell* cell = table->dequeueCell();
    if (!cell) cell = TableViewCell::create();
    cell->setTag(static_cast<int>(index));
    ResponsiveRootNode* root = rows->updateResponsiveRoot(cell, index);
    if (!root) root = rows->createResponsiveRoot(cell, index);
    root->setEnabled(entry->isTouchEnabled());

    if (!entry->useDefaultThumbnail()) {
        root->removeChildByTag(kThumbnailTag);
        if (Node* node = entry->createExtraCell()) {
            node->setPosition(Vec2(root->getContentSize()) * 0.5f);
            root->addChild(node, 0, kThumbnailTag);
        }
        return cell;
    }
    Thumbnail* thumbnail = obtainThumbnail(root);
    if (auto* unit = dynamic_cast<ThumbnailViewModel*>(entry)) {
        thumbnail->set(unit);
    } else {
        thumbnail->clear();
        thumbnail->setImageFromFile(entry->getFileName());
    }
    return cell;
}

// ---- The grid ----

ThumbnailTableView* ThumbnailTableView::make(const Thumbnails& thumbnails, const Size& view,
                                             const Size& thumbnail, float top, float bottom, ViewMode mode,
                                             bool hasSearch) {
    auto source =
        std::make_unique<Cells>(thumbnails, thumbnail, sideMargin(view.width, thumbnail.width, mode), mode);
    Cells* cells = source.get();
    auto* table = engine::make<ThumbnailTableView>(std::move(source), view, nullptr, top, bottom);
    if (!table) return nullptr;
    table->cells = cells;
    if (hasSearch) table->initSearchBox();
    return table;
}

ThumbnailTableView* ThumbnailTableView::create(const Thumbnails& thumbnails, const Size& view, float top,
                                               float bottom, ViewMode mode) {
    return make(thumbnails, view, sizeFor(mode), top, bottom, mode, false);
}

ThumbnailTableView* ThumbnailTableView::create(const Thumbnails& thumbnails, const Size& view,
                                               const Size& thumbnail, float top, float bottom,
                                               ViewMode mode) {
    return make(thumbnails, view, thumbnail, top, bottom, mode, false);
}

ThumbnailTableView* ThumbnailTableView::create(const Thumbnails& thumbnails, const Size& view,
                                               const Size& thumbnail, ViewMode mode) {
    return make(thumbnails, view, thumbnail, 0, 0, mode, false);
}

ThumbnailTableView* ThumbnailTableView::create(const Thumbnails& thumbnails, const Size& view,
                                               ViewMode mode) {
    return make(thumbnails, view, sizeFor(mode), 0, 0, mode, false);
}

ThumbnailTableView* ThumbnailTableView::createWithSearch(const Thumbnails& thumbnails, const Size& view,
                                                         float top, float bottom, ViewMode mode) {
    return make(thumbnails, view, sizeFor(mode), top, bottom, mode, true);
}

ThumbnailTableView* ThumbnailTableView::createWithSearch(const Thumbnails& thumbnails, const Size& view,
                                                         const Size& thumbnail, float top, float bottom,
                                                         ViewMode mode) {
    return make(thumbnails, view, thumbnail, top, bottom, mode, true);
}

ThumbnailTableView::ViewMode ThumbnailTableView::getViewMode() const {
    return cells->getViewMode();
}

void ThumbnailTableView::setViewMode(ViewMode mode) {
    if (mode == getViewMode()) return;
    cells->setViewMode(mode, sizeFor(mode));
    _updateCellPositions();
}

Thumbnail* ThumbnailTableView::thumbnailAtIndex(long index) const {
    TableViewCell* cell = cellAtIndex(index);
    ResponsiveRootNode* root = cell ? rootOf(cell) : nullptr;
    return root ? root->getChildByTag<Thumbnail*>(Cells::kThumbnailTag) : nullptr;
}

#include "Classes/View/Widget/List/ResponsiveThumbnailTableView.h"

#include "libs/Quorvane/View/List/ThumbnailSprite.h"
#include "platform/engine/base/Make.h"

#include <memory>

using engine::ColorLayer;
using engine::TableViewCell;
using Quorvane::ThumbnailSprite;

ResponsiveThumbnailTableView* ResponsiveThumbnailTableView::create(const Thumbnails& thumbnails, Size view,
                                                                   Size cell, float insetTop,
                                                                   float insetRight, float insetBottom,
                                                                   float insetLeft, Node* container,
                                                                   float topMargin) {
    auto source = std::make_unique<ResponsiveDataSource>(thumbnails, cell, insetTop, insetRight, insetBottom,
                                                         insetLeft);
    return engine::make<ResponsiveThumbnailTableView>(std::move(source), view, container, topMargin, 0.0f);
}

TableViewCell* ResponsiveThumbnailTableView::ResponsiveDataSource::tableCellAtIndex(engine::TableView* table,
                                                                                    long index) {
    Quorvane::ISimpleThumbnail* thumbnail = thumbnailAt(index);
    if (!thumbnail) return nullptr;
    auto* rows = dynamic_cast<ResponsiveRows*>(table);
    TableViewCell* cell = table->dequeueCell();
    if (!cell) cell = TableViewCell::create();
    cell->setTag(static_cast<int>(index));

    ResponsiveRootNode* root = rows->updateResponsiveRoot(cell, index);
    if (!root) {
        root = rows->createResponsiveRoot(cell, index);
        auto* picture = ThumbnailSprite::create(cellSize.width - insetRight - insetLeft,
                                                cellSize.height - insetTop - insetBottom);
        picture->ignoreAnchorPointForPosition(false);
        root->addChild(picture, 0, kThumbnailTag);
        auto* overlay = ColorLayer::create(overlayColor);
        overlay->ignoreAnchorPointForPosition(false);
        overlay->setContentSize(picture->getContentSize());
        root->addChild(overlay, 0, kOverlayTag);
    }
    const Vec2 middle = Vec2(root->getContentSize()) * 0.5f;
    Node* overlay = root->getChildByTag(kOverlayTag);
    overlay->setPosition(middle);
    overlay->setVisible(false);
    auto* picture = root->getChildByTag<ThumbnailSprite*>(kThumbnailTag);
    picture->setPosition(middle);
    picture->setVisible(true);
    picture->setImageFromFile(thumbnail->getFileName());
    return cell;
}

namespace {

void darken(TableViewCell* cell, bool on) {
    Node* root = cell->getChildByTag(ResponsiveRootNode::kTag);
    if (Node* overlay =
            root ? root->getChildByTag(ResponsiveThumbnailTableView::DataSource::kOverlayTag) : nullptr)
        overlay->setVisible(on);
}

}  // namespace

void ResponsiveThumbnailTableView::ResponsiveDataSource::tableCellHighlight(engine::TableView*,
                                                                            TableViewCell* cell) {
    darken(cell, true);
}

void ResponsiveThumbnailTableView::ResponsiveDataSource::tableCellUnhighlight(engine::TableView*,
                                                                              TableViewCell* cell) {
    darken(cell, false);
}

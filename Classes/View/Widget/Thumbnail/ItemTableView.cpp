/*
 * Lays out items as a grid and fills its cells as they come into view. create works out the
 * columns and the spacing, and the data source then delivers a cell for an index, reusing old
 * cells where it can. A cell's root holds either the standard layout or a view that the item makes
 * itself, told apart by their tags. Since a reused cell still carries its former item, every part
 * that can differ is set or removed again.
 */
#include "Classes/View/Widget/Thumbnail/ItemTableView.h"

#include "Classes/View/Widget/Thumbnail/ItemThumbnail.h"
#include "Classes/View/Widget/Thumbnail/RareStars.h"
#include "Classes/models/Item/ItemThumbnailViewModel.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

#include <algorithm>
#include <cmath>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::Number;

namespace {

constexpr int kItemTag = 100, kExtraTag = 102;
constexpr float kAbove = 10, kBelow = 10;
constexpr long long kMostCount = 999999;

// What a row left is overwritten or hidden.
void fill(UILayer* layout, const ItemThumbnailViewModel& item) {
    const long long count = item.getCount();
    // 999999 still reads "x999999"; from 1000000 on the text stays at "x999999+", which keeps it
    // short enough for a cell.
    layout->setText("count", count > kMostCount ? "x999999+" : Number::format(count, "x%lld"));
    layout->setPicture("item", item.getFileName());
    layout->setShown("timer", !item.getLimit().isUnlimited());
    layout->setShown("grayout", item.isGrayoutVisible());
    layout->setShown("limit", item.isLimitVisible());
    layout->setText("remaining", item.isLimitVisible() ? ItemThumbnail::remainingTimeOf(item) : "");
    Node* stars = layout->GetUIComponent("rarity_anchor");
    // Stars of the former item would otherwise pile up, or stay on an item that has none.
    stars->removeAllChildren();
    if (item.getAbilityType() == ItemModel::AbilityType::AccessorEnhance) {
        Node* row = RareStars::createForThumbnails(item.getRarity(), false);
        row->setAnchorPoint(Vec2(0.5f, 0.5f));
        stars->addChild(row);
    }
    // A negative number means that the item isn't selected. Zero does show.
    layout->setShown("selected_count_group", item.getNumber() >= 0);
    layout->setText("selected_count", Number::toString(item.getNumber()));
    layout->setShown("ItemCursor", item.isCursorVisible());
}

}  // namespace

// The cells share the width that the columns leave.
ItemTableView* ItemTableView::create(const Thumbnails& thumbnails, Size view, Size item, float topMargin,
                                     float bottomMargin) {
    // At least one column, even when the view is narrower than an item.
    const float columns = std::max(1.0f, std::floor(view.width / item.width));
    // A view 600 wide with items of 114 has 5 columns, a pitch of 120 and 3 left free on either
    // side of an item. Rounding down to a 114th keeps the cells together from coming out wider
    // than the view, which could cost a column.
    const float pitch = std::floor(view.width / columns * 114) / 114, beside = (pitch - item.width) / 2;
    const Size cell(item.width + 2 * beside, item.height + kAbove + kBelow);
    auto source = std::make_unique<ItemTableViewDataSource>(thumbnails, cell, kAbove, beside, kBelow, beside);
    return engine::make<ItemTableView>(std::move(source), view, nullptr, topMargin, bottomMargin);
}

Node* ItemTableView::thumbnailAtIndex(long index) {
    engine::TableViewCell* cell = cellAtIndex(index);
    ResponsiveRootNode* root = cell ? rootOf(cell) : nullptr;
    // An item with its own view has no child under this tag, so it gives null just like a cell
    // that isn't on show.
    auto* layout = root ? dynamic_cast<UILayer*>(root->getChildByTag(kItemTag)) : nullptr;
    return layout ? layout->GetUIComponent("thumb") : nullptr;
}

engine::TableViewCell* ItemTableView::ItemTableViewDataSource::tableCellAtIndex(engine::TableView* table,
                                                                                long index) {
    auto* item = dynamic_cast<ItemThumbnailViewModel*>(thumbnailAt(index));
    if (!item) return nullptr;
    auto* rows = dynamic_cast<ResponsiveRows*>(table);
    engine::TableViewCell* cell = table->dequeueCell();
    if (!cell) cell = engine::TableViewCell::create();
    cell->setTag(static_cast<int>(index));
    // A reused cell may already have a root, which is updated; a new one is made only when there
    // is none.
    ResponsiveRootNode* root = rows->updateResponsiveRoot(cell, index);
    if (!root) root = rows->createResponsiveRoot(cell, index);
    root->setEnabled(item->isTouchEnabled());
    const Vec2 middle = Vec2(root->getContentSize()) * 0.5f;

    // Removed in either case: the new item may use the standard layout or bring another view of
    // its own.
    root->removeChildByTag(kExtraTag);
    auto* layout = dynamic_cast<UILayer*>(root->getChildByTag(kItemTag));
    if (!item->useDefaultThumbnail()) {
        // The standard layout goes only when the item draws itself. Otherwise it is kept and
        // refilled, which saves reading the file for each reuse.
        if (layout) root->removeChild(layout);
        if (Node* extra = item->createExtraCell()) {
            extra->setPosition(middle);
            root->addChild(extra, 0, kExtraTag);
        }
        return cell;
    }
    if (!layout) {
        layout = CCBManager::getInstance()->readFile<UILayer>("View/ItemList.ccbi");
        if (!layout) return cell;
        // Hidden once on loading, because fill doesn't touch these two.
        for (const char* part : {"small_frame", "small_count"}) layout->setShown(part, false);
        root->addChild(layout, 0, kItemTag);
    }
    layout->setPosition(middle);
    fill(layout, *item);
    return cell;
}

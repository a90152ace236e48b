#include "Classes/View/Widget/List/ResponsiveTableView.h"

#include "platform/engine/base/Make.h"

#include <cmath>

ResponsiveTableView* ResponsiveTableView::create(engine::TableViewDataSource* source, Size view,
                                                 Node* container, float topMargin, float bottomMargin) {
    return engine::make<ResponsiveTableView>(source, view, container, topMargin, bottomMargin);
}

ResponsiveTableView* ResponsiveTableView::createWithSearch(engine::TableViewDataSource* source, Size view,
                                                           Node* container, float topMargin,
                                                           float bottomMargin) {
    ResponsiveTableView* table = create(source, view, container, topMargin, bottomMargin);
    if (table) table->initSearchBox();
    return table;
}

Vec2 ResponsiveTableView::rootPlace(Size row) const {
    return Vec2(getViewSize().width, row.height) * 0.5f;
}

engine::TableViewCell* ResponsiveTableView::cellAt(Vec2 inContainer) {
    engine::TableViewCell* cell = SearchableTable::cellAt(inContainer);
    if (!cell) return nullptr;
    const ResponsiveRootNode* root = rootOf(cell);
    if (!root) return cell;
    const float fromMiddle = inContainer.x - cell->getPositionX() - root->getPositionX();
    return std::abs(fromMiddle) <= root->getContentSize().width / 2 ? cell : nullptr;
}

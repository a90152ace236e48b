#include "Classes/View/Widget/List/ResponsiveTableView.h"

#include "platform/engine/base/Make.h"
#include "platform/engine/event/Touch.h"

#include <cmath>
#include <utility>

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
    if (!cell || !isAllowed(cell)) return nullptr;
    const ResponsiveRootNode* root = rootOf(cell);
    if (!root) return cell;
    const float fromMiddle = inContainer.x - cell->getPositionX() - root->getPositionX();
    return std::abs(fromMiddle) <= root->getContentSize().width / 2 ? cell : nullptr;
}

// ---- One row alone ----

void ResponsiveTableView::guideTo(long index, std::function<void()> tapped) {
    bringIntoSight(index);
    onlyIndex = index;
    onlyTapped = std::move(tapped);
}

void ResponsiveTableView::endGuide() {
    onlyIndex = -1;
    onlyTapped = nullptr;
}

bool ResponsiveTableView::isAllowed(const engine::TableViewCell* cell) const {
    return onlyIndex < 0 || (cell && cell->getIndex() == onlyIndex);
}

void ResponsiveTableView::ccTableViewTouchMoved(Touch* touch, Event* event) {
    if (onlyIndex < 0) SearchableTable::ccTableViewTouchMoved(touch, event);
}

void ResponsiveTableView::ccTableViewTouchEnded(Touch* touch, Event* event) {
    RefPtr<ResponsiveTableView> kept = this;
    const bool isTap = onlyTapped && touchedCell && touch && isPointInView(touch->getLocation());
    const std::function<void()> tapped = onlyTapped;
    SearchableTable::ccTableViewTouchEnded(touch, event);
    if (isTap) tapped();
}

#include "Classes/View/Widget/List/ResponsiveMultiColumnTableView.h"

#include "platform/engine/base/Make.h"

ResponsiveMultiColumnTableView* ResponsiveMultiColumnTableView::create(engine::TableViewDataSource* source,
                                                                       Size view, Node* container,
                                                                       float topMargin, float bottomMargin) {
    return engine::make<ResponsiveMultiColumnTableView>(source, view, container, topMargin, bottomMargin);
}

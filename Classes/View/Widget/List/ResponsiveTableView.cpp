#include "Classes/View/Widget/List/ResponsiveTableView.h"

#include "platform/engine/base/Make.h"

ResponsiveTableView* ResponsiveTableView::create(engine::TableViewDataSource* source, Size view,
                                                 Node* container, float topMargin, float bottomMargin) {
    auto table = RefPtr<ResponsiveTableView>::adopt(new ResponsiveTableView);
    table->fillOrder = engine::FillOrder::topDown;
    if (!table->init(source, view, container, topMargin, bottomMargin)) return nullptr;
    return engine::pooled(table);
}

ResponsiveRootNode* ResponsiveTableView::createResponsiveRoot(engine::TableViewCell* cell, long index) {
    auto* root = engine::make<ResponsiveRootNode>();
    root->setAnchorPoint(Vec2(0.5f, 0.5f));
    setIndex(root, index);
    placeRoot(root, index);
    cell->addChild(root, 0, ResponsiveRootNode::kTag);
    return root;
}

ResponsiveRootNode* ResponsiveTableView::updateResponsiveRoot(engine::TableViewCell* cell, long index) {
    auto* root = dynamic_cast<ResponsiveRootNode*>(cell->getChildByTag(ResponsiveRootNode::kTag));
    if (!root) return nullptr;
    root->stopAllActions();
    root->setScale(1);
    placeRoot(root, index);
    if (getIndex(root) != index) root->setEnabled(true);
    setIndex(root, index);
    return root;
}

void ResponsiveTableView::placeRoot(ResponsiveRootNode* root, long index) {
    const Size size = dataSource->tableCellSizeForIndex(this, index);
    root->setContentSize(size);
    root->setPosition(getViewSize().width / 2, size.height / 2);
}

#include "Classes/View/Widget/List/ListRow.h"

#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTable.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/widget/TableView.h"

#include <cassert>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

ListRow emptyRow(engine::TableView* table, long index) {
    auto* roots = dynamic_cast<ResponsiveRows*>(table);
    assert(roots && "rows are for responsive tables");
    engine::TableViewCell* cell = table->dequeueCell();
    if (!cell) cell = engine::TableViewCell::create();
    cell->setTag(static_cast<int>(index));
    ResponsiveRootNode* root = roots->updateResponsiveRoot(cell, index);
    if (!root) root = roots->createResponsiveRoot(cell, index);
    root->removeAllChildren();
    return {cell, nullptr, root};
}

ListRow listRow(engine::TableView* table, long index, const std::string& layout) {
    ListRow row = emptyRow(table, index);
    auto* content = CCBManager::getInstance()->readFile<UILayer>(layout);
    if (!content) content = UILayer::create();
    content->setPosition(Vec2(row.root->getContentSize()) * 0.5f);
    row.root->addChild(content, 0, ResponsiveRootNode::kTag);
    row.content = content;
    return row;
}

UILayer* contentOf(const engine::TableView* list, long index) {
    engine::TableViewCell* cell = index < 0 ? nullptr : list->cellAtIndex(index);
    Node* root = cell ? cell->getChildByTag(ResponsiveRootNode::kTag) : nullptr;
    return root ? dynamic_cast<UILayer*>(root->getChildByTag(ResponsiveRootNode::kTag)) : nullptr;
}

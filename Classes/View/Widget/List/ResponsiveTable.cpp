#include "Classes/View/Widget/List/ResponsiveTable.h"

#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/View/GestureCancel.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/widget/Sight.h"

#include <type_traits>
#include <utility>

using engine::TableViewCell;

namespace {

constexpr int kScrollsBeforeSound = 5;

template <class Table>
constexpr bool kIsGrid = std::is_base_of_v<Quorvane::CCMultiColumnTableView, Table>;

}  // namespace

template <class Table>
ResponsiveTable<Table>::ResponsiveTable() {
    this->fillOrder = engine::FillOrder::topDown;
}

template <class Table>
ResponsiveTable<Table>::~ResponsiveTable() = default;

// ---- The roots ----

template <class Table>
ResponsiveRootNode* ResponsiveTable<Table>::rootOf(TableViewCell* cell) {
    return dynamic_cast<ResponsiveRootNode*>(cell->getChildByTag(ResponsiveRootNode::kTag));
}

template <class Table>
void ResponsiveTable<Table>::placeRoot(ResponsiveRootNode* root, long index) {
    const Size row = this->dataSource->tableCellSizeForIndex(this, index);
    root->setContentSize(row);
    root->setPosition(rootPlace(row));
}

template <class Table>
ResponsiveRootNode* ResponsiveTable<Table>::createResponsiveRoot(TableViewCell* cell, long index) {
    auto* root = engine::make<ResponsiveRootNode>();
    root->index = index;
    root->setAnchorPoint(Vec2(0.5f, 0.5f));
    placeRoot(root, index);
    cell->addChild(root, 0, ResponsiveRootNode::kTag);
    return root;
}

template <class Table>
ResponsiveRootNode* ResponsiveTable<Table>::updateResponsiveRoot(TableViewCell* cell, long index) {
    ResponsiveRootNode* root = rootOf(cell);
    if (!root) return nullptr;
    root->stopAllActions();
    root->leaveStage();  // its glow shows what was there
    root->setScale(1);
    placeRoot(root, index);
    if (root->index == index) return root;
    root->index = index;
    root->highlighted = false;
    root->setEnabled(true);
    return root;
}

template <class Table>
void ResponsiveTable<Table>::_beforeTableCellHighlight(Quorvane::TableView*, TableViewCell* cell) {
    if (auto* root = rootOf(cell)) root->pressRow();
}

template <class Table>
void ResponsiveTable<Table>::_beforeTableCellUnhighlight(Quorvane::TableView*, TableViewCell* cell,
                                                         bool cancelled) {
    if (auto* root = rootOf(cell)) root->releaseRow(cancelled);
}

// ---- Touches ----

template <class Table>
void ResponsiveTable<Table>::onEnter() {
    Table::onEnter();
    cancelListener = Quorvane::GestureCancel::listen(
        [this](Touch* touch, Event* event) { this->onTouchCancelled(touch, event); });
    transitionListener =
        engine::CustomEventListener::create("NOTIFY_TRANSITION_START", [this](engine::CustomEvent*) {
            if (engine::isVisibleToRoot(this)) this->cancelScrolling();
        });
    this->getEventDispatcher()->addListener(transitionListener, this);
}

template <class Table>
void ResponsiveTable<Table>::onExit() {
    Quorvane::GestureCancel::stopListening(cancelListener);
    this->getEventDispatcher()->removeListener(transitionListener);
    transitionListener = nullptr;
    Table::onExit();
}

template <class Table>
bool ResponsiveTable<Table>::onTouchBegan(Touch* touch, Event* event) {
    scrollCount = 0;
    return Table::onTouchBegan(touch, event);
}

template <class Table>
void ResponsiveTable<Table>::scrollViewDidScroll(engine::ScrollView* view) {
    Table::scrollViewDidScroll(view);
    if (scrollCount++ == kScrollsBeforeSound) Quorvane::AudioManager::getInstance()->playEffect("sse_037");
}

// ---- One row alone ----

template <class Table>
void ResponsiveTable<Table>::guideTo(long index, std::function<void()> tapped) {
    if (index >= 0) bringIntoSight(index);
    onlyIndex = index;
    onlyTapped = std::move(tapped);
    if constexpr (kIsGrid<Table>) this->setLongPressEnabled(false);
}

template <class Table>
void ResponsiveTable<Table>::endGuide() {
    onlyIndex = -1;
    onlyTapped = nullptr;
    if constexpr (kIsGrid<Table>) this->setLongPressEnabled(true);
}

template <class Table>
bool ResponsiveTable<Table>::isAllowed(const TableViewCell* cell) const {
    return onlyIndex < 0 || (cell && cell->getIndex() == onlyIndex);
}

template <class Table>
TableViewCell* ResponsiveTable<Table>::cellAt(Vec2 inContainer) {
    TableViewCell* cell = Table::cellAt(inContainer);
    return isAllowed(cell) ? cell : nullptr;
}

template <class Table>
void ResponsiveTable<Table>::ccTableViewTouchMoved(Touch* touch, Event* event) {
    if (onlyIndex < 0) Table::ccTableViewTouchMoved(touch, event);
}

// Told after the delegate, who may have made other rows of these.
template <class Table>
void ResponsiveTable<Table>::onTouchEnded(Touch* touch, Event* event) {
    RefPtr<Node> kept = this;
    const bool isTap = onlyTapped && this->touchedCell && touch && this->isPointInView(touch->getLocation());
    const std::function<void()> tapped = onlyTapped;
    Table::onTouchEnded(touch, event);
    if (isTap) tapped();
}

template class ResponsiveTable<Quorvane::TableView>;
template class ResponsiveTable<Quorvane::CCMultiColumnTableView>;
template class ResponsiveTable<Quorvane::SimpleThumbnailTableView>;

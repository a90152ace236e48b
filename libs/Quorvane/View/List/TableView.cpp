/*
 * Shows rows with margins, turns touches into presses, taps or scrolling, and measures offsets
 * from the top. A touch that begins on a cell sets touchedCell; moving, scrolling, reloading or
 * lifting the finger ends that press through endPress. The touch callbacks check visibility and
 * remember the pending touch, then hand over to the ccTableView methods, which subclasses can
 * override. Cell positions have to be worked out before the content size, which is read from the
 * last of them.
 */
#include "libs/Quorvane/View/List/TableView.h"

#include "libs/Quorvane/View/List/ContentOffset.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/widget/Sight.h"

namespace Quorvane {

using engine::ScrollDirection;
using engine::TableViewCell;

namespace {

constexpr float kStillDistance = 10;

}  // namespace

TableView* TableView::create(engine::TableViewDataSource* source, Size view, Node* container, float topMargin,
                             float bottomMargin) {
    return engine::make<TableView>(source, view, container, topMargin, bottomMargin);
}

TableView::TableView() = default;
TableView::~TableView() = default;

bool TableView::init(engine::TableViewDataSource* source, Size view, Node* node, float top, float bottom) {
    if (!initWithViewSize(view, node)) return false;
    // The order matters: the positions need the source and the top margin, and the content size
    // needs the positions and the bottom margin.
    setDataSource(source);
    topMargin = top;
    bottomMargin = bottom;
    _updateCellPositions();
    _updateContentSize();
    return true;
}

// ---- Offsets ----

Vec2 TableView::getGLContentOffset() const {
    return offsetFromTop(*this);
}

void TableView::setGLContentOffset(Vec2 offset, bool animated) {
    setContentOffset(contentOffsetFor(*this, offset), animated);
}

void TableView::scrollTo(long index) {
    if (index < 0 || index >= cellCount()) return;
    const Vec2 cell = offsetFromIndex(index);
    if (direction == ScrollDirection::horizontal) return setGLContentOffset(Vec2(-cell.x, 0));
    // Cells are measured from the bottom of the container, so the cell's upper edge is turned into
    // a distance from the top. In content 1000 high, a cell at y 700 with height 100 has its edge
    // at 800 and scrolls to 200.
    const float top = cell.y + dataSource->tableCellSizeForIndex(this, index).height;
    setGLContentOffset(Vec2(-cell.x, container->getContentSize().height - top));
}

void TableView::cancelScrolling() {
    dragging = touchMoved = false;
    startDeceleration();
}

void TableView::cancelInertia() {
    // Clears the leftover distance too, so no old speed is there for a later glide.
    scrollDistance = {};
    stopDeceleration();
    relocateContainer(true);  // only content pulled beyond its end moves on
}

void TableView::scrollViewDidScroll(engine::ScrollView* view) {
    if (cellCount() == 0) return;
    // Comes before the base class handles the scroll, while the pressed cell still stands for its
    // own row.
    endPressOutOfSight();
    engine::TableView::scrollViewDidScroll(view);
    // Runs a copy, so the callback may set another one.
    if (auto callback = scrolled) callback();
}

// ---- Content ----

void TableView::reloadData() {
    // The press ends while its cell still shows the row that was pressed.
    endPress(true);
    engine::TableView::reloadData();
}

void TableView::updateContents() {
    const Vec2 before = getContentOffset();
    const bool fitted = minContainerOffset().y >= 0;
    reloadData();
    const Vec2 lowest = minContainerOffset();
    if (direction == ScrollDirection::horizontal) return setContentOffset(offsetInRange(*this, before));
    // The lowest offset shows the top. A list that fitted before is put there; another keeps its
    // offset unless that is now too low. From -300, a new lowest of -500 leaves it at -300, while
    // -200 moves it to -200.
    setContentOffset(Vec2(before.x, fitted ? lowest.y : std::max(before.y, lowest.y)));
}

void TableView::updateContentsFromTop() {
    const Vec2 before = getGLContentOffset();
    reloadData();
    setGLContentOffset(before);
}

void TableView::updateAllUsedCells() {
    // With no other free cell, each row gets its own one back.
    Vector<TableViewCell*> setAside = std::move(freeCells);
    // A copy, since updating cells may change usedIndices during the loop.
    const std::set<long> indices = usedIndices;
    for (long index : indices) {
        const bool isTouched = touchedCell && touchedCell->getIndex() == index;
        updateCellAtIndex(index);
        // If the row came back in another cell, the press moves over: the old cell is
        // unhighlighted and the new one highlighted.
        if (!isTouched || cellAtIndex(index) == touchedCell) continue;
        endPress(true);
        beginPress(cellAtIndex(index));
    }
    sortUsedCells();
    freeCells.pushBack(setAside);
}

void TableView::_updateCellPositions() {
    engine::TableView::_updateCellPositions();
    // The last position marks the end of the rows, so it moves as well. Three rows of 50 with a
    // top margin of 10 give 10, 60, 110 and 160; a bottom margin of 20 then makes the content 180
    // high.
    for (float& position : cellPositions) position += topMargin + headerOffset;
}

void TableView::_updateContentSize() {
    const bool isHorizontal = direction == ScrollDirection::horizontal;
    Size size, view = getViewSize();
    if (cellCount() > 0 && !cellPositions.empty()) {
        size = isHorizontal ? Size(cellPositions.back(), view.height)
                            : Size(view.width, cellPositions.back() + bottomMargin);
    }
    showContent(size);
}

// ---- Touches ----

void TableView::setFixedPriority(int priority) {
    // Priority 0 leaves the swallowing setting as it was.
    if (priority != 0) setSwallowsTouches(true);
    ahead.set(this, priority, false, FixedPriorityListener::replaces);
}

void TableView::beginPress(TableViewCell* cell) {
    touchedCell = cell;
    if (touchedCell) _beforeTableCellHighlight(this, touchedCell);
    // Checked again because the hook above may have ended the press.
    if (touchedCell && tableDelegate) tableDelegate->tableCellHighlight(this, touchedCell);
}

void TableView::endPressOutOfSight() {
    if (!touchedCell) return;
    const auto [first, last] = cellsInView();
    if (touchedCell->getIndex() < first || touchedCell->getIndex() > last) endPress(true);
}

void TableView::endPress(bool cancelled) {
    // Cleared before anyone is told, so a nested endPress does nothing. The local reference keeps
    // the cell alive through both calls.
    RefPtr<TableViewCell> cell = std::exchange(touchedCell, nullptr);
    if (!cell) return;
    _beforeTableCellUnhighlight(this, cell, cancelled);
    if (tableDelegate) tableDelegate->tableCellUnhighlight(this, cell);
}

bool TableView::onTouchBegan(Touch* touch, Event* event) {
    if (!engine::isVisibleToRoot(this)) return false;
    const bool taken = ccTableViewTouchBegan(touch, event);
    if (taken) pendingTouch = touch;
    return taken;
}

void TableView::onTouchMoved(Touch* touch, Event* event) {
    ccTableViewTouchMoved(touch, event);
}

void TableView::onTouchEnded(Touch* touch, Event* event) {
    pendingTouch = nullptr;
    ccTableViewTouchEnded(touch, event);
}

void TableView::onTouchCancelled(Touch* touch, Event* event) {
    pendingTouch = nullptr;
    ccTableViewTouchCancelled(touch, event);
}

void TableView::onExit() {
    // Leaving the scene cancels a touch under way, so the press doesn't outlast it. The event is
    // null here, and overrides must cope with that.
    if (RefPtr<Touch> touch = pendingTouch) onTouchCancelled(touch, nullptr);
    engine::TableView::onExit();
}

TableViewCell* TableView::cellAt(Vec2 inContainer) {
    return cellAtIndex(indexFromOffset(inContainer));
}

bool TableView::ccTableViewTouchBegan(Touch* touch, Event* event) {
    if (!engine::ScrollView::onTouchBegan(touch, event)) return false;
    // A second finger ends the press and starts none, but the touch is still taken.
    if (touches.size() != 1) {
        endPress(false);
        return true;
    }
    // Held across the event, whose listeners may change the cells.
    RefPtr<TableViewCell> cell = cellAt(container->convertToNodeSpace(touch->getLocation()));
    if (cell) getEventDispatcher()->dispatchCustomEvent("UIInputComponent::OnTouchBegan");
    beginPress(cell);
    return true;
}

void TableView::ccTableViewTouchMoved(Touch* touch, Event* event) {
    if (!touch || !touches.contains(touch)) return;
    // Measured from where the finger came down: a shift of (6, 7) is about 9.2 and is ignored,
    // while (6, 8) is exactly 10 and counts.
    if (touch->getLocation().distance(touch->getStartLocation()) < kStillDistance) return;
    const Size content = getContentSize(), view = getViewSize();
    const bool scrolls =
        (direction == ScrollDirection::vertical && content.height > view.height) ||
        (direction == ScrollDirection::horizontal && content.width > view.width) ||
        (direction == ScrollDirection::both && (content.height > view.height || content.width > view.width));
    if (scrolls) {
        engine::ScrollView::onTouchMoved(touch, event);
    } else {
        // Content that fits stays still, but the finger has moved, so the press ends below without
        // a tap.
        touchMoved = true;
    }
    if (touchMoved) endPress(true);
}

void TableView::ccTableViewTouchEnded(Touch* touch, Event* event) {
    // A hidden list must still let go of the finger.
    if (!engine::isVisibleToRoot(this)) return ccTableViewTouchCancelled(touch, event);
    if (RefPtr<TableViewCell> cell = touchedCell) {
        // Lifting outside the view is no tap, even with a cell still pressed.
        const bool isTap = touch && isPointInView(touch->getLocation());
        // The highlight goes before the delegate hears of the tap, and the local reference keeps
        // the cell alive for both.
        endPress(!isTap);
        if (isTap && tableDelegate) tableDelegate->tableCellTouched(this, cell);
    }
    engine::ScrollView::onTouchEnded(touch, event);
}

void TableView::ccTableViewTouchCancelled(Touch* touch, Event* event) {
    engine::ScrollView::onTouchCancelled(touch, event);
    endPress(true);
}

}  // namespace Quorvane

/*
 * Flows cells of differing sizes into rows and answers the table's questions about them from two
 * stores: cellRects, with one rectangle a cell, and cellPositions, with the row starts. Both hold
 * unscaled distances from the start edges, and _updateCellPositions() must fill them before the
 * content size or any index is worked out. Touches go through the base table first or last as each
 * case needs, while longPressPending tells whether the current press can still become a tap or a
 * long press.
 */
#include "libs/Quorvane/View/List/CCMultiColumnTableView.h"

#include "libs/Quorvane/View/List/ContentOffset.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/widget/Sight.h"

#include <algorithm>

namespace Quorvane {

using engine::ScrollDirection;
using engine::TableViewCell;

CCMultiColumnTableView* CCMultiColumnTableView::create(engine::TableViewDataSource* source, Size view,
                                                       Node* container, float topMargin, float bottomMargin) {
    return engine::make<CCMultiColumnTableView>(source, view, container, topMargin, bottomMargin);
}

bool CCMultiColumnTableView::init(engine::TableViewDataSource* source, Size view, Node* node, float top,
                                  float bottom) {
    if (!initWithViewSize(view, node)) return false;
    setContentSize(Size());  // so that the first layout begins at the top
    setDataSource(source);
    topMargin = top;
    bottomMargin = bottom;
    // Positions come first, because the content size is read from the last cell's rectangle.
    _updateCellPositions();
    _updateContentSize();
    return true;
}

// ---- Layout ----

// Written for rows. A horizontal table is the same with the axes swapped: its rows are columns.
void CCMultiColumnTableView::_updateCellPositions() {
    const bool isHorizontal = direction == ScrollDirection::horizontal;
    const Size view = getViewSize();
    // Cells are measured in the container's own units: a view 600 wide with the container at scale
    // 2 has room for 300.
    const float room =
        isHorizontal ? view.height / container->getScaleY() : view.width / container->getScaleX();

    cellRects.clear();
    float rowStart = topMargin + headerOffset, rowHeight = 0, x = 0;
    cellPositions.assign(1, rowStart);
    std::size_t firstInRow = 0;
    auto closeRow = [&] {
        // Half of what the row left free: with a room of 300 and two cells of 120, x is 240 and
        // both move by 30. The loop also runs for a shift of 0, since it carries firstInRow on to
        // the next row.
        const float shift = centerRows ? (room - x) * 0.5f : 0;
        for (; firstInRow < cellRects.size(); ++firstInRow) {
            Vec2& origin = cellRects[firstInRow].origin;
            (isHorizontal ? origin.y : origin.x) += shift;
        }
    };
    for (long i = 0, count = cellCount(); i < count; ++i) {
        const Size cell = dataSource->tableCellSizeForIndex(this, i);
        const float width = isHorizontal ? cell.height : cell.width;
        // With a room of 300 and cells of 120, the third would end at 360 and opens a new row. A
        // cell wider than the room still gets placed, in a row of its own. The old row must be
        // closed before x is reset, as the centring needs its width.
        if (x + width > room) {
            closeRow();
            rowStart += rowHeight;
            cellPositions.push_back(rowStart);
            x = rowHeight = 0;
        }
        cellRects.emplace_back(isHorizontal ? Vec2(rowStart, x) : Vec2(x, rowStart), cell);
        x += width;
        rowHeight = std::max(rowHeight, isHorizontal ? cell.width : cell.height);
    }
    // No further cell comes to close the last row.
    closeRow();
}

void CCMultiColumnTableView::_updateContentSize() {
    // Content that fitted stood at the top, and stays there when it grows.
    const bool fitted = minContainerOffset().y >= 0;
    // Without cells there is no last rectangle to read.
    if (cellRects.empty()) return setContentSize(Size());
    const Size view = getViewSize();
    const Rect& last = cellRects.back();
    if (direction == ScrollDirection::horizontal) {
        setContentSize(Size(last.getMaxX() + bottomMargin, view.height / container->getScaleY()));
    } else {
        setContentSize(Size(view.width / container->getScaleX(), last.getMaxY() + bottomMargin));
    }
    Vec2 offset = getContentOffset();
    // In a view 400 high, content growing from 300 to 1000 makes the lowest offset -600, and
    // taking that value shows the top. Content that was already scrolling keeps its offset,
    // clamped: at -500, shrinking from 1000 to 700 brings it to -300.
    if (fitted) offset.y = minContainerOffset().y;
    setContentOffset(offsetInRange(*this, offset));
}

long CCMultiColumnTableView::searchIndex(Vec2 distance) {
    // A point in a margin or in the free space beside a row belongs to no cell and gives -1.
    auto found = std::find_if(cellRects.begin(), cellRects.end(),
                              [=](const Rect& cell) { return cell.containsPoint(distance); });
    return found == cellRects.end() ? -1 : static_cast<long>(found - cellRects.begin());
}

Vec2 CCMultiColumnTableView::offsetOfIndex(long index) {
    if (index < 0 || index >= static_cast<long>(cellRects.size())) return {};
    return cellRects[static_cast<std::size_t>(index)].origin;
}

// How many cells belong to rows that start before this distance.
long CCMultiColumnTableView::cellsBefore(float distance) const {
    const bool isHorizontal = direction == ScrollDirection::horizontal;
    // The binary search relies on row starts that don't decrease from cell to cell; centring
    // leaves them alone, as it shifts cells across the rows. A row starting exactly at the
    // distance isn't counted: with three cells at 0 and two at 50, a distance of 50 gives 3 and 51
    // gives 5.
    auto end = std::lower_bound(cellRects.begin(), cellRects.end(), distance, [=](const Rect& cell, float d) {
        return (isHorizontal ? cell.origin.x : cell.origin.y) < d;
    });
    return static_cast<long>(end - cellRects.begin());
}

long CCMultiColumnTableView::endIndexForOffset(Vec2 point) {
    if (direction == ScrollDirection::horizontal) return cellsBefore(point.x) - 1;
    // Cell rectangles count from the top here, while the point's y counts from the container's
    // bottom.
    if (fillOrder == engine::FillOrder::topDown) point.y = container->getContentSize().height - point.y;
    return cellsBefore(point.y) - 1;
}

// Whole rows: all cells of a row that meets the view.
std::pair<long, long> CCMultiColumnTableView::cellsInView() {
    const auto [from, to] = stretchInView();
    // Finds the first row that starts beyond the view's near edge and steps back to the one before
    // it. With starts 0, 50 and 100 and an edge at 60, that is the row at 50. A table without
    // cells gives the range 0 to -1, which is empty.
    auto row = std::upper_bound(cellPositions.begin(), cellPositions.end(), from);
    if (row != cellPositions.begin()) --row;
    return {row == cellPositions.end() ? 0 : cellsBefore(*row), cellsBefore(to) - 1};
}

void CCMultiColumnTableView::scrollViewDidScroll(engine::ScrollView* view) {
    endPressOutOfSight();
    engine::TableView::scrollViewDidScroll(view);
}

// ---- Touches ----

bool CCMultiColumnTableView::onTouchBegan(Touch* touch, Event* event) {
    const bool taken = TableView::onTouchBegan(touch, event);
    if (!taken) return false;
    stopLongPress();
    // The base has set touchedCell by now. Without long presses the tap isn't reported from here.
    if (!touchedCell || !knowsLongPress) return true;
    // Set even when long presses are switched off, because onTouchEnded() reads it as "still a
    // tap"; then no timer runs, and a long hold ends as a tap.
    longPressPending = true;
    if (longPressEnabled) scheduleOnce(&CCMultiColumnTableView::longPressed, longPressDelay);
    return true;
}

void CCMultiColumnTableView::onTouchMoved(Touch* touch, Event* event) {
    TableView::onTouchMoved(touch, event);
    // Once the base has let go of the cell, the press can be neither a tap nor a long press.
    if (!touchedCell) stopLongPress();
}

void CCMultiColumnTableView::onTouchEnded(Touch* touch, Event* event) {
    // Keeps the cell alive while the tap handler runs, whatever that does to the table.
    RefPtr<TableViewCell> held = touchedCell;
    if (longPressPending) tapTouchedCell(touch);
    stopLongPress();
    TableView::onTouchEnded(touch, event);
}

void CCMultiColumnTableView::onTouchCancelled(Touch* touch, Event* event) {
    TableView::onTouchCancelled(touch, event);
    stopLongPress();
}

void CCMultiColumnTableView::tapTouchedCell(Touch* touch) {
    auto* delegate = dynamic_cast<CCMultiColumnTableViewDelegate*>(tableDelegate);
    // Letting go outside the view, or while the table is hidden, is no tap.
    if (!delegate || !touchedCell || !touch || !isPointInView(touch->getLocation()) ||
        !engine::isVisibleToRoot(this))
        return;
    // The handler may reload the table or close its screen; the tap is a tap all the same.
    TableViewCell* cell = std::exchange(touchedCell, nullptr);
    const long index = cell->getIndex();
    delegate->tableCellTapped(this, cell);
    // Put back for TableView::onTouchEnded(), which runs next. If the handler gave the cell
    // another index or took the table off the screen, the press is ended at once instead.
    touchedCell = cell;
    if (cell->getIndex() != index || !isRunning()) endPress(false);
}

void CCMultiColumnTableView::stopLongPress() {
    if (std::exchange(longPressPending, false)) unschedule(&CCMultiColumnTableView::longPressed);
}

void CCMultiColumnTableView::longPressed(float) {
    // Cleared first, so that letting go later doesn't count as a tap as well.
    longPressPending = false;
    RefPtr<CCMultiColumnTableView> self = this;  // the handlers may close the screen
    // The reference is taken before endPress(), and both handlers get this same cell.
    RefPtr<TableViewCell> cell = touchedCell;
    if (!cell) return;
    endPress(false);
    // Every delegate hears of the touch, and the long tap follows for those of the grid's own
    // type. The member is read again in between, so a handler that clears the delegate stops the
    // second call.
    if (tableDelegate) tableDelegate->tableCellTouched(this, cell);
    if (auto* delegate = dynamic_cast<CCMultiColumnTableViewDelegate*>(tableDelegate))
        delegate->tableCellLongTapped(this, cell);
}

}  // namespace Quorvane

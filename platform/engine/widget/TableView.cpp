/*
 * Shows a long list with cells only for the rows in view. Row sizes are summed into cellPositions,
 * from which the content size, each cell's place and the visible range are derived. The table is
 * its own scroll delegate: a scroll arrives in scrollViewDidScroll, which moves cells outside the
 * view to freeCells and asks the data source for the absent ones, and the source can take a free
 * cell through dequeueCell. Scrolling does not measure rows again, so a change in their number or
 * size needs reloadData.
 */
#include "platform/engine/widget/TableView.h"

#include "platform/engine/base/Make.h"

#include <algorithm>

namespace engine {

namespace {

// Free cells beyond this many are dropped when the data source makes new ones instead of reusing them.
constexpr std::size_t kMostUnwantedCells = 32;

}  // namespace

TableView* TableView::create(TableViewDataSource* source, Size view, Node* container) {
    auto table = RefPtr<TableView>::adopt(new TableView());
    if (!table->initWithViewSize(view, container)) return nullptr;
    pooled(table);
    table->setDataSource(source);
    // Positions come first: the content size is their last entry, and setting the offset
    // afterwards may already ask for cells.
    table->_updateCellPositions();
    table->_updateContentSize();
    return table;
}

TableView::TableView() = default;
TableView::~TableView() = default;

bool TableView::initWithViewSize(Size view, Node* node) {
    if (!ScrollView::initWithViewSize(view, node)) return false;
    direction = ScrollDirection::vertical;
    setScrollDelegate(this);
    return true;
}

void TableView::setVerticalFillOrder(FillOrder order) {
    if (order == fillOrder) return;
    fillOrder = order;
    if (!usedCells.empty()) reloadData();
}

void TableView::setDirection(ScrollDirection value) {
    ScrollView::setDirection(value);
    if (value == ScrollDirection::none || isHorizontal() == laidOutHorizontally) return;
    laidOutHorizontally = isHorizontal();
    if (!usedCells.empty()) reloadData();
}

long TableView::cellCount() {
    return dataSource ? dataSource->numberOfCellsInTableView(this) : 0;
}

void TableView::reloadData() {
    // Makes showContent see a new direction and put the table back at its start.
    lastDirection = ScrollDirection::none;
    // In order, so that each row gets its own cell back from a data source that reuses them.
    sortUsedCells();
    while (!usedCells.empty()) recycleCell(usedCells.front());
    _updateCellPositions();
    _updateContentSize();
    // If the offset set above has already filled the view, this pass finds those indices in use
    // and creates no second cell for them.
    if (cellCount() > 0) scrollViewDidScroll(this);
}

TableViewCell* TableView::cellAtIndex(long index) const {
    if (!usedIndices.count(index)) return nullptr;
    for (TableViewCell* cell : usedCells) {
        if (cell->getIndex() == index) return cell;
    }
    return nullptr;
}

void TableView::updateCellAtIndex(long index) {
    TableViewCell* cell = cellAtIndex(index);
    if (!cell) return;
    // Recycled first, so that the data source can be given this very cell again when no other is
    // free.
    recycleCell(cell);
    if (index < cellCount()) createCell(index);
}

TableViewCell* TableView::dequeueCell() {
    if (freeCells.empty()) return nullptr;
    TableViewCell* cell = freeCells.front();
    // Erasing drops the list's reference; the autorelease keeps the cell alive until the data
    // source has handed it back.
    cell->retain();
    cell->autorelease();
    freeCells.erase(0);
    return cell;
}

void TableView::createCell(long index) {
    std::size_t freeBefore = freeCells.size();
    RefPtr<TableViewCell> cell = dataSource->tableCellAtIndex(this, index);
    if (!cell) return;
    // An unchanged count means that the data source took no free cell. With 33 free before and
    // after, the oldest is dropped, unless it is the one being touched.
    if (freeBefore > kMostUnwantedCells && freeCells.size() == freeBefore &&
        freeCells.front() != touchedCell) {
        freeCells.erase(0);
    }
    placeCell(index, cell);
    if (cell->getParent() != container) {
        cell->removeFromParentAndCleanup(true);
        container->addChild(cell);
    }
    usedCells.pushBack(cell);
    usedIndices.insert(index);
    // The new cell went to the end, which is the wrong place when scrolling back towards lower
    // rows.
    usedCellsUnsorted = true;
}

// The cell stays alive in the free list, so a press on it never dangles.
void TableView::recycleCell(TableViewCell* cell) {
    // Joins the free list before it leaves the used one, so that some list holds it throughout.
    // Its index must be read for usedIndices before it is reset.
    freeCells.pushBack(cell);
    usedCells.eraseObject(cell);
    usedIndices.erase(cell->getIndex());
    cell->setIndex(-1);
    if (cell->getParent() == container) container->removeChild(cell, true);
}

void TableView::placeCell(long index, TableViewCell* cell) {
    cell->setIndex(index);
    cell->setAnchorPoint(Vec2());
    cell->setPosition(offsetFromIndex(index));
}

void TableView::sortUsedCells() {
    if (!std::exchange(usedCellsUnsorted, false)) return;
    std::sort(usedCells.begin(), usedCells.end(),
              [](const TableViewCell* a, const TableViewCell* b) { return a->getIndex() < b->getIndex(); });
}

void TableView::_updateCellPositions() {
    long count = cellCount();
    // One entry more than there are rows: heights of 40, 60 and 50 give 0, 40, 100, 150. Row i
    // reaches from entry i to entry i + 1.
    cellPositions.assign(static_cast<std::size_t>(count) + 1, 0.0f);
    float position = 0;
    for (long i = 0; i < count; ++i) {
        Size size = dataSource->tableCellSizeForIndex(this, i);
        position += isHorizontal() ? size.width : size.height;
        cellPositions[static_cast<std::size_t>(i) + 1] = position;
    }
}

void TableView::_updateContentSize() {
    Size size, view = getViewSize();
    if (cellCount() > 0 && !cellPositions.empty()) {
        size =
            isHorizontal() ? Size(cellPositions.back(), view.height) : Size(view.width, cellPositions.back());
    }
    showContent(size);
}

void TableView::showContent(const Size& size) {
    setContentSize(size);
    ScrollDirection laidOut = direction == ScrollDirection::none ? ScrollDirection::vertical : direction;
    if (laidOut == lastDirection) return;
    lastDirection = laidOut;
    // Reached only after a reload or a change of direction, so a mere change of size keeps the
    // place. A vertical table starts at its upper end: -300 for 500 points of content in a
    // 200-point view.
    setContentOffset(isHorizontal() ? Vec2() : Vec2(0, minContainerOffset().y));
}

long TableView::searchIndex(Vec2 distance) {
    float value = isHorizontal() ? distance.x : distance.y;
    if (cellPositions.size() < 2 || value < cellPositions.front() || value > cellPositions.back()) return -1;
    // With positions 0, 40, 100, 150 a value of 40 belongs to row 1, since a border counts for the
    // row that begins there.
    auto after = std::upper_bound(cellPositions.begin(), cellPositions.end(), value);
    long index = static_cast<long>(after - cellPositions.begin()) - 1;
    return std::min(index, static_cast<long>(cellPositions.size()) - 2);  // the end belongs to the last cell
}

// Gives the visible part in the units of cellPositions, with the container's scale taken out.
// Top-down rows are measured from the upper edge: 500 points of content at offset -300 in a
// 200-point view show 300 to 500 from below, which is 0 to 200.
std::pair<float, float> TableView::stretchInView() const {
    Vec2 offset = getContentOffset();
    Size view = getViewSize();
    if (isHorizontal()) {
        float scale = container->getScaleX();
        return {-offset.x / scale, (view.width - offset.x) / scale};
    }
    float scale = container->getScaleY(), low = -offset.y / scale, high = (view.height - offset.y) / scale;
    if (fillOrder == FillOrder::bottomUp) return {low, high};
    float height = container->getContentSize().height;
    return {height - high, height - low};
}

// Rows that only touch the edge are left out: with rows of 50 points, the stretch 50 to 150 gives
// rows 1 and 2. Content pulled past its end can give a last index one too high, which the caller
// limits.
std::pair<long, long> TableView::cellsInView() {
    auto [from, to] = stretchInView();
    auto first = std::upper_bound(cellPositions.begin(), cellPositions.end(), from);
    auto end = std::lower_bound(cellPositions.begin(), cellPositions.end(), to);
    return {std::max(static_cast<long>(first - cellPositions.begin()) - 1, 0L),
            static_cast<long>(end - cellPositions.begin()) - 1};
}

Vec2 TableView::offsetOfIndex(long index) {
    if (cellPositions.empty()) return {};
    long last = static_cast<long>(cellPositions.size()) - 1;
    float position = cellPositions[static_cast<std::size_t>(std::clamp(index, 0L, last))];
    return isHorizontal() ? Vec2(position, 0) : Vec2(0, position);
}

long TableView::indexFromOffset(Vec2 point) {
    if (fillOrder == FillOrder::topDown) point.y = container->getContentSize().height - point.y;
    long index = searchIndex(point);
    // The data source may have fewer rows by now than cellPositions was built for.
    return index < cellCount() ? index : -1;
}

Vec2 TableView::offsetFromIndex(long index) {
    Vec2 offset = offsetOfIndex(index);
    if (fillOrder == FillOrder::topDown) {
        float height = dataSource ? dataSource->tableCellSizeForIndex(this, index).height : 0;
        // The anchor is the cell's lower left corner, so its own height comes off too. In 150
        // points of content, a first row 40 high lies at y = 110.
        offset.y = container->getContentSize().height - offset.y - height;
    }
    return offset;
}

void TableView::scrollViewDidScroll(ScrollView*) {
    if (cellCount() == 0) return;
    if (tableDelegate) tableDelegate->scrollViewDidScroll(this);

    // Worked out after the delegate's call, which may itself have moved the table.
    auto [first, last] = cellsInView();
    showCells(first, std::min(last, cellCount() - 1));
}

void TableView::showCells(long first, long last) {
    // Once sorted, the cells to recycle lie at the two ends, and the loops can stop at the first
    // one that stays.
    sortUsedCells();
    while (!usedCells.empty() && usedCells.front()->getIndex() < first) recycleCell(usedCells.front());
    while (!usedCells.empty() && usedCells.back()->getIndex() > last) recycleCell(usedCells.back());
    for (long i = first; i <= last; ++i) {
        if (!usedIndices.count(i)) createCell(i);
    }
}

void TableView::scrollViewDidZoom(ScrollView*) {
    // The cells are already up to date, because zoomAround sets the offset before it reports the
    // zoom.
    if (tableDelegate) tableDelegate->scrollViewDidZoom(this);
}

}  // namespace engine

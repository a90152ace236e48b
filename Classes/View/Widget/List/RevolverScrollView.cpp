#include "Classes/View/Widget/List/RevolverScrollView.h"

#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/Touch.h"

#include <algorithm>
#include <cmath>
#include <utility>

using engine::TableViewCell;

namespace {

constexpr double kPi = 3.14159265358979323846;
constexpr float kRadius = 160, kMargin = 200;
constexpr float kFarthest = static_cast<float>(kRadius * kPi);  // of a row's middle from the wheel's
constexpr double kFarthestAngle = 120, kHiddenAngle = 100;
constexpr float kHiddenDistance = static_cast<float>(kRadius * kPi * kHiddenAngle / kFarthestAngle);
constexpr float kCenterBelowMiddle = 24;
constexpr float kDragFactor = 1.2f, kSlowdown = 0.85f, kSlowest = 5;
constexpr int kTapTag = 100;

}  // namespace

RevolverScrollView* RevolverScrollView::create(engine::TableViewDataSource* source, Size view,
                                               Node* container, float topMargin, float bottomMargin) {
    auto* made = engine::make<RevolverScrollView>(source, view, container, topMargin, bottomMargin);
    if (made) made->setBounceable(false);
    return made;
}

void RevolverScrollView::setIsRevolver(bool on) {
    isRevolver = on;
    topMargin = bottomMargin = on ? kMargin : 0;
    reloadData();
    updateCellToRevolver();
}

// Another list may stand there now.
void RevolverScrollView::reloadData() {
    centerIndex = selectedIndex = -1;
    ResponsiveTableView::reloadData();
}

// ---- The wheel ----

void RevolverScrollView::scrollViewDidScroll(engine::ScrollView* view) {
    ResponsiveTableView::scrollViewDidScroll(view);
    updateCellToRevolver();
}

void RevolverScrollView::updateCellToRevolver() {
    if (!getParent()) return;
    const Vector<TableViewCell*> cells = usedCells;  // a listener may reload
    for (TableViewCell* cell : cells) {
        if (cell->getIndex() >= 0 && placeOnWheel(cell)) reportCenter(cell->getIndex());
    }
}

void RevolverScrollView::placeCell(long index, TableViewCell* cell) {
    ResponsiveTableView::placeCell(index, cell);
    if (getParent()) placeOnWheel(cell);
}

// True for a row in the middle.
bool RevolverScrollView::placeOnWheel(TableViewCell* cell) {
    const Size row = dataSource->tableCellSizeForIndex(this, cell->getIndex());
    const Vec2 place = offsetFromIndex(cell->getIndex());
    // In the view's own space: on a screen that is just popping up the world has no room.
    const float wheel = getViewSize().height / 2 - kCenterBelowMiddle;
    const float middle = container->getPositionY() + place.y + row.height / 2;
    const float distance = std::clamp(middle - wheel, -kFarthest, kFarthest);
    const double degrees = distance * 120 / (kRadius * kPi), angle = degrees * kPi / 180;
    const auto scale = static_cast<float>((1 + std::cos(angle)) / 2);

    if (isRevolver) {
        // Where the drum shows the row's middle; the row shrinks about it.
        const auto drawn = static_cast<float>(kRadius * std::sin(angle));
        const Vec2 shrunk = rootPlace(row) * (1 - scale);
        cell->setScale(std::abs(degrees) > kHiddenAngle ? 0 : scale);
        cell->setPosition(place + shrunk + Vec2(0, drawn - distance));
        cell->setLocalZOrder(static_cast<int>(100 * scale));
    } else {
        cell->setScale(1);
        cell->setPosition(place);
    }
    return scale > 0.99f;
}

void RevolverScrollView::reportCenter(long index) {
    if (std::exchange(centerIndex, index) == index) return;
    if (auto* listener = dynamic_cast<RevolverScrollViewDalegate*>(tableDelegate))
        listener->onCenterCellChanged(static_cast<int>(centerIndex));
}

// Rows stand closer together than in a plain list, so more of them are in sight.
std::pair<long, long> RevolverScrollView::cellsInView() {
    if (!isRevolver) return ResponsiveTableView::cellsInView();
    const auto [from, to] = stretchInView();
    const float center = (from + to) / 2 + kCenterBelowMiddle;
    auto first = std::upper_bound(cellPositions.begin(), cellPositions.end(), center - kHiddenDistance);
    auto end = std::lower_bound(cellPositions.begin(), cellPositions.end(), center + kHiddenDistance);
    return {std::max(static_cast<long>(first - cellPositions.begin()) - 1, 0L),
            static_cast<long>(end - cellPositions.begin()) - 1};
}

// The topmost row drawn there.
TableViewCell* RevolverScrollView::cellAt(Vec2 inContainer) {
    if (!isRevolver) return ResponsiveTableView::cellAt(inContainer);
    TableViewCell* top = nullptr;
    for (TableViewCell* cell : usedCells) {
        const Size row = dataSource->tableCellSizeForIndex(this, cell->getIndex());
        const Size picture(row.width, drawnHeight > 0 ? drawnHeight : row.height);
        const Vec2 corner = (rootPlace(row) - Vec2(picture) * 0.5f) * cell->getScale();
        const Rect drawn(cell->getPosition() + corner, picture * cell->getScale());
        if (cell->getScale() > 0 && drawn.containsPoint(inContainer) &&
            (!top || cell->getLocalZOrder() > top->getLocalZOrder()))
            top = cell;
    }
    return isAllowed(top) ? top : nullptr;
}

// ---- Coming to rest ----

void RevolverScrollView::setIndex(long index, bool animated) {
    float above = 0;
    for (long i = 0; i < std::min(index, lastIndex()); ++i)
        above += dataSource->tableCellSizeForIndex(this, i).height;
    setGLContentOffset(Vec2(getGLContentOffset().x, above), animated);
}

void RevolverScrollView::stopCenterCell(float speed) {
    if (centerIndex < 0) return;
    long index = centerIndex;
    const TableViewCell* center = cellAtIndex(index);
    if (!center || center->getScale() <= 0.98f) index += speed > 0 ? 1 : -1;
    setIndex(std::clamp(index, 0L, std::max(lastIndex(), 0L)), true);
}

void RevolverScrollView::decelerate(float seconds) {
    if (!isRevolver) return ResponsiveTableView::decelerate(seconds);
    if (dragging) return stopDeceleration();
    const Vec2 moved = getContentOffset() + scrollDistance;
    setContentOffset(moved);
    scrollDistance *= kSlowdown;
    const bool isSlow = std::abs(scrollDistance.x) <= kSlowest && std::abs(scrollDistance.y) <= kSlowest;
    const bool isAtEnd = moved.y <= minInset.y || moved.y >= maxInset.y ||
                         (centerIndex <= 0 && scrollDistance.y < 0) ||
                         (centerIndex >= lastIndex() && scrollDistance.y > 0);
    if (!isSlow && !isAtEnd) return;
    stopDeceleration();
    stopCenterCell(scrollDistance.y);
}

// ---- Touches ----

void RevolverScrollView::ccTableViewTouchMoved(Touch* touch, Event* event) {
    const Vec2 before = getContentOffset();
    ResponsiveTableView::ccTableViewTouchMoved(touch, event);
    if (!dragging || getContentOffset() == before) return;
    selectedIndex = -1;
    if (!isRevolver) return;
    setContentOffset(getContentOffset() + scrollDistance * (kDragFactor - 1));
    scrollDistance *= kDragFactor;
}

void RevolverScrollView::ccTableViewTouchEnded(Touch* touch, Event* event) {
    ResponsiveRootNode* root = touchedCell ? rootOf(touchedCell) : nullptr;
    if (root && root->isEnabled()) {
        selectedIndex = touchedCell->getIndex();
        stopActionByTag(kTapTag);
        auto* bring = engine::Sequence::create(
            engine::DelayTime::create(0.01f),
            engine::CallFunc::create([this, index = selectedIndex] { setIndex(index, true); }));
        bring->setTag(kTapTag);
        runAction(bring);
    }
    ResponsiveTableView::ccTableViewTouchEnded(touch, event);
}

void RevolverScrollView::onEnter() {
    ResponsiveTableView::onEnter();
    updateCellToRevolver();
}

// Whoever comes back finds the row that was tapped, or the one to which the wheel was turned.
void RevolverScrollView::onExit() {
    stopActionByTag(kTapTag);
    const long index = selectedIndex < 0 && isRevolver ? centerIndex : selectedIndex;
    if (index >= 0) setIndex(std::min(index, lastIndex()), false);
    ResponsiveTableView::onExit();
}

/*
 * Scrolls a container of content inside a fixed view, and drops finger moves when canScroll finds
 * nothing to scroll. Touches go through the base class, or also through a fixed-priority listener,
 * and both share one swallow setting. The view acts as its own delegate while a scrolled callback
 * is set. Offsets pass through shared helpers that count from the top, and drawing is skipped
 * while an enclosing scroll view hides this one.
 */
#include "libs/Quorvane/View/List/ScrollView.h"

#include "libs/Quorvane/View/List/ContentOffset.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/Touch.h"

namespace Quorvane {

using engine::ScrollDirection;

ScrollView* ScrollView::create() {
    return engine::make<ScrollView>();
}

ScrollView* ScrollView::create(Size view, Node* container) {
    auto scroll = RefPtr<ScrollView>::adopt(new ScrollView);
    if (!scroll->initWithViewSize(view, container)) return nullptr;
    return engine::pooled(scroll);
}

// ---- Touches ----

void ScrollView::setFixedPriority(int priority) {
    ahead.set(this, priority, true, FixedPriorityListener::firstStays);
}

void ScrollView::setSwallowsTouches(bool on) {
    ahead.setSwallowsTouches(on);
    engine::ScrollView::setSwallowsTouches(on);
}

bool ScrollView::isSwallowsTouches() const {
    if (ahead.isSet()) return ahead.isSwallowsTouches();
    return touchListener && touchListener->isSwallowTouches();
}

// A zoom limit other than 1 counts as scrollable whatever the sizes. Otherwise content must be
// strictly larger: 320x900 in a 320x480 view moves vertically but not horizontally.
bool ScrollView::canScroll() const {
    if (minScale != 1 || maxScale != 1) return true;
    const Size content = getContentSize(), view = getViewSize();
    const bool isHigher = content.height > view.height, isWider = content.width > view.width;
    switch (direction) {
        case ScrollDirection::vertical:
            return isHigher;
        case ScrollDirection::horizontal:
            return isWider;
        case ScrollDirection::both:
            return isHigher || isWider;
        case ScrollDirection::none:
            break;
    }
    return false;
}

void ScrollView::onTouchMoved(Touch* touch, Event* event) {
    if (canScroll()) engine::ScrollView::onTouchMoved(touch, event);
}

void ScrollView::cancelScrolling() {
    dragging = touchMoved = false;
    touches.clear();
    startDeceleration();
}

// ---- Offsets ----

void ScrollView::setScrolledCallback(std::function<void()> callback) {
    scrolled = std::move(callback);
    // Tests the member, because the parameter has just been moved from. An empty callback clears
    // the delegate.
    setScrollDelegate(scrolled ? this : nullptr);
}

void ScrollView::scrollViewDidScroll(engine::ScrollView*) {
    // Runs a copy, so the callback may replace itself.
    if (auto callback = scrolled) callback();
}

Vec2 ScrollView::getGLContentOffset() const {
    return offsetFromTop(*this);
}

void ScrollView::setGLContentOffset(Vec2 offset, bool animated) {
    setContentOffset(contentOffsetFor(*this, offset), animated);
}

// ---- Drawing ----

// Whether a scroll view around this one shows any of it.
bool ScrollView::isInEnclosingView() const {
    // The box starts in the parent's space, and each step up converts it to the next one. The
    // nearest scroll view decides.
    Rect place = getBoundingBox();
    for (const Node* above = getParent(); above; above = above->getParent()) {
        if (auto outer = dynamic_cast<const ScrollView*>(above))
            return place.intersectsRect(Rect({}, outer->getViewSize()));
        place = above->getNodeToParentTransform().transform(place);
    }
    return true;
}

void ScrollView::visit() {
    if (isStoredVisible() && isInEnclosingView()) engine::ScrollView::visit();
}

}  // namespace Quorvane

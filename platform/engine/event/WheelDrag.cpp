/*
 * Plays fingers for a mouse wheel: turn sets how far they should get and starts a drag or pinch if
 * none fits, step walks them there over several frames, and stop lifts them with a cancel. They
 * pass through the same Fingers object as real ones, so start refuses while a finger is down.
 */
#include "platform/engine/event/WheelDrag.h"

#include "platform/engine/event/Fingers.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/View.h"
#include "platform/engine/widget/ScrollView.h"
#include "platform/engine/widget/Sight.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr int kFinger = -1, kSecondFinger = -2;  // no real finger has these ids
constexpr float kPointsPerNotch = 60;
constexpr float kZoomPerNotch = 1.15f;
constexpr float kPinchStart = 40;
constexpr float kPointsPerFrame = 12;  // at least; longer ways are taken in growing steps
constexpr double kPauseSeconds = 0.15;

// The topmost one that a finger at the point could scroll.
ScrollView* scrollViewAt(Node* node, Vec2 point) {
    if (!node || !node->isVisible()) return nullptr;
    const Vector<Node*>& children = node->getChildren();
    // Children are searched from the last drawn back, before the node itself, so an inner scroll
    // view wins over the one around it.
    for (std::size_t i = children.size(); i > 0; --i) {
        if (ScrollView* found = scrollViewAt(children[i - 1], point)) return found;
    }
    auto* view = dynamic_cast<ScrollView*>(node);
    bool scrolls = view && view->isTouchEnabled() && view->getDirection() != ScrollDirection::none;
    return scrolls && view->isPointInView(point) && isInSight(view, point) ? view : nullptr;
}

// Scroll views let the first step of a drag pass without moving, and lists want ten points to tell it from a
// tap.
float firstStep() {
    View* view = Director::getInstance()->getView();
    // At scale 1 this gives 11 points; at scale 0.5 the 7 become 14, and the step is 15.
    return std::max(10.0f, 7.0f / (view ? view->getScale() : 1)) + 1;
}

}  // namespace

void WheelDrag::turn(Vec2 point, float notches, bool pinch) {
    if (notches == 0) return;
    pinch = pinch && fingers.isMultipleEnabled();
    // A drag goes on while the wheel keeps its direction, and turning back starts a new one. A
    // pinch goes on both ways, since its distance can shrink as well as grow.
    bool goesOn = kind == (pinch ? Kind::pinch : Kind::drag) && (pinch || notches * wanted > 0);
    if (!goesOn) {
        stop();
        start(point, notches, pinch);
    }
    if (kind == Kind::drag) wanted += notches * kPointsPerNotch;
    // Multiplied, so that turning back by as much restores the distance: two notches make 40 into
    // 52.9, and two back make it 40 again.
    if (kind == Kind::pinch) wanted *= std::pow(kZoomPerNotch, notches);
    lastTurn = Director::getInstance()->frameClock();
}

void WheelDrag::start(Vec2 point, float notches, bool pinch) {
    ScrollView* view = scrollViewAt(Director::getInstance()->getRunningScene(), point);
    if (!view || fingers.isAnyDown()) return;
    origin = point;
    if (pinch) {
        Vec2 half(kPinchStart / 2, 0);
        // Both fingers have to land in the view, 20 points to either side of the pointer.
        if (!view->isPointInView(point - half) || !view->isPointInView(point + half)) return;
        kind = Kind::pinch;
        reached = wanted = kPinchStart;
        fingers.began(kFinger, point - half);
        fingers.began(kSecondFinger, point + half);
        return;
    }
    kind = Kind::drag;
    // Turning up moves the finger down, or to the right in a horizontal view.
    direction = view->getDirection() == ScrollDirection::horizontal ? Vec2(1, 0) : Vec2(0, -1);
    reached = wanted = std::copysign(firstStep(), notches);
    fingers.began(kFinger, origin);
    fingers.moved(kFinger, origin + direction * reached);
}

void WheelDrag::step() {
    if (kind == Kind::none) return;
    // Equality is reliable here, as the last stretch below assigns the wanted value itself. The
    // finger then rests until no turn has come for the pause, so that further turns join the same
    // drag.
    if (reached == wanted) {
        if (Director::getInstance()->frameClock() - lastTurn >= kPauseSeconds) stop();
        return;
    }
    // Takes 40 percent of what is left, but not less than the least step. One notch up from 11
    // wants 71, and the finger goes to 35, 49.4, 61.4 and 71.
    float way = wanted - reached, least = kind == Kind::drag ? kPointsPerFrame : 1;
    reached =
        std::abs(way) <= least ? wanted : reached + std::copysign(std::max(least, std::abs(way) * 0.4f), way);
    if (kind == Kind::drag) {
        fingers.moved(kFinger, origin + direction * reached);
    } else {
        fingers.moved(kFinger, origin - Vec2(reached / 2, 0));
        fingers.moved(kSecondFinger, origin + Vec2(reached / 2, 0));
    }
}

void WheelDrag::stop() {
    // Cleared before the cancels, so a handler that leads back here finds nothing to stop.
    Kind ended = std::exchange(kind, Kind::none);
    if (ended == Kind::none) return;
    fingers.cancelled(kFinger);
    if (ended == Kind::pinch) fingers.cancelled(kSecondFinger);
}

}  // namespace engine

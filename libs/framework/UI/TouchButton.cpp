/*
 * Turns raw touches on a node into taps, swipes, long presses and cancels. onTouchBegan tests the
 * area and starts the timer that calls pressed; moves can stop that timer, and onTouchEnded
 * decides what to report. The flags held, cancelled and exited carry the state of a press between
 * these calls. The touch listener is added on entering the scene and removed on leaving it, and
 * changed settings need a new one.
 */
#include "libs/framework/UI/TouchButton.h"

#include "libs/Quorvane/View/GestureCancel.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/widget/Sight.h"

#include <array>
#include <cmath>

namespace Drelm::Framework::UI::Component {

namespace {

constexpr float kLongPressSeconds = 0.5f;
constexpr float kRepeatSeconds = 0.1f;
// Further than this from the start a press can't become a long one any more, but it can still be a
// tap up to kSwipeDistance.
constexpr float kStillDistance = 20;
constexpr float kSwipeDistance = 50;

bool isFurtherThan(float distance, Vec2 a, Vec2 b) {
    // Each axis is measured by itself: a move of (15, 15) isn't further than 20, though its
    // straight length is about 21.
    return std::abs(a.x - b.x) > distance || std::abs(a.y - b.y) > distance;
}

// The corners run around the area in either direction: a mirrored button turns them. Edges belong to it.
bool contains(const std::array<Vec2, 4>& corners, Vec2 point) {
    bool left = true, right = true;
    float area = 0;
    for (std::size_t i = 0; i < 4; ++i) {
        Vec2 edge = corners[(i + 1) % 4] - corners[i], way = corners[i] - point;
        float side = way.y * edge.x - way.x * edge.y;
        left = left && side >= 0;
        right = right && side <= 0;
        // Each side tells on which side of an edge the point lies, and 0 means on it. The sum no
        // longer depends on the point: it is twice the area, with a sign for the direction.
        area += side;
    }
    // Inside means the same side of all four edges. For a 10 by 10 square, (5, 5) gives 50 four
    // times, a sum of 200. A button scaled to nothing has the sum 0 and is never hit.
    return area != 0 && (left || right);
}

}  // namespace

// ---- Listeners ----

template <class Base>
void TouchButton<Base>::registerWithTouchDispatcher() {
    if (touchMode != engine::TouchMode::oneByOne) return;
    auto* listener = engine::TouchListener::create();
    listener->setSwallowTouches(swallowsTouches);
    listener->onTouchBegan = [this](Touch* touch, Event* event) { return onTouchBegan(touch, event); };
    listener->onTouchMoved = [this](Touch* touch, Event* event) { onTouchMoved(touch, event); };
    listener->onTouchEnded = [this](Touch* touch, Event* event) { onTouchEnded(touch, event); };
    listener->onTouchCancelled = [this](Touch* touch, Event* event) { onTouchCancelled(touch, event); };
    this->getEventDispatcher()->addListener(listener, this);
}

template <class Base>
void TouchButton<Base>::setTouchEnabled(bool on) {
    if (touchEnabled == on) return;
    touchEnabled = on;
    // Outside the running scene the flag is enough, as onEnter registers according to it.
    if (!this->isRunning()) return;
    if (on) {
        registerWithTouchDispatcher();
    } else {
        this->getEventDispatcher()->removeTouchListenersFor(this);
        stopLongPress();
    }
}

template <class Base>
void TouchButton<Base>::registerAgain() {
    if (!touchEnabled) return;
    // A listener takes its settings when it is made, so it has to be made again. This also ends a
    // long press that is being waited for.
    setTouchEnabled(false);
    setTouchEnabled(true);
}

template <class Base>
void TouchButton<Base>::setSwallowsTouches(bool on) {
    if (swallowsTouches == on) return;
    swallowsTouches = on;
    registerAgain();
}

template <class Base>
void TouchButton<Base>::setTouchMode(engine::TouchMode mode) {
    if (touchMode == mode) return;
    touchMode = mode;
    registerAgain();
}

template <class Base>
void TouchButton<Base>::setTouchPriority(int priority) {
    if (touchPriority == priority) return;
    touchPriority = priority;
    registerAgain();
}

template <class Base>
void TouchButton<Base>::setFixedPriority(int priority) {
    if (ahead.isSet()) stopLongPress();  // the touch that it holds never ends
    ahead.set(this, priority, true, Quorvane::FixedPriorityListener::replaces);
}

template <class Base>
void TouchButton<Base>::onEnter() {
    Base::onEnter();
    if (touchEnabled) registerWithTouchDispatcher();
    cancelListener = Quorvane::GestureCancel::listen(
        [this](Touch* touch, Event* event) { onTouchCancelled(touch, event); });
}

template <class Base>
void TouchButton<Base>::onExit() {
    stopLongPress();  // its end never comes, and the timer would go on when the screen is back
    Quorvane::GestureCancel::stopListening(cancelListener);
    this->getEventDispatcher()->removeListenersFor(this);
    Base::onExit();
}

template <class Base>
void TouchButton<Base>::pause() {
    // The timer is dropped before the pause, so that it can't fire for an old press afterwards.
    stopLongPress();
    Base::pause();
}

// ---- The press ----

template <class Base>
void TouchButton<Base>::stopLongPress() {
    // waitsForLongPress stays set after pressed has run, so a repeating timer is still found and
    // stopped here.
    if (waitsForLongPress) this->unschedule(&TouchButton::pressed);
    waitsForLongPress = false;
}

template <class Base>
void TouchButton<Base>::SetEnabled(bool on) {
    UIInputComponent::SetEnabled(on);
    if (!on) stopLongPress();
}

template <class Base>
bool TouchButton<Base>::onTouchBegan(Touch* touch, Event*) {
    // Cleared before the area is tested, since onTouchCancelled may have set it while nobody
    // pressed this button.
    cancelled = false;
    if (!IsHitUIComponent(touch->getLocation())) return false;
    held = false;
    currentTouch = touch;
    waitsForLongPress = true;
    constexpr unsigned forever = std::numeric_limits<unsigned>::max();
    // The first call comes after 0.5 seconds. With repeats, more follow every 0.1 seconds, at
    // about 0.6 and 0.7; a count of 0 leaves it at one.
    this->schedule(&TouchButton::pressed, kRepeatSeconds, pressedRepeatedly ? forever : 0, kLongPressSeconds);
    OnTouchBegan(touch, this);
    exited = false;
    return true;
}

template <class Base>
void TouchButton<Base>::onTouchMoved(Touch* touch, Event* event) {
    // After a long press or a cancel, the rest of the touch reports no more moves.
    if (held || cancelled) return;
    if (engine::isBeingScrolled(this)) return onTouchCancelled(touch, event);
    if (currentTouch && isFurtherThan(kStillDistance, touch->getLocation(), currentTouch->getStartLocation()))
        stopLongPress();
    if (exited) return;
    if (IsHitUIComponent(touch->getLocation())) {
        OnTouchMoved(touch, this);
    } else {
        // Leaving is told once, and moves after it aren't passed on even if the finger comes back.
        // onTouchEnded doesn't ask for this flag, so a release back on the button can still be a
        // tap.
        exited = true;
        OnTouchExsit(touch, this);
    }
}

template <class Base>
void TouchButton<Base>::pressed(float) {
    // From here on the touch counts as a long press: its end brings neither a tap nor a swipe.
    held = true;
    OnPressed(currentTouch, this);
}

template <class Base>
void TouchButton<Base>::onTouchEnded(Touch* touch, Event* event) {
    stopLongPress();
    if (held) return;
    // The move that began the scrolling may have been the last.
    if (!cancelled && engine::isBeingScrolled(this)) onTouchCancelled(touch, event);
    // The distance is tested before the area, so a drag of 60 along one axis is a swipe even if it
    // ends on the button. One of 30 that ends there is a tap.
    if (isFurtherThan(kSwipeDistance, touch->getLocation(), touch->getStartLocation())) {
        OnSwiped(touch, this);
    } else if (cancelled) {
        cancelled = false;
    } else if (IsHitUIComponent(touch->getLocation())) {
        OnTouchEnded(touch, this);
    }
}

// Also called for buttons that nobody presses, by everything that cancels gestures.
template <class Base>
void TouchButton<Base>::onTouchCancelled(Touch* touch, Event*) {
    stopLongPress();
    // A long press that was already reported isn't cancelled afterwards. The touch is only passed
    // on, never looked into, because it may be null.
    if (held) return;
    cancelled = true;
    OnTouchCancelled(touch, this);
}

template <class Base>
bool TouchButton<Base>::IsHitUIComponent(Vec2 point) {
    if (!engine::isVisibleToRoot(this) || !isScrollInSight(point)) return false;
    const Size size = this->getContentSize();
    // The margins on each side, which are negative when the area is larger than the button. For a
    // width of 100, a scale of 0.5 gives 25, so 25 to 75 counts; 1.2 gives -10, so -10 to 110
    // does.
    const float x = size.width * (1 - collisionScaleX) / 2, y = size.height * (1 - collisionScaleY) / 2;
    const engine::Mat4 toWorld = this->getNodeToWorldTransform();
    // All four corners are transformed, as a rotated button is no upright rectangle in the world.
    return contains({toWorld.transform(Vec2(x, y)), toWorld.transform(Vec2(x, size.height - y)),
                     toWorld.transform(Vec2(size.width - x, size.height - y)),
                     toWorld.transform(Vec2(size.width - x, y))},
                    point);
}

// The member bodies stand in this source file, so a further base class needs its own line here to
// link.
template class TouchButton<engine::Node>;
template class TouchButton<Quorvane::QuorSprite>;

}  // namespace Drelm::Framework::UI::Component

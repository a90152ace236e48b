/*
 * Turns reports about fingers into Touch objects and passes these to the dispatcher. A landing
 * makes the touch, moves update it, and an end or a cancel takes the finger off the list before
 * the dispatcher is told, so a handler that calls back in here no longer finds it.
 */
#include "platform/engine/event/Fingers.h"

#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>

namespace engine {

namespace {

EventDispatcher& dispatcher() {
    return *Director::getInstance()->getEventDispatcher();
}

void place(Touch& touch, int id, Vec2 point) {
    // The touch wants y from the top: with a window 640 high, a point at y = 100 is stored as 540.
    touch.setTouchInfo(id, point.x, Director::getInstance()->getWinSize().height - point.y);
}

void keepToTheFramesEnd(Touch& touch) {
    touch.retain();
    touch.autorelease();
}

}  // namespace

std::vector<Fingers::Finger>::iterator Fingers::find(int id) {
    return std::find_if(fingers.begin(), fingers.end(),
                        [id](const Finger& finger) { return finger.id == id; });
}

RefPtr<Touch> Fingers::lift(int id) {
    auto finger = find(id);
    if (finger == fingers.end()) return nullptr;
    RefPtr<Touch> touch = finger->touch;
    fingers.erase(finger);
    if (touch) keepToTheFramesEnd(*touch);
    return touch;
}

void Fingers::began(int id, Vec2 point, bool ignored) {
    cancelled(id);  // its end got lost
    if (!multiple && !fingers.empty()) ignored = true;
    // An ignored finger is listed as well: it counts as down, and its moves and its end find an
    // entry without a touch and do nothing.
    fingers.push_back({id, nullptr});
    if (ignored) return;
    auto touch = RefPtr<Touch>::adopt(new Touch());
    place(*touch, id, point);
    fingers.back().touch = touch;
    dispatcher().touchBegan(touch);
}

void Fingers::moved(int id, Vec2 point) {
    auto finger = find(id);
    if (finger == fingers.end() || !finger->touch) return;
    RefPtr<Touch> touch = finger->touch;
    if (touch->getLocation() == point) return;
    place(*touch, id, point);
    dispatcher().touchMoved(touch);
}

void Fingers::ended(int id, Vec2 point) {
    RefPtr<Touch> touch = lift(id);
    if (!touch) return;
    place(*touch, id, point);
    dispatcher().touchEnded(touch);
}

void Fingers::cancelled(int id) {
    if (RefPtr<Touch> touch = lift(id)) dispatcher().touchCancelled(touch);
}

void Fingers::cancelAll() {
    while (!fingers.empty()) cancelled(fingers.front().id);
}

void Fingers::setMultipleEnabled(bool on) {
    multiple = on;
    if (on) return;
    // The first one goes on; the others are cancelled and ignored until they lift.
    std::vector<RefPtr<Touch>> others;
    bool first = true;
    for (Finger& finger : fingers) {
        // The flag is used up by the first finger that has a touch: with an ignored one, then A,
        // then B, A goes on and B is cancelled.
        if (!finger.touch || std::exchange(first, false)) continue;
        keepToTheFramesEnd(*finger.touch);
        others.push_back(std::move(finger.touch));
    }
    // Told after the loop, since a handler may change the list of fingers.
    for (Touch* touch : others) dispatcher().touchCancelled(touch);
}

}  // namespace engine

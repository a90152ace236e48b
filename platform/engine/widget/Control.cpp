/*
 * Decides which touches a widget takes and passes its events on to registered targets. A touch
 * that begins goes through takesTouch, and a claimed one keeps the control selected until it ends
 * or is cancelled. sendEvent runs the handlers synchronously, whatever they do to the target list
 * meanwhile. The chosen priority is stored, so that it outlasts a new registration of the touch
 * listener.
 */
#include "platform/engine/widget/Control.h"

#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/widget/Sight.h"

#include <algorithm>

namespace engine {

Control* Control::create() {
    auto* control = new Control();
    control->init();
    control->autorelease();
    return control;
}

Control::Control() = default;

Control::~Control() {
    // At a fixed priority the listener isn't bound to this node.
    if (fixedPriority != 0 && touchListener) getEventDispatcher()->removeListener(touchListener);
}

bool Control::init() {
    if (!Layer::init()) return false;
    ignoreAnchorPointForPosition(false);
    setAnchorPoint(Vec2(0.5f, 0.5f));
    setTouchMode(TouchMode::oneByOne);
    setTouchEnabled(true);
    return true;
}

bool Control::isTouchInside(Touch* touch) const {
    if (!touch) return false;
    Vec2 point = touch->getLocation();
    // The rectangle is in the control's own coordinates, so the touch is converted for it, while
    // isInSight gets the unconverted point.
    return Rect({}, getContentSize()).containsPoint(convertToNodeSpace(point)) && isInSight(this, point);
}

bool Control::hasVisibleParents() const {
    return isVisibleToRoot(getParent());
}

bool Control::takesTouch(Touch* touch) const {
    return isRunning() && isEnabled() && isVisible() && hasVisibleParents() && isTouchInside(touch);
}

bool Control::onTouchBegan(Touch* touch, Event*) {
    if (!takesTouch(touch)) return false;
    setSelected(true);
    return true;
}

void Control::onTouchEnded(Touch*, Event*) {
    setSelected(false);
}

void Control::onTouchCancelled(Touch*, Event*) {
    setSelected(false);
}

void Control::addTarget(Ref* target, ControlHandler handler, ControlEvent event) {
    // Duplicates are kept: the same triple added twice is called twice, and a single removeTarget
    // takes out both.
    targets.push_back({target, handler, event});
}

void Control::removeTarget(Ref* target, ControlHandler handler, ControlEvent event) {
    targets.erase(std::remove_if(targets.begin(), targets.end(),
                                 [&](const Target& t) {
                                     return t.target == target && t.handler == handler && t.event == event;
                                 }),
                  targets.end());
}

void Control::sendEvent(ControlEvent event) {
    // A handler may drop the last reference to this control or change the targets. The copy below
    // keeps the loop valid, and targets added meanwhile wait for the next event.
    RefPtr<Control> keep = this;
    std::vector<Target> receivers = targets;
    for (const Target& receiver : receivers) {
        // A handler may have removed this one.
        bool stillThere = std::any_of(targets.begin(), targets.end(), [&](const Target& t) {
            return t.target == receiver.target && t.handler == receiver.handler && t.event == receiver.event;
        });
        if (stillThere && receiver.event == event) (receiver.target->*receiver.handler)(this, event);
    }
}

void Control::setFixedPriority(int priority) {
    fixedPriority = priority;
    // Without an enabled listener the number is only stored; registerTouchListener applies it
    // later.
    if (!touchListener || !isTouchEnabled()) return;
    if (priority != 0) {
        getEventDispatcher()->addListener(touchListener, priority);
    } else {
        getEventDispatcher()->addListener(touchListener, this);
    }
}

void Control::registerTouchListener() {
    Layer::registerTouchListener();
    if (fixedPriority != 0) setFixedPriority(fixedPriority);
}

}  // namespace engine

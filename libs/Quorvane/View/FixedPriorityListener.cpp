/*
 * Keeps at most one touch listener registered for a control. set wraps the control's four handlers
 * in lambdas for add, which registers them; remove and the destructor take them out again.
 */
#include "libs/Quorvane/View/FixedPriorityListener.h"

#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

namespace Quorvane {

namespace {

engine::EventDispatcher* dispatcher() {
    return engine::Director::getInstance()->getEventDispatcher();
}

}  // namespace

FixedPriorityListener::FixedPriorityListener() = default;

// The lambdas hold a bare pointer to the control, so the listener must not outlive this object.
FixedPriorityListener::~FixedPriorityListener() {
    remove();
}

void FixedPriorityListener::add(engine::Node* control, int priority, bool swallows, Again again,
                                Handlers handlers) {
    if (listener && again == firstStays) return;
    remove();
    listener = engine::TouchListener::create();
    listener->setSwallowTouches(swallows);
    listener->onTouchBegan = std::move(handlers.began);
    listener->onTouchMoved = std::move(handlers.moved);
    listener->onTouchEnded = std::move(handlers.ended);
    listener->onTouchCancelled = std::move(handlers.cancelled);
    dispatcher()->addListener(listener, priority, control);
}

void FixedPriorityListener::remove() {
    if (listener) dispatcher()->removeListener(listener);
    listener = nullptr;
}

// Without a listener the value is dropped, not kept: the next add brings its own.
void FixedPriorityListener::setSwallowsTouches(bool on) {
    if (listener) listener->setSwallowTouches(on);
}

bool FixedPriorityListener::isSwallowsTouches() const {
    return listener && listener->isSwallowTouches();
}

}  // namespace Quorvane

/*
 * Carries a cancel to its listeners as a custom event. send puts touch and event into a
 * GestureCancel and passes its address as user data; the lambda made by listen unpacks them for
 * the callback.
 */
#include "libs/Quorvane/View/GestureCancel.h"

#include "platform/engine/event/Event.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"

namespace Quorvane {

namespace {

engine::EventDispatcher* dispatcher() {
    return engine::Director::getInstance()->getEventDispatcher();
}

}  // namespace

void GestureCancel::send(Touch* touch, Event* event) {
    // It lives on the stack, so its address is good only until send returns.
    GestureCancel cancel;
    cancel.touch = touch;
    cancel.event = event;
    dispatcher()->dispatchCustomEvent(name, &cancel);
}

RefPtr<engine::CustomEventListener> GestureCancel::listen(std::function<void(Touch*, Event*)> callback) {
    RefPtr<engine::CustomEventListener> listener = engine::CustomEventListener::create(
        name, [callback = std::move(callback)](engine::CustomEvent* sent) {
            auto cancel = static_cast<const GestureCancel*>(sent->getUserData());
            // An event of this name sent without user data reaches the callback as two nulls.
            callback(cancel ? cancel->touch : nullptr, cancel ? cancel->event : nullptr);
        });
    dispatcher()->addListener(listener, -1);
    return listener;
}

void GestureCancel::stopListening(RefPtr<engine::CustomEventListener>& listener) {
    if (listener) dispatcher()->removeListener(listener);
    listener = nullptr;
}

}  // namespace Quorvane

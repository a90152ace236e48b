#pragma once

#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/node/Node.h"
#include "platform/engine/runtime/Director.h"

namespace Quorvane {

// Serves a control's touches a second time, ahead of the scene graph's order: dialogs and tutorials put
// single controls before everything else that way. It calls the same four handlers as the control's own
// listener, which stays. It rests while the control is outside the running scene, and a touch that both take
// is served once.
//
//     void setFixedPriority(int p) { ahead.set(this, p, true, Quorvane::FixedPriorityListener::replaces); }
class FixedPriorityListener {
public:
    // What a second call does while there is one.
    enum Again { replaces, firstStays };

    FixedPriorityListener() = default;
    FixedPriorityListener(const FixedPriorityListener&) = delete;
    FixedPriorityListener& operator=(const FixedPriorityListener&) = delete;
    ~FixedPriorityListener() { remove(); }

    // Priority 0 removes it.
    template <class Control>
    void set(Control* control, int priority, bool swallows, Again again) {
        using engine::Event;
        using engine::Touch;
        if (priority != 0 && listener && again == firstStays) return;
        remove();
        if (priority == 0) return;
        listener = engine::TouchListener::create();
        listener->setSwallowTouches(swallows);
        listener->onTouchBegan = [control](Touch* t, Event* e) { return control->onTouchBegan(t, e); };
        listener->onTouchMoved = [control](Touch* t, Event* e) { control->onTouchMoved(t, e); };
        listener->onTouchEnded = [control](Touch* t, Event* e) { control->onTouchEnded(t, e); };
        listener->onTouchCancelled = [control](Touch* t, Event* e) { control->onTouchCancelled(t, e); };
        dispatcher()->addListener(listener, priority, control);
    }
    void remove() {
        if (listener) dispatcher()->removeListener(listener);
        listener = nullptr;
    }
    bool isSet() const { return listener != nullptr; }
    void setSwallowsTouches(bool on) {
        if (listener) listener->setSwallowTouches(on);
    }
    bool isSwallowsTouches() const { return listener && listener->isSwallowTouches(); }

private:
    static engine::EventDispatcher* dispatcher() {
        return engine::Director::getInstance()->getEventDispatcher();
    }

    engine::RefPtr<engine::TouchListener> listener;
};

}  // namespace Quorvane

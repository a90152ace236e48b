#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/base/RefPtr.h"

#include <functional>

namespace engine {
class TouchListener;
}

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

    FixedPriorityListener();
    FixedPriorityListener(const FixedPriorityListener&) = delete;
    FixedPriorityListener& operator=(const FixedPriorityListener&) = delete;
    ~FixedPriorityListener();

    // Priority 0 removes it.
    template <class Control>
    void set(Control* control, int priority, bool swallows, Again again) {
        if (priority == 0) return remove();
        const auto handler = [control](void (Control::*function)(engine::Touch*, engine::Event*)) {
            return [=](engine::Touch* touch, engine::Event* event) { (control->*function)(touch, event); };
        };
        add(control, priority, swallows, again,
            {[control](engine::Touch* touch, engine::Event* event) {
                 return control->onTouchBegan(touch, event);
             },
             handler(&Control::onTouchMoved), handler(&Control::onTouchEnded),
             handler(&Control::onTouchCancelled)});
    }
    void remove();
    bool isSet() const { return listener != nullptr; }
    void setSwallowsTouches(bool on);
    bool isSwallowsTouches() const;

private:
    struct Handlers {
        std::function<bool(engine::Touch*, engine::Event*)> began;
        std::function<void(engine::Touch*, engine::Event*)> moved, ended, cancelled;
    };
    void add(engine::Node* control, int priority, bool swallows, Again again, Handlers handlers);

    engine::RefPtr<engine::TouchListener> listener;
};

}  // namespace Quorvane

#pragma once

#include "platform/engine/node/Layer.h"

namespace engine {

// The touch side of a layer as a plain interface, for buttons that are no layers. They override what they
// need and register for touches themselves.
class InputDelegate {
public:
    virtual ~InputDelegate() = default;

    virtual void setTouchEnabled(bool on) {}
    virtual bool isTouchEnabled() const { return false; }
    virtual void setTouchMode(TouchMode mode) {}
    virtual TouchMode getTouchMode() const { return TouchMode::allAtOnce; }
    virtual void setSwallowsTouches(bool on) {}
    virtual bool isSwallowsTouches() const { return false; }
    virtual void setTouchPriority(int priority) {}
    virtual int getTouchPriority() const { return 0; }

    virtual bool onTouchBegan(Touch* touch, Event* event) { return false; }
    virtual void onTouchMoved(Touch* touch, Event* event) {}
    virtual void onTouchEnded(Touch* touch, Event* event) {}
    virtual void onTouchCancelled(Touch* touch, Event* event) {}
};

}  // namespace engine

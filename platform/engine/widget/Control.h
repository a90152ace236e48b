#pragma once

#include "platform/engine/node/Layer.h"

#include <vector>

namespace engine {

class Control;

enum class ControlEvent { valueChanged = 256 };
using ControlHandler = void (Ref::*)(Ref* sender, ControlEvent event);

// Base of the widgets that take touches one by one and swallow them. Positioned by its anchor, the middle.
class Control : public Layer {
public:
    static Control* create();
    Control();
    ~Control() override;
    bool init() override;

    virtual void setEnabled(bool on) { enabled = on; }
    virtual bool isEnabled() const { return enabled; }
    virtual void setSelected(bool on) { selected = on; }
    bool isSelected() const { return selected; }
    // False where an enclosing scroll view hides the control.
    virtual bool isTouchInside(Touch* touch) const;
    bool hasVisibleParents() const;

    // A plain control is selected while a finger holds it; it tells nobody.
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;

    // Targets are not held; they are called at once, in order.
    void addTarget(Ref* target, ControlHandler handler, ControlEvent event);
    void removeTarget(Ref* target, ControlHandler handler, ControlEvent event);
    void sendEvent(ControlEvent event);
    void setFixedPriority(int priority);  // 0: back to the scene graph's order

protected:
    void registerTouchListener() override;
    // On show, enabled, and the touch inside.
    bool takesTouch(Touch* touch) const;

private:
    struct Target {
        Ref* target;
        ControlHandler handler;
        ControlEvent event;
    };
    std::vector<Target> targets;
    bool enabled = true, selected = false;
    int fixedPriority = 0;
};

}  // namespace engine

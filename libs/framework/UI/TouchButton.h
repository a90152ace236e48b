#pragma once

#include "libs/Quorvane/View/FixedPriorityListener.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/node/Node.h"

namespace Drelm::Framework::UI::Component {

// What a touch means to a button of a layout; its component tells the delegates. In points, across and up
// each for itself:
// - held half a second within 20 of its start: pressed, and the rest of the touch means nothing;
// - released more than 50 from its start: swiped, wherever that is;
// - released on the button: ended, a tap.
// Touches pass a hidden one by.
template <class Base>
class TouchButton : public Base, public UIInputComponent {
public:
    TouchButton() = default;

    // Touches come in drawing order, topmost node first, while the button is in the running scene.
    virtual void registerWithTouchDispatcher();
    void setTouchEnabled(bool on) override;
    bool isTouchEnabled() const override { return touchEnabled; }
    void setSwallowsTouches(bool on) override;
    bool isSwallowsTouches() const override { return swallowsTouches; }
    void setTouchMode(engine::TouchMode mode) override;  // all at once: no touch at all
    engine::TouchMode getTouchMode() const override { return touchMode; }
    void setTouchPriority(int priority) override;  // only stored
    int getTouchPriority() const override { return touchPriority; }
    // Below 0: before everything in the scene, lower ones first; 0: as before. Not affected by the switches
    // above.
    void setFixedPriority(int priority);

    // The long press repeats every tenth of a second.
    virtual void setPressedRepeatedly(bool on) { pressedRepeatedly = on; }
    void SetEnabled(bool on) override;

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    virtual void pressed(float);
    virtual bool IsHitUIComponent(Vec2 point);  // world coordinates

    void onEnter() override;
    void onExit() override;
    void pause() override;

private:
    void registerAgain();
    void stopLongPress();

    bool touchEnabled = true, swallowsTouches = true;
    int touchPriority = -127;
    engine::TouchMode touchMode = engine::TouchMode::oneByOne;
    bool pressedRepeatedly = false;
    bool waitsForLongPress = false, held = false, cancelled = false;  // this press
    RefPtr<Touch> currentTouch;
    RefPtr<engine::CustomEventListener> cancelListener;
    Quorvane::FixedPriorityListener ahead;
};

extern template class TouchButton<engine::Node>;
extern template class TouchButton<Quorvane::QuorSprite>;

}  // namespace Drelm::Framework::UI::Component

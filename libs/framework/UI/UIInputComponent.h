#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "platform/engine/Names.h"
#include "platform/engine/layout/LayoutHooks.h"
#include "platform/engine/widget/InputDelegate.h"

#include <functional>
#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class IUIInputDelegate;
}

namespace Drelm::Framework::UI::Component {

// The timelines of the enclosing UI layer that show a button's states.
struct InputTimelineName {
    std::string began, moved, exit, ended, cancelled;
};

// What the rest of the game knows of a button: its name in the layout, who hears its touches, and whether it
// is enabled. The button itself (TouchButton) decides what a touch means and tells it here.
//
// Delegates aren't held: a button that outlives its screen, as those in the caption bar do, tells nobody.
// They may remove delegates and close their screen while they are called.
class UIInputComponent : public engine::InputDelegate, public engine::LayoutMemberAssigner {
public:
    // The name of a button's component; "" for other nodes.
    static std::string nameOf(const Node* node);

    bool assignMember(Ref* target, const char* name, Node* node) override { return false; }
    bool assignCustomProperty(Ref* target, const char* name, const Value& value) override;

    virtual void AddDelegate(IUIInputDelegate* delegate);              // twice: called twice
    virtual void AddTouchEndDelegate(std::function<void()> callback);  // after the delegates, for good
    virtual void RemoveDelegate(IUIInputDelegate* delegate);
    virtual void ClearDelegate();

    virtual void OnTouchBegan(Touch* touch, Node* node);
    virtual void OnTouchMoved(Touch* touch, Node* node);
    virtual void OnTouchExsit(Touch* touch, Node* node);
    virtual void OnTouchEnded(Touch* touch, Node* node);
    virtual void OnTouchCancelled(Touch* touch, Node* node);
    virtual void OnSwiped(Touch* touch, Node* node);
    virtual void OnPressed(Touch* touch, Node* node);

    virtual bool IsHitUIInputComponent(Vec2 point) { return false; }
    virtual void EnableTouch() { SetEnabled(true); }
    virtual void DisableTouch() { SetEnabled(false); }
    // A disabled one still takes touches, but tells nobody.
    virtual void SetEnabled(bool on) { enabled = on; }
    virtual bool GetEnabled() const { return enabled; }
    virtual void SetName(const std::string& value) { name = value; }
    virtual std::string GetName() const { return name; }

    // False where the nearest scroll view around the node hides the point (world coordinates).
    bool isScrollInSight(Vec2 point) const;
    bool isScrollInSight(Vec2 point, const Node* node, const Node* parent) const;

protected:
    float collisionScaleX = 1, collisionScaleY = 1;  // of the node's size
    bool exited = false;                             // this press has left the button

private:
    template <class Call>
    void tellDelegates(Call call);
    static void playTimeline(Node* node, const std::string& timeline);

    std::string name;
    bool enabled = true;
    std::vector<Quorvane::DelegatePtr<IUIInputDelegate>> delegates;
    std::vector<std::function<void()>> touchEndCallbacks;
    std::string selectorName;  // only tested for being there
    InputTimelineName timelines;
    int pressCount = 0;
};

}  // namespace Drelm::Framework::UI::Component

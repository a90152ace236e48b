#pragma once

#include "platform/engine/Names.h"

namespace Drelm::Framework::UI {

// Hears the touches of layout buttons. `node` is the button: whoever serves several tells them apart by
// UIInputComponent::nameOf(node).
class IUIInputDelegate {
public:
    virtual ~IUIInputDelegate() = default;
    virtual void OnTouchBegan(Touch* touch, Node* node) {}
    virtual void OnTouchMoved(Touch* touch, Node* node) {}
    virtual void OnTouchExsit(Touch* touch, Node* node) {}      // left the button, once a press
    virtual void OnTouchEnded(Touch* touch, Node* node) {}      // a tap
    virtual void OnTouchCancelled(Touch* touch, Node* node) {}  // `touch` may be null
    virtual void OnSwiped(Touch* touch, Node* node) {}
    // Held; again at each repeat.
    virtual void OnPressed(Touch* touch, Node* node, int count) {}
};

}  // namespace Drelm::Framework::UI

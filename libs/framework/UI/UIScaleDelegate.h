#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"

namespace Drelm::Framework::UI {

// A button that grows a little under the finger.
class UIScaleDelegate : public IUIInputDelegate {
public:
    void OnTouchBegan(Touch* touch, Node* node) override;
    void OnTouchExsit(Touch* touch, Node* node) override;
    void OnTouchEnded(Touch* touch, Node* node) override;
};

}  // namespace Drelm::Framework::UI

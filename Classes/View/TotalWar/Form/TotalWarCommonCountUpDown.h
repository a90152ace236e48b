#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Node.h"

#include <functional>

namespace Drelm::Framework::UI {
class UILayer;
}

// A plus and a minus, which go on while they are held. Who uses it keeps the number, and disables the one
// that has come to its limit.
class TotalWarCommonCountUpDown : public Node, public Drelm::Framework::UI::IUIInputDelegate {
public:
    static TotalWarCommonCountUpDown* create();
    bool init() override;

    void setPlusDisable(bool disabled);
    void setMinusDisable(bool disabled);
    void setButtonVisible(bool visible);  // hidden, they take no touches

    void OnTouchEnded(Touch* touch, Node* node) override;
    void OnPressed(Touch* touch, Node* node, int) override { OnTouchEnded(touch, node); }

    std::function<void(int step)> onStep;  // 1 or -1

private:
    bool setUp();

    Drelm::Framework::UI::UILayer* layout = nullptr;
};

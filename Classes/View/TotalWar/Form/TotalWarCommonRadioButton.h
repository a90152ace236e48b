#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Node.h"

#include <functional>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Sprite;
}
class ResponsiveUINodeButton;

// A choice whose look is a layout of the caller's: a tap on "btnCheck" switches the mark "checkBox_mark".
// That at most one of several is on is the caller's matter.
class TotalWarCommonRadioButton : public Node, public Drelm::Framework::UI::IUIInputDelegate {
public:
    static TotalWarCommonRadioButton* create(Drelm::Framework::UI::UILayer* layout, engine::Sprite* icon);
    bool init(Drelm::Framework::UI::UILayer* layout, engine::Sprite* icon);
    void setUp(Drelm::Framework::UI::UILayer* layout);

    void setOn(bool on);
    bool isOn() const { return on; }
    void setSwallowsTouches(bool swallows);  // off: a list below still scrolls
    void OnTouchEnded(Touch* touch, Node* node) override;

    std::function<void(TotalWarCommonRadioButton*)> onTap;  // after the change

protected:
    void addIcon(engine::Sprite* icon);

private:
    Node *iconPlace = nullptr, *mark = nullptr;
    ResponsiveUINodeButton* button = nullptr;
    bool on = false;
};

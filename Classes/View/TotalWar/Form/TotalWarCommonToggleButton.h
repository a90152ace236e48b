#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Node.h"

#include <functional>
#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Sprite;
}
class Badge;

// A chip that is on or off, with a text, an icon at its left if it has one, and a number on its corner. A
// list below it still scrolls.
class TotalWarCommonToggleButton : public Node, public Drelm::Framework::UI::IUIInputDelegate {
public:
    inline static const Size DefaultSize{240, 80};

    static TotalWarCommonToggleButton* create();
    // Without an icon the text stands in the middle.
    static TotalWarCommonToggleButton* create(const std::string& text, engine::Sprite* icon,
                                              const Size& size);
    bool init() override;

    void addIconImage(engine::Sprite* icon);
    void setTextCenter();
    void setOn(bool on);
    bool isOn() const { return on; }
    void setNumber(int value);  // below 0: none
    void clearNumber();
    int getNumber() const { return number; }  // 0 without one
    void OnTouchEnded(Touch* touch, Node* node) override;

    std::function<void(TotalWarCommonToggleButton*)> onTap;  // after the change

private:
    Drelm::Framework::UI::UILayer* layout = nullptr;
    Badge* badge = nullptr;
    bool on = false;
    int number = 0;
};

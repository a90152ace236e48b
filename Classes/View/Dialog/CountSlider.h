#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Node.h"

#include <functional>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Slider;
enum class ControlEvent;
}  // namespace engine

// Chooses a count from 1 on: a slider, and a button at each end that goes on while it is held, in tens from
// the tenth step on. A button that can't go further is grey. It lives in the layout whose nodes it uses:
// "voiceControlSlider", "btn_increaseOne" and "btn_decreaseOne", each of these with its "..._gray".
class CountSlider : public engine::Node, public Drelm::Framework::UI::IUIInputDelegate {
public:
    // `changed` hears of each new count. Null when a node is missing.
    static CountSlider* create(Drelm::Framework::UI::UILayer* layout, std::function<void()> changed);
    bool init(Drelm::Framework::UI::UILayer* layout, std::function<void()> changed);

    int getCount() const { return count; }
    void setCount(int value);  // the nearest one that can be chosen
    // Below 1 nothing can be chosen, and the count stays 1.
    void setMost(int value);
    int getMost() const { return most; }

    void OnPressed(Touch* touch, Node* node, int repeat) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    void sliderMoved(Ref* sender, engine::ControlEvent event);
    void step(Node* button, int size);
    void showButtons();

    Drelm::Framework::UI::UILayer* layout = nullptr;
    engine::Slider* slider = nullptr;
    std::function<void()> changed;
    int count = 1, most = 1;
};

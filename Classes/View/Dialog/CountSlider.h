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
// the tenth step on. A button that can't go further is grey. It lives in the layout whose nodes it uses: a
// place for the slider, "btn_increaseOne" and "btn_decreaseOne", and, where the layout has them, "btn_max"
// and "btn_min", which go to the ends. Each button has its grey one.
class CountSlider : public engine::Node, public Drelm::Framework::UI::IUIInputDelegate {
public:
    // What layouts call the slider's place, and how their grey buttons' names end.
    struct Names {
        const char *place = "voiceControlSlider", *grey = "_gray";
    };

    // `changed` hears of each new count. Null when a node is missing.
    static CountSlider* create(Drelm::Framework::UI::UILayer* layout, std::function<void()> changed,
                               const Names& names);
    static CountSlider* create(Drelm::Framework::UI::UILayer* layout, std::function<void()> changed) {
        return create(layout, std::move(changed), Names());
    }
    bool init(Drelm::Framework::UI::UILayer* layout, std::function<void()> changed, const Names& names);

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
    Names names;
    engine::Slider* slider = nullptr;
    std::function<void()> changed;
    int count = 1, most = 1;
};

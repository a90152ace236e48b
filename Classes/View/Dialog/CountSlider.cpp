#include "Classes/View/Dialog/CountSlider.h"

#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/widget/Slider.h"

#include <algorithm>
#include <utility>

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Drelm::Framework::UI::Component::UINodeButton;

namespace {

constexpr const char *kMore = "btn_increaseOne", *kLess = "btn_decreaseOne";

}  // namespace

CountSlider* CountSlider::create(UILayer* layout, std::function<void()> changed) {
    return engine::make<CountSlider>(layout, std::move(changed));
}

bool CountSlider::init(UILayer* owner, std::function<void()> function) {
    if (!Node::init()) return false;
    layout = owner;
    Node* place = layout->GetUIComponent("voiceControlSlider");
    slider = engine::Slider::create("extensions/sliderTrack.png", "extensions/sliderProgress.png",
                                    "extensions/sliderThumb.png");
    if (!place || !slider) return false;
    for (const char* name : {kMore, kLess}) {
        auto* button = layout->GetUIComponent<UINodeButton>(name);
        if (!button) return false;
        button->AddDelegate(this);
        button->setPressedRepeatedly(true);
    }
    slider->setPosition(Vec2(place->getContentSize()) * 0.5f);
    slider->setMinimumValue(1);
    slider->addTarget(this, static_cast<engine::ControlHandler>(&CountSlider::sliderMoved),
                      engine::ControlEvent::valueChanged);
    addChild(slider);
    place->addChild(this);
    changed = std::move(function);
    showButtons();
    return true;
}

void CountSlider::setMost(int value) {
    most = value;
    slider->setMaximumValue(static_cast<float>(std::max(most, 1)));
    slider->setEnabled(most > 1);
    setCount(count);
}

void CountSlider::setCount(int value) {
    slider->setValue(static_cast<float>(std::clamp(value, 1, std::max(most, 1))));
}

// Told of every value that is set, also of the same one.
void CountSlider::sliderMoved(Ref*, engine::ControlEvent) {
    count = static_cast<int>(slider->getValue());
    showButtons();
    if (changed) changed();
}

void CountSlider::showButtons() {
    for (const auto& [name, usable] : {std::pair(kLess, count > 1), std::pair(kMore, count < most)}) {
        layout->setShown(std::string(name) + "_gray", !usable);
        layout->GetUIComponent<UINodeButton>(name)->setTouchEnabled(usable);
    }
}

// ---- Touches ----

void CountSlider::step(Node* button, int size) {
    const std::string name = UIInputComponent::nameOf(button);
    if (name == kMore) setCount(count + size);
    if (name == kLess) setCount(count - size);
}

void CountSlider::OnPressed(Touch*, Node* node, int repeat) {
    constexpr int kSlowSteps = 10;
    step(node, repeat < kSlowSteps ? 1 : 10);
}

void CountSlider::OnTouchEnded(Touch*, Node* node) {
    step(node, 1);
}

/*
 * Keeps a count in step between a slider and up to four buttons. The slider holds the value:
 * setMost, setCount and the buttons move it, and its change event leads to sliderMoved, which
 * stores the count, refreshes the buttons and tells the owner. create has to succeed first, as the
 * other methods use the slider and layout unchecked.
 */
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
constexpr const char *kMost = "btn_max", *kLeast = "btn_min";

}  // namespace

CountSlider* CountSlider::create(UILayer* layout, std::function<void()> changed, const Names& names) {
    return engine::make<CountSlider>(layout, std::move(changed), names);
}

bool CountSlider::init(UILayer* owner, std::function<void()> function, const Names& called) {
    if (!Node::init()) return false;
    layout = owner;
    names = called;
    Node* place = layout->GetUIComponent(names.place);
    slider = engine::Slider::create("extensions/sliderTrack.png", "extensions/sliderProgress.png",
                                    "extensions/sliderThumb.png");
    if (!place || !slider) return false;
    // These two have to be in the layout, or init fails; the two for the ends below may be absent.
    for (const char* name : {kMore, kLess}) {
        auto* button = layout->GetUIComponent<UINodeButton>(name);
        if (!button) return false;
        button->AddDelegate(this);
        button->setPressedRepeatedly(true);
    }
    for (const char* name : {kMost, kLeast}) {
        if (auto* button = layout->getOptionalComponent<UINodeButton>(name)) button->AddDelegate(this);
    }
    slider->setPosition(Vec2(place->getContentSize()) * 0.5f);
    slider->setMinimumValue(1);
    slider->addTarget(this, static_cast<engine::ControlHandler>(&CountSlider::sliderMoved),
                      engine::ControlEvent::valueChanged);
    addChild(slider);
    place->addChild(this);
    // Set after the slider is prepared, so the owner hears nothing of the values it passes through
    // during setup.
    changed = std::move(function);
    showButtons();
    return true;
}

void CountSlider::setMost(int value) {
    most = value;
    // With a most of 0 the slider runs from 1 to 1 and is switched off. Setting the count again
    // pulls one above the new end down to it: 8 becomes 5 when the most drops to 5.
    slider->setMaximumValue(static_cast<float>(std::max(most, 1)));
    slider->setEnabled(most > 1);
    setCount(count);
}

void CountSlider::setCount(int value) {
    // The count itself isn't written here; it follows when the slider reports its new value.
    slider->setValue(static_cast<float>(std::clamp(value, 1, std::max(most, 1))));
}

// Told of every value that is set, also of the same one.
void CountSlider::sliderMoved(Ref*, engine::ControlEvent) {
    count = static_cast<int>(slider->getValue());
    showButtons();
    if (changed) changed();
}

void CountSlider::showButtons() {
    for (const char* name : {kLess, kLeast, kMore, kMost}) {
        auto* button = layout->getOptionalComponent<UINodeButton>(name);
        if (!button) continue;
        // Comparing pointers is enough here, since the loop takes its names from the same
        // constants.
        const bool usable = name == kLess || name == kLeast ? count > 1 : count < most;
        layout->setShown(std::string(name) + names.grey, !usable);
        button->setTouchEnabled(usable);
    }
}

// ---- Touches ----

void CountSlider::step(Node* button, int size) {
    // Steps may overshoot, because setCount brings them back: 95 plus 10 with a most of 99 ends at
    // 99.
    const std::string name = UIInputComponent::nameOf(button);
    if (name == kMore) setCount(count + size);
    if (name == kLess) setCount(count - size);
    if (name == kMost) setCount(most);
    if (name == kLeast) setCount(1);
}

void CountSlider::OnPressed(Touch*, Node* node, int repeat) {
    constexpr int kSlowSteps = 10;
    step(node, repeat < kSlowSteps ? 1 : 10);
}

void CountSlider::OnTouchEnded(Touch*, Node* node) {
    step(node, 1);
}

/*
 * Lets the player choose a count with plus and minus buttons placed below a thumbnail. Presses and
 * releases both pass through step into setCount, which clamps the value, updates the disabled
 * marks and reports it. A listener for touches beside the buttons removes the layer. A lesson runs
 * as a check on every frame that renews the guided tap until the count is reached.
 */
#include "Classes/View/Widget/CountSelector.h"

#include "Classes/View/Guide/GuidedTap.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Drelm::Framework::UI::Component::UISpriteButton;

namespace {

constexpr const char* kButtons[] = {"btn_plus", "btn_minus"};

}  // namespace

CountSelector* CountSelector::show(Node* thumbnail, int count, int most, const Changed& changed) {
    return thumbnail ? engine::make<CountSelector>(thumbnail, count, most, changed) : nullptr;
}

bool CountSelector::init(Node* thumbnail, int first, int limit, const Changed& function) {
    constexpr float kBelow = 12, kHalfWidth = 88;  // of its panel, with some air
    if (!Layer::init()) return false;
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Unit_StrengtheningCountUpDown.ccbi");
    if (!layout) return false;
    addChild(layout);
    // The position is in the parent's coordinates, so the thumbnail must have a parent to convert
    // from.
    Vec2 place = thumbnail->getParent()->convertToWorldSpace(thumbnail->getPosition()) - Vec2(0, kBelow);
    const float width = engine::Director::getInstance()->getWinSize().width;
    // Keeps 88 free on both sides: on a width of 640, x stays between 88 and 552, so a thumbnail
    // at 40 gets its panel at 88.
    place.x = std::min(std::max(place.x, kHalfWidth), width - kHalfWidth);
    layout->setPosition(place);
    for (const char* name : kButtons) {
        layout->AddInputDelegate(name, this);
        if (auto* button = layout->GetUIComponent<UISpriteButton>(name)) button->setPressedRepeatedly(true);
    }
    // Callback and limit must be in place before setCount, which reports through the one and
    // clamps by the other.
    changed = function;
    most = limit;
    setCount(first);
    setFixedPriority(0);
    return true;
}

void CountSelector::setCount(int value) {
    // The upper bound is applied last and wins: with most at -1 a value of 0 becomes -1, and both
    // disabled marks show.
    count = std::min(std::max(value, 0), most);
    layout->setShown("btn_plus_disabled", count >= most);
    layout->setShown("btn_minus_disabled", count < 1);
    // Called also when clamping left the count as it was.
    if (changed) changed(count);
}

void CountSelector::step(Node* button, int size) {
    const std::string name = UIInputComponent::nameOf(button);
    if (name == "btn_plus") setCount(count + size);
    if (name == "btn_minus") setCount(count - size);
}

void CountSelector::OnPressed(Touch*, Node* node, int repeat) {
    constexpr int kSlowSteps = 10;
    // Holding on speeds up the count: from the tenth repeat it goes by tens. At 25 with most 40 it
    // reaches 35, then stops at 40.
    step(node, repeat < kSlowSteps ? 1 : 10);
}

void CountSelector::OnTouchEnded(Touch*, Node* node) {
    step(node, 1);
    isGuided = false;  // each guided tap is good for one touch, which may have been too short
}

void CountSelector::showTutorial(int wanted, std::function<void()> chosen) {
    // The wanted count becomes the ceiling, so plus cannot overshoot and reaching most means the
    // lesson is done. With 8 to be had and 3 wanted, most is 3, and a count of 5 drops to 3 in the
    // next line.
    most = std::min(most, wanted);
    setCount(count);
    schedule(
        [this, chosen = std::move(chosen)](float) {
            if (count < most) {
                // The flag keeps the guide from being set anew on every frame; OnTouchEnded clears
                // it, and the next frame guides again.
                if (!isGuided) isGuided = GuidedTap::button(this, layout, "btn_plus");
                return;
            }
            GuidedTap::end();
            // Removal may destroy this layer together with the scheduled function that holds
            // chosen, so a copy on the stack is what gets called.
            const std::function<void()> then = chosen;
            removeFromParent();
            then();
        },
        0, "tutorial");
}

void CountSelector::setFixedPriority(int priority) {
    // Lets a later call replace the listener that init registered instead of adding a second one.
    getEventDispatcher()->removeListenersFor(this);
    // Lower fixed priorities hear a touch first, so the buttons go one ahead of the listener
    // beside them: -10 gives them -11.
    for (const char* name : kButtons) {
        if (auto* button = layout->GetUIComponent<UISpriteButton>(name))
            button->setFixedPriority(priority == 0 ? 0 : priority - 1);
    }
    auto* beside = engine::TouchListener::create();
    // Only a claimed touch brings its release to onTouchEnded.
    beside->onTouchBegan = [](Touch*, Event*) { return true; };
    beside->onTouchEnded = [this](Touch*, Event*) { removeFromParent(); };
    if (priority == 0)
        getEventDispatcher()->addListener(beside, this);
    else
        getEventDispatcher()->addListener(beside, priority, this);
}

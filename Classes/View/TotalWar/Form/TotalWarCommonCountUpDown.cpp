/*
 * Shows a pair of step buttons from a layout and turns each touch on them into a call of onStep
 * with 1 or -1. No number is kept here: the owner counts in onStep and greys a button at its
 * limit. The grey picture over a button is itself the record that it is disabled, and the touch
 * handler looks at it before it steps.
 */
#include "Classes/View/TotalWar/Form/TotalWarCommonCountUpDown.h"

#include "Classes/View/Widget/Button/ResponsiveUISpriteButton.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

using Drelm::Framework::UI::Component::UIInputComponent;
using Button = Drelm::Framework::UI::Component::UISpriteButton;

namespace {

// The order matters: index 0 is the plus and index 1 the minus for the setters and for the sign of
// a step.
constexpr const char* kButtons[] = {"btn_plus", "btn_minus"};

// "btn_plus" gives "btn_plus_disabled", the name of its grey picture in the layout.
std::string greyOf(const std::string& button) {
    return button + "_disabled";
}

}  // namespace

TotalWarCommonCountUpDown* TotalWarCommonCountUpDown::create() {
    return engine::make<TotalWarCommonCountUpDown>();
}

bool TotalWarCommonCountUpDown::init() {
    return Node::init() && setUp();
}

bool TotalWarCommonCountUpDown::setUp() {
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/Unit_StrengtheningCountUpDown.ccbi");
    if (!layout) return false;
    layout->setPosition(50, 50);
    addChild(layout);
    for (const char* name : kButtons) {
        layout->AddInputDelegate(name, this);
        if (auto* button = layout->GetUIComponent<Button>(name)) button->setPressedRepeatedly(true);
        layout->setShown(greyOf(name), false);
    }
    return true;
}

void TotalWarCommonCountUpDown::setPlusDisable(bool disabled) {
    layout->setShown(greyOf(kButtons[0]), disabled);
}

void TotalWarCommonCountUpDown::setMinusDisable(bool disabled) {
    layout->setShown(greyOf(kButtons[1]), disabled);
}

// The grey pictures are left alone, so a button at its limit is still disabled when the pair is
// shown again.
void TotalWarCommonCountUpDown::setButtonVisible(bool visible) {
    setVisible(visible);
    for (const char* name : kButtons) {
        auto* button = layout->GetUIComponent<Button>(name);
        if (!button) continue;
        button->setTouchEnabled(visible);
        button->SetEnabled(visible);
    }
}

void TotalWarCommonCountUpDown::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    const Node* grey = layout->getOptionalComponent(greyOf(name));
    // Repeats of a held button come through here too, so holding stops stepping once onStep has
    // greyed the button.
    if (grey && grey->isVisible()) return;
    if (onStep) onStep(name == kButtons[0] ? 1 : -1);
}

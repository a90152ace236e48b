/*
 * Keeps an on/off state in step with a mark in a layout and reports taps through onTap. setUp()
 * finds the named parts and has to come before addIcon(), which needs the icon's place. Taps and
 * callers both change the state through setOn(), but only a tap calls onTap.
 */
#include "Classes/View/TotalWar/Form/TotalWarCommonRadioButton.h"

#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"

using Drelm::Framework::UI::Component::UIInputComponent;

TotalWarCommonRadioButton* TotalWarCommonRadioButton::create(Drelm::Framework::UI::UILayer* layout,
                                                             engine::Sprite* icon) {
    return engine::make<TotalWarCommonRadioButton>(layout, icon);
}

bool TotalWarCommonRadioButton::init(Drelm::Framework::UI::UILayer* layout, engine::Sprite* icon) {
    if (!layout || !Node::init()) return false;
    setUp(layout);
    addIcon(icon);
    return true;
}

// Parts the layout lacks stay null and are skipped later. The layout is not added as a child here;
// that is left to the caller.
void TotalWarCommonRadioButton::setUp(Drelm::Framework::UI::UILayer* layout) {
    iconPlace = layout->GetUIComponent("nodeIcon");
    mark = layout->GetUIComponent("checkBox_mark");
    button = layout->GetUIComponent<ResponsiveUINodeButton>("btnCheck");
    if (button) button->AddDelegate(this);
    setOn(false);
}

void TotalWarCommonRadioButton::addIcon(engine::Sprite* icon) {
    if (!icon || !iconPlace) return;
    icon->setPosition(Vec2(iconPlace->getContentSize()) * 0.5f);
    iconPlace->addChild(icon);
}

// Does not call onTap, so an owner may switch the other choices off from within onTap without
// setting off a round of calls.
void TotalWarCommonRadioButton::setOn(bool value) {
    on = value;
    if (mark) mark->setVisible(on);
    if (button) button->clearHighlightCache();
}

void TotalWarCommonRadioButton::setSwallowsTouches(bool swallows) {
    if (button) button->setSwallowsTouches(swallows);
}

void TotalWarCommonRadioButton::OnTouchEnded(Touch*, Node* node) {
    if (UIInputComponent::nameOf(node) != "btnCheck") return;
    // The state flips first, so isOn() gives the new value inside onTap.
    setOn(!on);
    if (onTap) onTap(this);
}

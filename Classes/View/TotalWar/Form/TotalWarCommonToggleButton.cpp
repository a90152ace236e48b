/*
 * Shows a chip from a layout and keeps its on/off state, its text colour and an optional number in
 * a badge. A tap flips the state through setOn() and then calls onTap, while a direct setOn()
 * changes the look silently. The badge is made when a number is first set and is only hidden
 * afterwards, so later numbers use it again.
 */
#include "Classes/View/TotalWar/Form/TotalWarCommonToggleButton.h"

#include "Classes/View/Widget/Badge.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

TotalWarCommonToggleButton* TotalWarCommonToggleButton::create() {
    return engine::make<TotalWarCommonToggleButton>();
}

TotalWarCommonToggleButton* TotalWarCommonToggleButton::create(const std::string& text, engine::Sprite* icon,
                                                               const Size& size) {
    TotalWarCommonToggleButton* toggle = create();
    if (!toggle) return nullptr;
    // The layout is there to be written to, since init() fails without it.
    toggle->layout->setText("lblName", text);
    toggle->setContentSize(size);
    icon ? toggle->addIconImage(icon) : toggle->setTextCenter();
    return toggle;
}

bool TotalWarCommonToggleButton::init() {
    if (!Node::init()) return false;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/TotalWar/TotalWar_ToggleButton.ccbi");
    if (!layout) return false;
    setContentSize(layout->getContentSize());
    setAnchorPoint(Vec2(0.5f, 0.5f));
    layout->setPosition(Vec2(getContentSize()) * 0.5f);
    addChild(layout);
    layout->AddInputDelegate("button", this);
    if (auto* button = layout->GetUIComponent<ResponsiveUINodeButton>("button"))
        button->setSwallowsTouches(false);
    // Run once at the start so that the picture and the text colour match the off state whatever
    // the layout file shows.
    setOn(false);
    return true;
}

void TotalWarCommonToggleButton::addIconImage(engine::Sprite* icon) {
    // Half of the icon's own size, not of its place: an icon of 60 by 40 is put at (30, 20).
    icon->setPosition(Vec2(icon->getContentSize()) * 0.5f);
    if (Node* place = layout->GetUIComponent("nodeImagePos")) place->addChild(icon);
}

void TotalWarCommonToggleButton::setTextCenter() {
    Node* button = layout->GetUIComponent("button");
    Node* text = layout->GetUIComponent("lblName");
    // Goes by the width of the button in the layout, not by the size given to create(): a button
    // 240 wide puts the text at x = 120.
    if (button && text) text->setPositionX(button->getContentSize().width / 2);
}

void TotalWarCommonToggleButton::setOn(bool value) {
    constexpr engine::Color3B kInk(65, 66, 88);
    on = value;
    layout->setShown("sprOn", on);
    if (Node* text = layout->GetUIComponent("lblName")) text->setColor(on ? engine::Color3B::white : kInk);
    if (auto* button = layout->GetUIComponent<ResponsiveUINodeButton>("button"))
        button->clearHighlightCache();
}

void TotalWarCommonToggleButton::setNumber(int value) {
    // Zero is a number like others and goes to the badge; -1 takes the badge away. getNumber()
    // gives 0 in both cases, so it can't tell them apart.
    if (value < 0) return clearNumber();
    if (!badge) {
        Node* place = layout->GetUIComponent("nodeBadgePos");
        badge = place ? Badge::create() : nullptr;
        if (!badge) return;
        place->addChild(badge, 10);
    }
    badge->showCount(value);
    // Needed after clearNumber(), which hides the badge but keeps it.
    badge->setVisible(true);
    number = value;
}

void TotalWarCommonToggleButton::clearNumber() {
    if (badge) badge->hide();
    number = 0;
}

void TotalWarCommonToggleButton::OnTouchEnded(Touch*, Node* node) {
    const std::string name = Drelm::Framework::UI::Component::UIInputComponent::nameOf(node);
    if (name.empty()) return;
    // Flipped before onTap, so that the listener reads the new state from isOn().
    if (name == "button") setOn(!on);
    if (onTap) onTap(this);
}

/*
 * Builds a chip from stacked boards and lays its content over them. init makes the button, both
 * boards and the veil; the factories then add text, icon or picture, and setContentSize places
 * whatever is there. setOn changes the state and brings the on board and the text colour in line
 * with it. A tap returns from the button through OnTouchEnded, which goes through the same setOn
 * before calling back.
 */
#include "Classes/View/Widget/Button/ToggleLabelButton.h"

#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"

using Drelm::Framework::UI::Component::UIInputComponent;
using engine::NineSlice;

namespace {

constexpr const char *kOff = "06_Unit/bgi_Sort_off.png", *kOn = "06_Unit/bgi_Sort_on.png";
constexpr int kContentOrder = 20, kVeilOrder = 30;

}  // namespace

ToggleLabelButton* ToggleLabelButton::create() {
    return engine::make<ToggleLabelButton>();
}

ToggleLabelButton* ToggleLabelButton::create(const std::string& text, const Size& size) {
    ToggleLabelButton* toggle = create();
    // The text has to exist before setContentSize, which is what gives the label its place.
    toggle->setText(text);
    toggle->setContentSize(size);
    return toggle;
}

ToggleLabelButton* ToggleLabelButton::create(engine::Sprite* picture, const Size& size) {
    ToggleLabelButton* toggle = create();
    toggle->picture = picture;
    if (picture) toggle->addChild(picture, kContentOrder);
    toggle->setContentSize(size);
    return toggle;
}

ToggleLabelButton* ToggleLabelButton::create(engine::Sprite* icon, const std::string& text,
                                             const Size& size) {
    ToggleLabelButton* toggle = create();
    // Stored ahead of the layout below, because the label's place depends on whether there is an
    // icon.
    toggle->icon = icon;
    if (icon) toggle->addChild(icon, kContentOrder);
    toggle->setText(text);
    toggle->setContentSize(size);
    return toggle;
}

bool ToggleLabelButton::init() {
    if (!Node::init()) return false;
    button = ResponsiveUINodeButton::Create();
    button->SetName("button");
    button->AddDelegate(this);
    button->setAnchorPoint(Vec2(0.5f, 0.5f));
    // Touches that begin on the chip still reach the listeners behind it.
    button->setSwallowsTouches(false);
    addChild(button);
    // The off board stays visible all the time; the on board lies above it at order 10, so setOn
    // only has to show or hide that one.
    button->addChild(offBoard = NineSlice::create(kOff), 0);
    button->addChild(onBoard = NineSlice::create(kOn), 10);
    // Dims the whole chip while it is disabled, which is why it lies above the content at order
    // 20.
    addChild(veil = NineSlice::create(kOff), kVeilOrder);
    veil->setColor(engine::Color3B::black);
    veil->setOpacity(100);
    veil->setVisible(false);
    setAnchorPoint(Vec2(0.5f, 0.5f));
    setContentSize(Size(240, 80));
    setOn(false);
    return true;
}

Node* ToggleLabelButton::getButton() const {
    return button;
}

void ToggleLabelButton::setText(const std::string& text, float fontSize) {
    label = Quorvane::LabelFactory::create(text, fontSize);
    label->setAlignment(engine::HAlign::center, engine::VAlign::center);
    // The new label gets its colour from the current state here, but no place; that comes with the
    // next setContentSize.
    addChild(label, kContentOrder);
    colorText();
}

void ToggleLabelButton::colorText() {
    constexpr engine::Color3B kInk(65, 66, 88);
    if (label) label->setColor(on ? engine::Color3B::white : kInk);
}

void ToggleLabelButton::setOn(bool value) {
    on = value;
    onBoard->setVisible(on);
    colorText();
    button->clearHighlightCache();
}

void ToggleLabelButton::setEnabled(bool enabled) {
    // Veil and touch flag change together; isEnabled reads the flag, so there is no separate field
    // to keep in step.
    veil->setVisible(!enabled);
    button->setTouchEnabled(enabled);
}

bool ToggleLabelButton::isEnabled() const {
    return button->isTouchEnabled();
}

void ToggleLabelButton::setContentSize(const Size& size) {
    constexpr float kIconPlace = 40;
    Node::setContentSize(size);
    // Until init has made the button there are no parts to lay out, so only the node's own size is
    // set.
    if (!button) return;
    const Vec2 middle(size.width / 2, size.height / 2);
    for (Node* part : {static_cast<Node*>(button), static_cast<Node*>(offBoard), static_cast<Node*>(onBoard),
                       static_cast<Node*>(veil)}) {
        // The boards are children of the button and the veil is a child of this node, yet one
        // middle serves them all because the button has the same size as the node.
        part->setContentSize(size);
        part->setPosition(middle);
    }
    const float height = size.height * 0.494f;
    if (icon) icon->setPosition(kIconPlace, height);
    if (picture) picture->setPosition(size.width * 0.494f, height);
    // With an icon the text is centred between the icon's place and the right edge: a width of 240
    // gives (240 + 40) / 2 = 140. Without one it is 240 * 0.494, about 118.6.
    if (label) label->setPosition(icon ? (size.width + kIconPlace) / 2 : size.width * 0.494f, height);
}

void ToggleLabelButton::OnTouchEnded(Touch*, Node* node) {
    // Matches the name that init gave the button; touches from other nodes are ignored.
    if (UIInputComponent::nameOf(node) != "button") return;
    setOn(!on);
    if (callback) callback(this);
}

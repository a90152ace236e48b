/*
 * Draws a tick box inside a button, with an optional plate and a text or picture, and flips its
 * state on a tap. The button holds the plate, box, tick, picture and the dark veils of the
 * disabled state; the label is a child of the check box itself. The setters lean on each other:
 * setBackground() rebuilds the plate, then calls setEnabled() for veils and colours and
 * setContentSize() for the layout. init() must therefore create the button and the box parts
 * before calling it.
 */
#include "Classes/View/Widget/Button/CheckBox.h"

#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"

using Drelm::Framework::UI::Component::UIInputComponent;
using engine::NineSlice;
using engine::Sprite;

namespace {

constexpr const char *kPlate = "00_common/btn_blue_small.png", *kBox = "00_common/btn_checkbox.png";
constexpr engine::Color3B kInk(65, 66, 88);
// Within the button the plate is at 0, box and picture at 10, the tick at 20 and the veils at 30,
// so a veil also covers the tick.
constexpr int kVeilOrder = 30;

template <class Part>
Part* veilOf(const char* file) {
    // The veil is a translucent black copy of the same picture, so it darkens just the shape it
    // covers.
    Part* veil = Part::create(file);
    veil->setColor(engine::Color3B::black);
    veil->setOpacity(100);
    return veil;
}

}  // namespace

CheckBox* CheckBox::create() {
    return engine::make<CheckBox>();
}

CheckBox* CheckBox::create(const std::string& text, const Size& size, float fontSize) {
    CheckBox* made = create();
    made->label = Quorvane::LabelFactory::create(text, fontSize);
    made->label->setAlignment(engine::HAlign::center, engine::VAlign::center);
    made->addChild(made->label, kVeilOrder);
    // The size is set last because this call also places the label; the same goes for the picture
    // below.
    made->setContentSize(size);
    return made;
}

CheckBox* CheckBox::create(Sprite* picture, const Size& size) {
    CheckBox* made = create();
    made->picture = picture;
    if (picture) made->button->addChild(picture, 10);
    made->setContentSize(size);
    return made;
}

bool CheckBox::init() {
    if (!Node::init()) return false;
    button = ResponsiveUINodeButton::Create();
    button->SetName("button");
    button->AddDelegate(this);
    button->setAnchorPoint(Vec2(0.5f, 0.5f));
    addChild(button);
    button->addChild(box = Sprite::create(kBox), 10);
    button->addChild(mark = Sprite::create("00_common/btn_check.png"), 20);
    button->addChild(boxVeil = veilOf<Sprite>(kBox), kVeilOrder);
    setAnchorPoint(Vec2(0.5f, 0.5f));
    setBackground(true);
    setOn(false);
    return true;
}

void CheckBox::setOn(bool value) {
    on = value;
    mark->setVisible(on);
    // The tick is part of the button's look, so a glow picture kept from before would show the old
    // state.
    button->clearHighlightCache();
}

void CheckBox::setEnabled(bool value) {
    enabled = value;
    button->SetEnabled(enabled);
    boxVeil->setVisible(!enabled);
    // Without a plate there is no plate veil either, and the label keeps the dark ink that
    // setBackground() gave it.
    if (!plate) return;
    plateVeil->setVisible(!enabled);
    if (label) label->setColor(enabled ? engine::Color3B::white : engine::Color3B::grey);
}

void CheckBox::setBackground(bool hasPlate) {
    // The old plate goes first, so repeated calls don't pile up plates and veils.
    if (plate) {
        plate->removeFromParent();
        plateVeil->removeFromParent();
        plate = plateVeil = nullptr;
    }
    if (hasPlate) {
        button->addChild(plate = NineSlice::create(kPlate), 0);
        button->addChild(plateVeil = veilOf<NineSlice>(kPlate), kVeilOrder);
    } else if (label) {
        label->setColor(kInk);
    }
    setEnabled(enabled);
    // The size stays the same, but box, tick and label have other places with and without the
    // plate.
    setContentSize(getContentSize());
}

void CheckBox::setSwallowsTouches(bool swallows) {
    button->setSwallowsTouches(swallows);
}

void CheckBox::setContentSize(const Size& size) {
    constexpr float kBoxRoom = 35, kBoxPlace = 30;
    Node::setContentSize(size);
    // A size may be set before init() has made the button; then only the node's own size is
    // stored.
    if (!button) return;
    const Vec2 middle(size.width / 2, size.height / 2);
    button->setContentSize(size);
    button->setPosition(middle);
    if (plate) {
        for (NineSlice* part : {plate, plateVeil}) {
            part->setContentSize(size);
            part->setPosition(middle);
        }
    }
    const float boxWidth = box->getContentSize().width;
    // On a plate 200 wide the box is placed at x = 200 - 30 = 170 and the content at (200 - 35) /
    // 2 = 82.5. Without a plate, the box moves to the left and the label follows after it.
    const float x = plate ? size.width - kBoxPlace : boxWidth * 0.8f;
    box->setPosition(x, size.height * 0.491f);
    boxVeil->setPosition(x, size.height * 0.491f);
    mark->setPosition(x, size.height * 0.527f);
    const Vec2 content((size.width - kBoxRoom) / 2, size.height * 0.509f);
    if (picture) picture->setPosition(content);
    if (!label) return;
    label->setPosition(plate ? content : Vec2(boxWidth + label->getContentSize().width * 0.6f, content.y));
}

void CheckBox::OnTouchEnded(Touch*, Node* node) {
    // The name must match the one given in init(); events of other nodes are ignored.
    if (UIInputComponent::nameOf(node) != "button") return;
    // The state changes before the callback, so isOn() already gives the new value there.
    setOn(!on);
    if (callback) callback(this);
}

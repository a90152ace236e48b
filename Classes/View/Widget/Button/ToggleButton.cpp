#include "Classes/View/Widget/Button/ToggleButton.h"

#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/Touch.h"

#include <algorithm>

using engine::Sprite;

namespace {

constexpr float kSlideSeconds = 0.2f, kMaskAlpha = 0.1f;

std::string picture(const char* name, bool enabled) {
    return std::string("toggle/") + name + (enabled ? "_enabled.png" : "_disabled.png");
}

}  // namespace

ToggleButton* ToggleButton::create() {
    return engine::make<ToggleButton>();
}

bool ToggleButton::init() {
    Sprite* mask = Sprite::create("toggle/bgi_Toggle_mask.png");
    onTrack = Sprite::create(picture("bgi_On", true));
    offTrack = Sprite::create(picture("bgi_Off", true));
    thumb = Sprite::create(picture("btn_Toggle", true));
    if (!mask || !onTrack || !offTrack || !thumb || !Control::init()) return false;
    const Size size = mask->getContentSize();
    setContentSize(size);
    mask->setPosition(size.width / 2, size.height / 2);
    auto* track = engine::ClippingNode::create(mask);
    track->setAlphaThreshold(kMaskAlpha);
    track->addChild(offTrack);
    track->addChild(onTrack);
    addChild(track);
    addChild(thumb, 1);
    offPlace = thumb->getContentSize().width - size.width;
    slideTo(0);
    return true;
}

void ToggleButton::slideTo(float place) {
    slider = std::clamp(place, offPlace, 0.0f);
    const Size size = getContentSize();
    onTrack->setPosition(size.width / 2 + slider, size.height / 2);
    offTrack->setPosition(size.width / 2 + slider - offPlace, size.height / 2);
    onTrack->setVisible(slider > offPlace);  // no green rim around the thumb
    thumb->setPosition(size.width - thumb->getContentSize().width / 2 + slider, size.height / 2);
}

void ToggleButton::showPictures(bool held) {
    onTrack->setTexture(picture("bgi_On", isEnabled()));
    offTrack->setTexture(picture("bgi_Off", isEnabled()));
    thumb->setTexture(held ? "toggle/btn_Toggle_active.png" : picture("btn_Toggle", isEnabled()));
}

void ToggleButton::setOn(bool isOn, bool animated) {
    on = isOn;
    const float end = on ? 0 : offPlace;
    stopAllActions();
    if (animated) {
        runAction(engine::ActionTween::create(kSlideSeconds, "sliderXPosition", slider, end));
    } else {
        slideTo(end);
    }
    sendEvent(engine::ControlEvent::valueChanged);
}

void ToggleButton::setEnabled(bool enabled) {
    Control::setEnabled(enabled);
    showPictures(false);
}

bool ToggleButton::onTouchBegan(Touch* touch, Event*) {
    if (!takesTouch(touch)) return false;
    moved = false;
    grip = convertToNodeSpace(touch->getLocation()).x - slider;
    showPictures(true);
    return true;
}

void ToggleButton::onTouchMoved(Touch* touch, Event*) {
    moved = true;
    slideTo(convertToNodeSpace(touch->getLocation()).x - grip);
}

void ToggleButton::onTouchEnded(Touch* touch, Event*) {
    showPictures(false);
    const bool isRight = convertToNodeSpace(touch->getLocation()).x >= getContentSize().width / 2;
    setOn(moved ? isRight : !on, true);
}

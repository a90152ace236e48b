/*
 * Draws a two-position switch by sliding two tracks inside a mask, with a thumb above them. The
 * number slider stands behind the picture: 0 is on, offPlace is off, and slideTo turns it into the
 * positions of all three sprites. A drag calls slideTo directly, while setOn goes there at once or
 * through a tween that comes back in updateTweenAction. Looks are separate from places: show
 * changes textures only.
 */
#include "Classes/View/Widget/Button/ToggleButton.h"

#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/event/Touch.h"

#include <algorithm>

using engine::Sprite;

namespace {

constexpr float kSlideSeconds = 0.2f, kMaskAlpha = 0.1f;

}  // namespace

ToggleButton* ToggleButton::create() {
    const auto picture = [](const char* name) {
        return Sprite::create(std::string("toggle/") + name + ".png");
    };
    return create(picture("bgi_Toggle_mask"), picture("bgi_On_enabled"), picture("bgi_On_disabled"),
                  picture("bgi_Off_enabled"), picture("bgi_Off_disabled"), picture("btn_Toggle_enabled"),
                  picture("btn_Toggle_disabled"), picture("btn_Toggle_active"));
}

ToggleButton* ToggleButton::create(Sprite* mask, Sprite* on, Sprite* onDisabled, Sprite* off,
                                   Sprite* offDisabled, Sprite* thumb, Sprite* thumbDisabled,
                                   Sprite* thumbActive) {
    auto made = RefPtr<ToggleButton>::adopt(new ToggleButton);
    const bool isReady =
        made->initWithMaskSprite(mask, on, onDisabled, off, offDisabled, thumb, thumbDisabled, thumbActive);
    return isReady ? engine::pooled(made) : nullptr;
}

bool ToggleButton::initWithMaskSprite(Sprite* mask, Sprite* on, Sprite* onDisabled, Sprite* off,
                                      Sprite* offDisabled, Sprite* thumbPicture, Sprite* thumbDisabled,
                                      Sprite* thumbActive) {
    // All eight pictures are checked before anything is built, since their textures and sizes are
    // read below without further tests.
    for (const Sprite* picture :
         {mask, on, onDisabled, off, offDisabled, thumbPicture, thumbDisabled, thumbActive}) {
        if (!picture) return false;
    }
    if (!Control::init()) return false;
    onTrack = on;
    offTrack = off;
    thumb = thumbPicture;
    enabledLook = {on->getTexture(), off->getTexture(), thumb->getTexture()};
    disabledLook = {onDisabled->getTexture(), offDisabled->getTexture(), thumbDisabled->getTexture()};
    heldLook = {on->getTexture(), off->getTexture(), thumbActive->getTexture()};
    const Size size = mask->getContentSize();
    setContentSize(size);
    mask->setPosition(size.width / 2, size.height / 2);
    auto* track = engine::ClippingNode::create(mask);
    track->setAlphaThreshold(kMaskAlpha);
    track->addChild(offTrack);
    track->addChild(onTrack);
    addChild(track);
    addChild(thumb, 1);
    // The way the thumb can travel, as a negative number: a thumb of 30 on a mask of 80 gives -50.
    // It must not be above 0, because slideTo uses it as the lower bound of std::clamp.
    offPlace = thumb->getContentSize().width - size.width;
    // Agrees with the initial on = true and, unlike setOn, sends no event.
    slideTo(0);
    return true;
}

void ToggleButton::slideTo(float place) {
    slider = std::clamp(place, offPlace, 0.0f);
    const Size size = getContentSize();
    // The tracks move as one strip. With a width of 80 and offPlace -50, slider 0 centres the on
    // track at 40 and the off track at 90; slider -50 puts them at -10 and 40.
    onTrack->setPosition(size.width / 2 + slider, size.height / 2);
    offTrack->setPosition(size.width / 2 + slider - offPlace, size.height / 2);
    onTrack->setVisible(slider > offPlace);  // no green rim around the thumb
    thumb->setPosition(size.width - thumb->getContentSize().width / 2 + slider, size.height / 2);
}

void ToggleButton::show(const Look& look) {
    onTrack->setTexture(look.onTrack);
    offTrack->setTexture(look.offTrack);
    thumb->setTexture(look.thumb);
}

void ToggleButton::setOn(bool isOn, bool animated) {
    on = isOn;
    const float end = on ? 0 : offPlace;
    // A tween still under way would go on pulling the slider to its old goal.
    stopAllActions();
    if (animated) {
        // Starts from the current place, so a dragged thumb glides on from where it was let go.
        // The event below goes out before the slide is over, with the new state already set.
        runAction(engine::ActionTween::create(kSlideSeconds, "sliderXPosition", slider, end));
    } else {
        slideTo(end);
    }
    sendEvent(engine::ControlEvent::valueChanged);
}

void ToggleButton::setEnabled(bool enabled) {
    Control::setEnabled(enabled);
    // Until initWithMaskSprite has stored the thumb there are no sprites to change.
    if (thumb) show(enabled ? enabledLook : disabledLook);
}

bool ToggleButton::onTouchBegan(Touch* touch, Event*) {
    if (!takesTouch(touch)) return false;
    moved = false;
    // Held fixed for the whole drag, so the thumb does not jump to the finger. A touch at 60 with
    // slider 0 gives 60; the finger at 45 then means slider -15.
    grip = convertToNodeSpace(touch->getLocation()).x - slider;
    show(heldLook);
    return true;
}

void ToggleButton::onTouchMoved(Touch* touch, Event*) {
    moved = true;
    slideTo(convertToNodeSpace(touch->getLocation()).x - grip);
}

void ToggleButton::onTouchEnded(Touch* touch, Event*) {
    // Asked anew, as the switch may have been disabled during the touch.
    show(isEnabled() ? enabledLook : disabledLook);
    // After any move, the half of the switch under the finger decides, not the thumb's place;
    // without a move the state turns over. Cancelled touches are settled here too.
    const bool isRight = convertToNodeSpace(touch->getLocation()).x >= getContentSize().width / 2;
    setOn(moved ? isRight : !on, true);
}

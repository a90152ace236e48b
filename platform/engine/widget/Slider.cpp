/*
 * Shows a value as a thumb and a cropped progress picture on a track, and turns horizontal touch
 * positions back into values. Touches, new bounds and direct calls all pass through setValue,
 * which clamps, lays out the sprites and sends value-changed. The slider is selected from the
 * accepted touch until its end, and moves count only in between.
 */
#include "platform/engine/widget/Slider.h"

#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/widget/Sight.h"

#include <algorithm>

namespace engine {

Slider* Slider::create(const std::string& track, const std::string& progress, const std::string& thumb) {
    auto slider = RefPtr<Slider>::adopt(new Slider());
    if (!slider->initWithSprites(Sprite::create(track), Sprite::create(progress), Sprite::create(thumb))) {
        return nullptr;
    }
    return pooled(slider);
}

Slider::Slider() = default;

bool Slider::initWithSprites(Sprite* trackSprite, Sprite* progressSprite, Sprite* thumbSprite) {
    if (!trackSprite || !progressSprite || !thumbSprite || !Control::init()) return false;
    track = trackSprite;
    progress = progressSprite;
    thumb = thumbSprite;
    // Kept from the whole picture, because layOut crops the sprite's own rectangle again and
    // again.
    progressRect = progress->getTextureRect();
    Size size = track->getContentSize();
    setContentSize(Size(size.width, std::max(size.height, thumb->getContentSize().height)));
    // Anchored at the left, so that cropping the width leaves the left end in place.
    progress->setAnchorPoint(Vec2(0, 0.5f));
    for (Sprite* sprite : {track, progress, thumb}) addChild(sprite);
    layOut();
    return true;
}

void Slider::setMinimumValue(float newValue) {
    minimum = newValue;
    setValue(value);
}

void Slider::setMaximumValue(float newValue) {
    maximum = newValue;
    setValue(value);
}

void Slider::setValue(float newValue) {
    // Suppose a handler rounds to tenths. Setting 0.43 sends an event, the handler sets 0.4 and
    // that sends a second one; setting 0.4 again from there changes nothing and returns, which
    // ends the recursion.
    float before = value;
    apply(newValue);
    // A handler that corrects the value may do so again in the call that this causes: once nothing changes
    // any more, the handlers already know it.
    if (sending && value == before) return;
    bool outermost = !std::exchange(sending, true);
    // A handler may remove the slider, and sending is still written after the event.
    RefPtr<Slider> keep = this;
    sendEvent(ControlEvent::valueChanged);
    if (outermost) sending = false;
}

void Slider::apply(float newValue) {
    value = std::max(minimum, std::min(newValue, maximum));
    layOut();
}

void Slider::layOut() {
    Size size = getContentSize();
    // Equal bounds would divide by zero, so the thumb then stands at the left.
    float share = maximum > minimum ? (value - minimum) / (maximum - minimum) : 0;
    track->setPosition(size.width / 2, size.height / 2);
    thumb->setPosition(size.width * share, size.height / 2);
    Size full = progressRect.size;
    progress->setPosition((size.width - full.width) / 2, size.height / 2);
    // With a share of 0.25 and a picture 80 points wide, the left 20 points show.
    progress->setTextureRect(Rect(progressRect.origin, Size(full.width * share, full.height)));
}

void Slider::setEnabled(bool on) {
    Control::setEnabled(on);
    for (Sprite* sprite : {track, progress, thumb}) sprite->setColor(on ? Color3B::white : Color3B::grey);
}

// The thumb reaches over the track's ends.
bool Slider::isTouchInside(Touch* touch) const {
    if (!touch) return false;
    Size size = getContentSize();
    float overhang = thumb->getContentSize().width / 2;
    // A thumb 20 points wide on a 100-point track accepts x from -10 to 110; valueAt clamps the
    // overhang to the bounds.
    Rect area(-overhang, 0, size.width + 2 * overhang, size.height);
    return area.containsPoint(convertToNodeSpace(touch->getLocation())) &&
           isInSight(this, touch->getLocation());
}

float Slider::valueAt(Touch* touch) const {
    float width = getContentSize().width;
    float share = width > 0 ? convertToNodeSpace(touch->getLocation()).x / width : 0;
    return minimum + (maximum - minimum) * std::clamp(share, 0.0f, 1.0f);
}

bool Slider::onTouchBegan(Touch* touch, Event*) {
    if (isSelected() || !takesTouch(touch)) return false;
    setSelected(true);
    setValue(valueAt(touch));
    return true;
}

void Slider::onTouchMoved(Touch* touch, Event*) {
    if (touch && isSelected()) setValue(valueAt(touch));
}

// Value-changed goes out once more while the thumb is still held; then it is free.
void Slider::onTouchEnded(Touch*, Event*) {
    if (!isSelected()) return;
    // Keeps the slider alive if a handler removes it, as setSelected follows the event.
    RefPtr<Slider> keep = this;
    setValue(value);
    setSelected(false);
}

void Slider::onTouchCancelled(Touch* touch, Event* event) {
    onTouchEnded(touch, event);
}

}  // namespace engine

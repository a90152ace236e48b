/*
 * Shows an image stretched to a box and tells a tap from a long press. A touch that hits the box
 * starts a timer: if it runs out, longPressed fires and the lift is ignored, otherwise the lift
 * counts as a tap. The flags held and cancelled carry that outcome between the touch methods.
 * Listeners exist only between onEnter and onExit.
 */
#include "libs/Quorvane/View/List/ThumbnailSprite.h"

#include "libs/Quorvane/View/CCNodeUtil.h"
#include "libs/Quorvane/View/GestureCancel.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/widget/Sight.h"

#include <cmath>
#include <cstdlib>

namespace Quorvane {

ThumbnailSprite* ThumbnailSprite::create(float width, float height) {
    return engine::make<ThumbnailSprite>(width, height);
}

ThumbnailSprite::ThumbnailSprite() = default;
ThumbnailSprite::~ThumbnailSprite() = default;

bool ThumbnailSprite::init() {
    std::abort();
}

bool ThumbnailSprite::init(float width, float height) {
    if (!Layer::init()) return false;
    setTarget(nullptr, nullptr);
    holdSeconds = 0.5f;
    cancelGap = 20;
    setContentSize(Size(width, height));
    if (image) removeChild(image);
    image = engine::Sprite::create();
    addChild(image);
    return true;
}

bool ThumbnailSprite::setImageFromFile(const std::string& path) {
    // The texture is set first, because the scale is worked out from the size it gives the image.
    image->setTexture(path);
    const Size box = getContentSize(), picture = image->getContentSize();
    // Skips an empty picture, which would divide by zero. Each axis has its own scale: 200x100 in
    // a 50x50 box gets 0.25 and 0.5.
    if (picture.width > 0 && picture.height > 0)
        image->setScale(box.width / picture.width, box.height / picture.height);
    image->setAnchorPoint(Vec2(0.5f, 0.5f));
    image->setPosition(Vec2(box) * 0.5f);
    return true;
}

void ThumbnailSprite::setTarget(Callback onTap, Callback onLongPress) {
    tap = std::move(onTap);
    longPress = std::move(onLongPress);
}

// ---- Listening ----

void ThumbnailSprite::setFixedPriority(int priority) {
    ahead.set(this, priority, true, FixedPriorityListener::replaces);
}

void ThumbnailSprite::setSwallowsTouches(bool on) {
    swallows = on;
    if (listener) listener->setSwallowTouches(on);
}

void ThumbnailSprite::onEnter() {
    Layer::onEnter();
    listener = engine::TouchListener::create();
    listener->onTouchBegan = [this](Touch* touch, Event* event) { return onTouchBegan(touch, event); };
    listener->onTouchMoved = [this](Touch* touch, Event* event) { onTouchMoved(touch, event); };
    listener->onTouchEnded = [this](Touch* touch, Event* event) { onTouchEnded(touch, event); };
    listener->onTouchCancelled = [this](Touch* touch, Event* event) { onTouchCancelled(touch, event); };
    // The listener is new on each entry, so the stored setting is applied again.
    listener->setSwallowTouches(swallows);
    getEventDispatcher()->addListener(listener, this);
    // A cancel sent through GestureCancel takes the same path as a cancelled touch.
    cancelListener =
        GestureCancel::listen([this](Touch* touch, Event* event) { onTouchCancelled(touch, event); });
}

void ThumbnailSprite::onExit() {
    unschedule(&ThumbnailSprite::longPressed);  // the touch's end never comes
    getEventDispatcher()->removeListener(listener);
    listener = nullptr;
    GestureCancel::stopListening(cancelListener);
    Layer::onExit();
}

// ---- A touch ----

bool ThumbnailSprite::onTouchBegan(Touch* touch, Event*) {
    // Cleared even if the touch misses, so an earlier cancel can't spoil the next tap.
    cancelled = false;
    if (!CCNodeUtil::hitTest(this, touch->getLocation())) return false;
    start = touch->getLocation();
    held = false;
    // A further touch restarts the wait instead of adding to it.
    unschedule(&ThumbnailSprite::longPressed);
    scheduleOnce(&ThumbnailSprite::longPressed, holdSeconds);
    return true;
}

void ThumbnailSprite::onTouchMoved(Touch* touch, Event*) {
    if (held || cancelled) return;
    const Vec2 way = touch->getLocation() - start;
    // Each axis counts alone: with a gap of 20, (15, 15) keeps the timer and (21, 0) stops it. A
    // tap is still possible afterwards.
    if (std::abs(way.x) > cancelGap || std::abs(way.y) > cancelGap) unschedule(&ThumbnailSprite::longPressed);
}

void ThumbnailSprite::onTouchEnded(Touch*, Event*) {
    // The exchange uses up the cancel, so it silences one lift.
    if (held || std::exchange(cancelled, false)) return;
    unschedule(&ThumbnailSprite::longPressed);
    // A lift that ends a scroll is no tap.
    if (engine::isBeingScrolled(this)) return;
    if (auto callback = tap) callback(this);
}

void ThumbnailSprite::onTouchCancelled(Touch*, Event*) {
    if (held) return;
    unschedule(&ThumbnailSprite::longPressed);
    cancelled = true;
}

void ThumbnailSprite::longPressed(float) {
    // Set before the callback, so the lift that follows doesn't also count as a tap.
    held = true;
    RefPtr<ThumbnailSprite> self = this;  // the callback may close the screen
    if (auto callback = longPress) callback(this);
}

}  // namespace Quorvane

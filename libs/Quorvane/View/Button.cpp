/*
 * Builds a touchable layer around an optional label and an optional picture, both created when
 * first needed. Setting either one resizes the button, and setContentSize then fits the picture
 * and centres both. Touches come through a listener whose functions lead back to this object:
 * onTouchBegan decides whether to claim the touch, onTouchEnded whether to call the target and the
 * callback.
 */
#include "libs/Quorvane/View/Button.h"

#include "libs/Quorvane/View/LabelFactory.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Touch.h"

#include <algorithm>

namespace Quorvane {

namespace {

constexpr float kTextSize = 24;

}  // namespace

Button* Button::create() {
    return engine::make<Button>();
}

Button::Button() = default;

Button::~Button() {
    // The listener's functions capture this button, so it must not outlive it.
    if (listener) getEventDispatcher()->removeListener(listener);
}

bool Button::init() {
    if (!Layer::init()) return false;
    enabled = true;
    ignoreAnchorPointForPosition(false);
    setAnchorPoint(Vec2(0.5f, 0.5f));
    listener = makeListener();
    getEventDispatcher()->addListener(listener, this);
    return true;
}

void Button::setTarget(Ref* receiver, Handler member) {
    target = receiver;
    handler = member;
}

void Button::setTarget(std::function<void()> call) {
    callback = std::move(call);
}

// ---- Text and picture ----

void Button::createLabel() {
    label = LabelFactory::create("", kTextSize);
    label->setAlignment(engine::HAlign::center, engine::VAlign::center);
    label->setPosition(Vec2(getContentSize()) * 0.5f);
    addChild(label, 10);
}

void Button::setText(const std::string& text, float size) {
    if (!label) createLabel();
    label->setString(text);
    label->setSystemFontSize(size);
    setContentSize(label->getContentSize());
}

void Button::setText(const std::string& text) {
    if (!label) createLabel();
    // Keeps the size set before; a label made just now starts with kTextSize.
    setText(text, label->getSystemFontSize());
}

std::string Button::getText() const {
    return label ? label->getString() : "";
}

void Button::setTextColor(const engine::Color3B& color) {
    if (!label) createLabel();
    label->setColor(color);
}

void Button::createImage() {
    image = engine::Sprite::create();
    image->setPosition(Vec2(getContentSize()) * 0.5f);
    addChild(image, 0);
}

void Button::setImageFile(const std::string& file) {
    setImageTexture(engine::TextureCache::getInstance()->addImage(file));
}

void Button::setImageTexture(engine::Texture* texture) {
    if (!texture) return;
    if (!image) createImage();
    image->setTexture(texture);
    // The button is now as large as the texture, so resetTextureSize arrives at a scale of 1.
    setContentSize(texture->getContentSize());
}

void Button::resetTextureSize() {
    if (!image || !image->getTexture()) return;
    const Size picture = image->getTexture()->getContentSize(), size = getContentSize();
    image->setTextureRect(Rect(Vec2(), picture));
    // The smaller ratio keeps the proportions: a picture of 200 by 100 in a button of 100 by 100
    // gets 0.5 and is shown as 100 by 50. An empty picture would divide by zero.
    if (picture.width > 0 && picture.height > 0)
        image->setScale(std::min(size.width / picture.width, size.height / picture.height));
}

void Button::setContentSize(const Size& size) {
    // The size is stored first because resetTextureSize reads it back. Label and picture may both
    // still be missing.
    Layer::setContentSize(size);
    resetTextureSize();
    if (label) label->setPosition(Vec2(size) * 0.5f);
    if (image) image->setPosition(Vec2(size) * 0.5f);
}

// ---- Touches ----

RefPtr<engine::TouchListener> Button::makeListener() {
    RefPtr<engine::TouchListener> made = engine::TouchListener::create();
    made->setSwallowTouches(swallows);
    made->onTouchBegan = [this](Touch* touch, Event* event) { return onTouchBegan(touch, event); };
    made->onTouchEnded = [this](Touch* touch, Event* event) { onTouchEnded(touch, event); };
    made->onTouchCancelled = [this](Touch* touch, Event* event) { onTouchCancelled(touch, event); };
    return made;
}

void Button::setSwallowsTouches(bool on) {
    // Kept here as well, since makeListener reads it when setFixedPriority replaces the listener.
    swallows = on;
    if (listener) listener->setSwallowTouches(on);
}

void Button::setFixedPriority(int priority) {
    // A listener is registered either by scene graph or by number, so the old one is taken off and
    // a new one made. With 0 none is left, and setEnable doesn't bring it back.
    if (listener) getEventDispatcher()->removeListener(listener);
    listener = nullptr;
    if (priority == 0) return;
    listener = makeListener();
    getEventDispatcher()->addListener(listener, priority, this);
}

bool Button::isHit(Touch* touch) const {
    const Node* parent = getParent();
    const Vec2 point = touch->getLocation();
    // The bounding box is in the parent's coordinates, so the touch is converted into those.
    return getBoundingBox().containsPoint(parent ? parent->convertToNodeSpace(point)
                                                 : convertToNodeSpace(point));
}

bool Button::onTouchBegan(Touch* touch, Event*) {
    return enabled && (callback || (target && handler)) && isHit(touch);
}

void Button::onTouchEnded(Touch* touch, Event*) {
    // Asked again, because the button may have been disabled or moved since the touch began.
    if (!enabled || !isHit(touch)) return;
    RefPtr<Button> self = this;  // a handler may close the screen
    if (target && handler) (target->*handler)(this);
    // Copied after the handler has run, so a callback that the handler sets is the one called. The
    // copy also lets the callback replace itself through setTarget while it runs.
    if (auto call = callback) call();
}

}  // namespace Quorvane

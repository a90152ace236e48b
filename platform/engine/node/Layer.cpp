/*
 * Gives a scene its window-sized nodes and its plain filled rectangles. The touch setters only
 * store state and leave it to one function to create, update or drop the listener, whose callbacks
 * go through the virtual handlers, so overrides in subclasses are reached. The rectangle keeps its
 * colour in the node's colour and opacity and puts them together again when it draws.
 */
#include "platform/engine/node/Layer.h"

#include "platform/engine/drawing/Renderer.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"

namespace engine {

Layer* Layer::create() {
    auto* layer = new Layer;
    if (!layer->init()) {
        delete layer;
        return nullptr;
    }
    layer->autorelease();
    return layer;
}

// The anchor still serves as pivot: a layer of 800 by 600 scales about (400, 300), while its
// position names the lower left corner.
Layer::Layer() {
    ignoreAnchorPointForPosition(true);
    setAnchorPoint(Vec2(0.5f, 0.5f));
}

Layer::~Layer() = default;

bool Layer::init() {
    setContentSize(Director::getInstance()->getWinSize());
    return true;
}

void Layer::setTouchEnabled(bool on) {
    touchEnabled = on;
    // Runs even when the value is unchanged, unlike the mode setter, so that enabling again can
    // restore a registration.
    registerTouchListener();
}

void Layer::setTouchMode(TouchMode mode) {
    if (touchMode == mode) return;
    touchMode = mode;
    if (touchEnabled) registerTouchListener();
}

void Layer::setSwallowsTouches(bool on) {
    swallowsTouches = on;
    // Without a listener the stored flag waits until registration applies it.
    if (touchListener) touchListener->setSwallowTouches(on);
}

// Brings the listener in line with switch and mode. A listener that somebody else has removed is registered
// anew.
void Layer::registerTouchListener() {
    if (!touchEnabled || touchMode != TouchMode::oneByOne) {
        getEventDispatcher()->removeListener(touchListener);
        touchListener = nullptr;
        return;
    }
    if (!touchListener) {
        touchListener = TouchListener::create();
        // The callbacks hold a bare `this` and own no reference, so they must not run once the
        // layer is gone.
        touchListener->onTouchBegan = [this](Touch* touch, Event* event) {
            return onTouchBegan(touch, event);
        };
        touchListener->onTouchMoved = [this](Touch* touch, Event* event) { onTouchMoved(touch, event); };
        touchListener->onTouchEnded = [this](Touch* touch, Event* event) { onTouchEnded(touch, event); };
        touchListener->onTouchCancelled = [this](Touch* touch, Event* event) {
            onTouchCancelled(touch, event);
        };
    }
    touchListener->setSwallowTouches(swallowsTouches);
    getEventDispatcher()->addListener(touchListener, this);
}

ColorLayer* ColorLayer::create(const Color4B& color) {
    Size window = Director::getInstance()->getWinSize();
    return create(color, window.width, window.height);
}

ColorLayer* ColorLayer::create(const Color4B& color, float width, float height) {
    auto* layer = new ColorLayer;
    if (!layer->initWithColor(color, width, height)) {
        delete layer;
        return nullptr;
    }
    layer->autorelease();
    return layer;
}

bool ColorLayer::initWithColor(const Color4B& color) {
    Size window = Director::getInstance()->getWinSize();
    return initWithColor(color, window.width, window.height);
}

bool ColorLayer::initWithColor(const Color4B& color, float width, float height) {
    // Has to come first: it sets the window's size, which the size given here then replaces.
    if (!Layer::init()) return false;
    setColor(Color3B(color.r, color.g, color.b));
    setOpacity(color.a);
    setContentSize(Size(width, height));
    return true;
}

void ColorLayer::draw() {
    Color4B shown(getDisplayedColor(), getDisplayedOpacity());
    // The stored size is the one that the transform uses.
    Size size = Node::getContentSize();
    // Corners go lower left, lower right, upper left, upper right. The second pair counts
    // downwards, 1 at the bottom and 0 at the top.
    Quad quad{{Vec2(0, 0), Vec2(0, 1), shown},
              {Vec2(size.width, 0), Vec2(1, 1), shown},
              {Vec2(0, size.height), Vec2(0, 0), shown},
              {Vec2(size), Vec2(1, 0), shown}};
    Renderer::get().drawQuads(&quad, 1, nullptr, blend, this);
}

}  // namespace engine

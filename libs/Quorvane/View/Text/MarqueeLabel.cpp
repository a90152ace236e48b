/*
 * Shows a node through a clipping window and lets it slide in, rest and scroll out again. Whatever
 * affects the movement, such as new content, size, speed or mode, goes through `resetAction`,
 * which starts the movement afresh from the right edge. The window's size is the label's size, and
 * the clipping node is centred on the label's origin.
 */
#include "libs/Quorvane/View/Text/MarqueeLabel.h"

#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/event/Touch.h"

#include <cstdlib>

namespace Quorvane {
namespace {

constexpr int kBackgroundZ = 0, kWindowZ = 10;

}  // namespace

MarqueeLabel* MarqueeLabel::create() {
    return create(Node::create());
}

MarqueeLabel* MarqueeLabel::create(const std::string& text, float size) {
    return create(LabelFactory::create(text, size));
}

MarqueeLabel* MarqueeLabel::createWithColor(const std::string& text, float size) {
    return create(LabelFactory::createWithColor(text, size));
}

MarqueeLabel* MarqueeLabel::create(Node* content) {
    return engine::make<MarqueeLabel>(content);
}

MarqueeLabel::MarqueeLabel() = default;
MarqueeLabel::~MarqueeLabel() = default;

bool MarqueeLabel::init() {
    std::abort();
}

bool MarqueeLabel::init(Node* shown) {
    if (!shown || !Layer::init()) return false;
    window = engine::ColorLayer::create(engine::Color4B::black);
    window->ignoreAnchorPointForPosition(false);
    window->setAnchorPoint(Vec2());
    clipping = engine::ClippingNode::create(window);
    clipping->setAnchorPoint(Vec2(0.5f, 0.5f));
    addChild(clipping, kWindowZ);
    // The content has to be set before the size, because `setContentSize` restarts the movement
    // and that needs a content node.
    setString(shown);
    setContentSize(shown->getContentSize());
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    return true;
}

void MarqueeLabel::setString(Node* shown) {
    if (content) clipping->removeChild(content);
    content = shown;
    content->setAnchorPoint(Vec2(0, 0.5f));
    clipping->addChild(content);
    resetAction();
}

void MarqueeLabel::setString(const std::string& text, float size) {
    setString(LabelFactory::create(text, size));
}

void MarqueeLabel::setStringWithColor(const std::string& text, float size) {
    setString(LabelFactory::createWithColor(text, size));
}

void MarqueeLabel::setStringWithColor(const std::string& text, float size, const engine::Color3B& color) {
    setString(LabelFactory::createWithColor(text, size, color));
}

// The layer itself has no size, so that it turns and grows around its middle.
void MarqueeLabel::setContentSize(const Size& size) {
    // There is nothing to resize until `init` has made the window.
    if (!window) return;
    window->setContentSize(size);
    clipping->setContentSize(size);
    resetAction();
}

Size MarqueeLabel::getContentSize() const {
    return window ? window->getContentSize() : Size();
}

void MarqueeLabel::setSpeed(float seconds) {
    speed = seconds;
    resetAction();
}

void MarqueeLabel::setMarqueeMode(MarqueeMode value) {
    mode = value;
    resetAction();
}

// The old background is taken out first. Null just removes it.
void MarqueeLabel::setBackground(Node* node) {
    if (background) background->removeFromParent();
    background = node;
    if (!node) return;
    // Layers place themselves by their corner unless told otherwise; this way the given position
    // is the middle for them too.
    node->ignoreAnchorPointForPosition(false);
    node->setAnchorPoint(Vec2(0.5f, 0.5f));
    addChild(node, kBackgroundZ);
}

// Scrolling in takes one second, followed by a rest of one second. The way out is timed by
// distance: content of 300 in a window of 200 at speed 10 takes 300 / 200 * 10 = 15 seconds to
// travel its own width, the same pace as a window's width in 10.
void MarqueeLabel::resetAction() {
    using namespace engine;
    // Without this the old movement would go on and pull against the new one.
    content->stopAllActions();
    const Size room = getContentSize();
    const float middle = room.height / 2, width = content->getContentSize().width;
    const Vec2 start(room.width, middle), shown(0, middle);
    content->setPosition(start);
    auto* slideIn = EaseExponentialInOut::create(MoveTo::create(1, shown));
    // Content exactly as wide as the window doesn't overflow, so it stays.
    const bool loops =
        mode == MarqueeMode::Always || (mode == MarqueeMode::WhenOverflowing && width > room.width);
    // The width check also keeps the division below from a zero width, as with a marquee made
    // around an empty node.
    if (!loops || room.width <= 0) {
        content->runAction(slideIn);
        return;
    }
    auto* slideOut = MoveTo::create(width / room.width * speed, Vec2(-width, middle));
    // Each round begins by putting the content back at the right edge, since the last one left it
    // beyond the left.
    content->runAction(RepeatForever::create(
        Sequence::create(Place::create(start), slideIn, DelayTime::create(1), slideOut)));
}

// ---- Taps ----

void MarqueeLabel::setTarget(Ref* receiver, Handler member) {
    target = receiver;
    handler = member;
}

bool MarqueeLabel::onTouchBegan(Touch* touch, Event*) {
    if (!target || !handler) return false;
    const Vec2 point = convertToNodeSpace(touch->getLocation());
    const Size size = getContentSize();
    // The origin is the middle, so a window of 200 by 40 covers -100 to 100 and -20 to 20. The
    // background's box is in the same coordinates, as it is a child.
    return Rect(Vec2(size) * -0.5f, size).containsPoint(point) ||
           (background && background->getBoundingBox().containsPoint(point));
}

// The target may have gone since the touch began, so it is checked again. Where the finger is
// lifted doesn't matter.
void MarqueeLabel::onTouchEnded(Touch*, Event*) {
    if (target && handler) (target.get()->*handler)(this);
}

}  // namespace Quorvane

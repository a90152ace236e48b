/*
 * Wraps the node that a data source makes into an item of the ring, and turns an angle into the
 * item's place there. Position, drawing order, scale and opacity follow from the degrees, unless
 * the carousel's custom arranger takes over. The carousel's settings are read afresh each time, so
 * a new item scale shows at the next `arrange`.
 */
#include "libs/Quorvane/View/Pager/Carousel.h"
#include "platform/engine/action/Action.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"

#include <cmath>
#include <cstdlib>

namespace Quorvane {

using CarouselItem = Carousel::CarouselItem;

namespace {

constexpr float kRadius = 200, kFlatness = 0.5f;
constexpr float kPi = 3.1415927f;

}  // namespace

CarouselItem* CarouselItem::create(Carousel* carousel, CarouselDataSource* source, engine::Action* action) {
    return engine::make<CarouselItem>(carousel, source, action);
}

CarouselItem::CarouselItem() = default;
CarouselItem::~CarouselItem() = default;

bool CarouselItem::init() {
    std::abort();
}

bool CarouselItem::init(Carousel* owner, CarouselDataSource* from, engine::Action* given) {
    if (!Node::init()) return false;
    carousel = owner;
    source = from;
    action = given;
    node = source->createItem();
    if (!node) return false;
    addChild(node);
    setContentSize(node->getContentSize());
    setAnchorPoint(Vec2(0.5f, 0.5f));
    node->setPosition(Vec2(getContentSize()) * 0.5f);
    return true;
}

void CarouselItem::setOpacity(std::uint8_t value) {
    Node::setOpacity(value);
    if (node) node->setOpacity(value);
}

void CarouselItem::arrange(int degrees) {
    angle = degrees % 360;
    if (const auto& arranger = carousel->customArranger) {
        arranger(carousel, this, degrees);
    } else {
        // At 0 degrees the sine is -1: depth -100, scale 1.5 times the item scale, opacity 255. At
        // 180 it is 1: depth 100, half the item scale, opacity 63.
        const float t = static_cast<float>(degrees + 270) * kPi / 180;
        const float depth = kRadius * std::sin(t) * kFlatness;  // lowest at the front
        const float windowHeight = engine::Director::getInstance()->getWinSize().height;
        setPosition(carousel->getAnchorPointInPoints() + Vec2(kRadius * std::cos(t), depth));
        setLocalZOrder(static_cast<int>(windowHeight - depth));
        setScale((kRadius - depth) * carousel->itemScale / kRadius);
        setOpacity(static_cast<std::uint8_t>(255 - (std::sin(t) + 1) * 0.5f * 192));
    }
    // This also follows a custom arranger. Running a clone keeps the item's own action fresh for
    // the next start.
    stopAllActions();
    if (action) runAction(action->clone());
}

}  // namespace Quorvane

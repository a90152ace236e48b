/*
 * Turns a ring of items by finger or by call and reports taps, holds and the scrolling's start and
 * end. The order of `items` is the order around the ring, and its front is the selected item. A
 * choice first rotates that list and leaves the angles alone; then `moveInertial` after a touch,
 * or `turnToFront` after `bringToFront`, turns the ring until the front item's angle is 0. Both
 * end in `comeToRest`, which lays the items out exactly and makes the callbacks that are due.
 * While `bringing` is set, touches do nothing.
 */
#include "libs/Quorvane/View/Pager/Carousel.h"

#include "libs/Quorvane/View/FrameRate/FrameRateManager.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/action/Action.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/node/Node.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace Quorvane {

namespace {

constexpr float kHoldSeconds = 1;
constexpr float kSwipeDistance = 50;
constexpr int kMostMovesOfATap = 9;
constexpr float kDegreesPerPoint = 0.4f;
constexpr float kDraggedOpacity = 0.8f;
const char* const kBringToFront = "Carousel::bringToFront";

// Scales the opacity the item has at the moment and cuts off the fraction: a share of 0.8 makes
// 160 of 200.
void dim(Node* item, float share) {
    item->setOpacity(static_cast<std::uint8_t>(static_cast<float>(item->getOpacity()) * share));
}

template <class T>
void rotateLeft(Vector<T>& list, long count) {
    // Rotating four items by 1 puts the second in front. The check for an empty list also avoids a
    // remainder by zero; `count` must not be negative.
    if (!list.empty())
        std::rotate(list.begin(), list.begin() + count % static_cast<long>(list.size()), list.end());
}

}  // namespace

Carousel* Carousel::create(const Vector<CarouselDataSource*>& sources, engine::Action* action) {
    return engine::make<Carousel>(sources, action);
}

Carousel::Carousel() : frameRate(std::make_unique<FrameRate>()) {
    *frameRate = FrameRateManager::getInstance()->getMaximumFrameRate();
}

Carousel::~Carousel() {
    // The manager was given the address of this value, so it has to let go before the value is
    // freed.
    FrameRateManager::getInstance()->remove(frameRate.get());
}

bool Carousel::init() {
    std::abort();
}

bool Carousel::init(const Vector<CarouselDataSource*>& given, engine::Action* action) {
    if (!Layer::init()) return false;
    ignoreAnchorPointForPosition(false);
    sources = given;
    for (CarouselDataSource* source : sources) {
        CarouselItem* item = CarouselItem::create(this, source, action);
        // A source without an item is skipped, so the ring can be shorter than `sources`. Indexes
        // given to and by callers are therefore places in `sources`, not in the ring.
        if (!item) continue;
        addChild(item);
        items.pushBack(item);
    }
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    return true;
}

void Carousel::setFixedPriority(int priority) {
    ahead.set(this, priority, false, FixedPriorityListener::replaces);
}

void Carousel::onEnter() {
    Layer::onEnter();
    rearrange();
}

void Carousel::onExit() {
    RefPtr<Carousel> self = this;
    unschedule(&Carousel::touchHolded);
    owesScrollEnd = false;
    // Taken out before `comeToRest`, which would otherwise call it while the layer is still
    // leaving. The scroll's end is dropped above for good, so leaving does not report one.
    const auto done = std::exchange(onArrival, nullptr);
    comeToRest();
    Layer::onExit();
    if (done) done();  // whoever waits for the turn waits no longer
}

// ---- Items ----

void Carousel::place(float turned) {
    // Five items stand 72 degrees apart; turned by 10 they are at 10, 82, 154, 226 and 298. Angles
    // are cut to whole degrees from the exact sum, so the error does not grow around the ring.
    const float distance = 360.0f / static_cast<float>(items.size());
    for (std::size_t i = 0; i < items.size(); ++i)
        items[i]->arrange(static_cast<int>(std::fma(distance, static_cast<float>(i), turned)));
}

void Carousel::rearrange() {
    place(0);
}

void Carousel::setItemScale(float scale) {
    itemScale = scale;
    rearrange();
}

int Carousel::indexOf(const CarouselItem* item) const {
    return static_cast<int>(sources.getIndex(item->getSource()));
}

int Carousel::getSelectedIndex() const {
    return items.empty() ? -1 : indexOf(items.front());
}

// False when no item has this index.
bool Carousel::rotateTo(int index) {
    auto wanted = std::find_if(items.begin(), items.end(),
                               [=](const CarouselItem* item) { return indexOf(item) == index; });
    if (index < 0 || wanted == items.end()) return false;
    rotateLeft(items, wanted - items.begin());
    return true;
}

void Carousel::setSelectedIndex(int index) {
    if (!rotateTo(index)) return;
    remaining = 0;  // a ring that is still turning stops here
    rearrange();
}

// ---- Touches ----

bool Carousel::isAboveMiddle(Touch* touch) const {
    const Node* parent = getParent();
    return touch->getLocation().y > (parent ? parent->convertToWorldSpace(getPosition()) : getPosition()).y;
}

bool Carousel::onTouchBegan(Touch* touch, Event*) {
    const Node* parent = getParent();
    if (items.empty() || bringing || !parent ||
        !getBoundingBox().containsPoint(parent->convertToNodeSpace(touch->getLocation())))
        return false;
    FrameRateManager::getInstance()->add(frameRate.get());
    touchStart = touch->getLocation();
    held = false;
    moves = 0;
    lastDelta = 0;
    directionSign = isAboveMiddle(touch) ? -1 : 1;
    // The finger catches a ring that is still turning.
    rotation = isScheduled(&Carousel::moveInertial) ? static_cast<float>(remaining) : 0;
    // `remaining` is the angle the front item still has to go. Taken over as `rotation`, it lets
    // the drag begin where the turn was caught.
    unschedule(&Carousel::moveInertial);
    unschedule(&Carousel::touchHolded);
    if (onHold) scheduleOnce(&Carousel::touchHolded, kHoldSeconds);
    return true;
}

void Carousel::touchHolded(float) {
    // Set before the handler runs; from here on moves no longer turn the ring, and the end of the
    // touch neither swipes nor taps.
    held = true;
    RefPtr<Carousel> self = this;  // the handler may close the screen
    if (onHold) onHold(getSelectedIndex());
}

void Carousel::onTouchMoved(Touch* touch, Event*) {
    if (bringing) return;
    const Vec2 point = touch->getLocation();
    if (moves++ == 0) {
        // Even a slight move reports a start, so an end is owed; `comeToRest` pays it once,
        // whatever ends the turn.
        owesScrollEnd = true;
        if (onScrollStart) onScrollStart(point.x < touchStart.x);
    }
    if (std::abs(point.x - touchStart.x) > kSwipeDistance) unschedule(&Carousel::touchHolded);
    if (held) return;
    const float delta = touch->getDelta().x;
    // Above the middle the finger holds the ring's far side.
    if (lastDelta * delta <= 0) directionSign = isAboveMiddle(touch) ? -1 : 1;
    // Below the middle 100 points to the right add 40 degrees, above it they take 40 away. The
    // sign is chosen anew when the finger pauses or reverses, so crossing the middle in one stroke
    // does not flip the turn.
    rotation += delta * kDegreesPerPoint * static_cast<float>(directionSign);
    lastDelta = delta;
    place(rotation);
    for (CarouselItem* item : items) dim(item, kDraggedOpacity);
}

void Carousel::onTouchEnded(Touch* touch, Event*) {
    unschedule(&Carousel::touchHolded);
    // `bringToFront` may have been called while the finger was down; its turn then goes on
    // undisturbed.
    if (bringing || items.empty()) return;
    const Vec2 point = touch->getLocation();
    swipedLeft = point.x < touchStart.x;
    if (held) return settle();
    if (std::abs(point.x - touchStart.x) >= kSwipeDistance) {
        chooseBySwipe();
        return settle();
    }
    // Settling comes before the tap is reported, so a handler that calls `bringToFront` replaces
    // this turn instead of being overridden by it.
    settle();
    if (moves > kMostMovesOfATap || !onTap) return;
    if (CarouselItem* tapped = itemAt(convertToNodeSpace(point))) onTap(indexOf(tapped));
}

// The frontmost item under the point.
Carousel::CarouselItem* Carousel::itemAt(Vec2 point) const {
    CarouselItem* found = nullptr;
    for (CarouselItem* item : items) {
        if (!item->getBoundingBox().containsPoint(point)) continue;
        // Of overlapping items the one with the smaller y counts as nearer.
        if (!found || item->getPositionY() < found->getPositionY()) found = item;
    }
    return found;
}

// The item that the finger brought to the front; after a short swipe the next one.
void Carousel::chooseBySwipe() {
    const int middle = static_cast<int>(engine::Director::getInstance()->getWinSize().height);
    auto isBehind = [](const CarouselItem* a, const CarouselItem* b) {
        return a->getLocalZOrder() < b->getLocalZOrder();
    };
    auto front = std::max_element(items.begin(), items.end(), isBehind);
    if ((*front)->getLocalZOrder() <= middle) return;
    long count = front - items.begin();
    // The same item is still in front, so the swipe moves on by one: to the left the second item
    // follows, to the right the last, which with five items means rotating by 4.
    if (count == 0) count = swipedLeft ? 1 : static_cast<long>(items.size()) - 1;
    rotateLeft(items, count);
}

// ---- Turning ----

void Carousel::settle() {
    // Takes the shorter way round: 350 becomes -10, and -200 becomes 160. There must be at least
    // one item.
    remaining = items.front()->getAngle();
    if (remaining < 0) remaining += 360;
    if (remaining > 180) remaining -= 360;
    fade = 0;
    unschedule(&Carousel::moveInertial);
    schedule(&Carousel::moveInertial);
}

void Carousel::moveInertial(float) {
    if (remaining == 0) return comeToRest();
    float step = static_cast<float>(remaining) * 0.2f;
    if (std::abs(step) > 10) step = remaining > 0 ? 10 : -10;
    // The part left is cut towards zero and the turn rounded away from it, so the two agree: with
    // 7 left the step is 1.4, 5 remain and the items turn by 2. From 60 the step of 12 is held to
    // 10. At 1 the last degree goes, so the turn cannot get stuck.
    remaining = static_cast<int>(static_cast<float>(remaining) - step);
    const int turn = static_cast<int>(step > 0 ? std::ceil(step) : std::floor(step));
    for (CarouselItem* item : items) {
        item->arrange(item->getAngle() - turn);
        // Added once for an item, so five items gain 0.025 in a call and the ring is back at full
        // share by the eighth.
        fade += 0.005f;
        dim(item, std::min(1.0f, fade + kDraggedOpacity));
    }
}

void Carousel::bringToFront(int index, std::function<void()> done) {
    // For an unknown index nothing turns and `done` is dropped without a call.
    if (!rotateTo(index)) return;
    unschedule(&Carousel::moveInertial);
    unschedule(&Carousel::touchHolded);
    if (auto before = std::move(onArrival)) {
        // A second request during a turn keeps the first one's callback; both run on arrival, the
        // older first.
        onArrival = [before, done] {
            before();
            if (done) done();
        };
    } else {
        onArrival = std::move(done);
    }
    owesScrollEnd = true;
    // The turn already under way reads the front of `items` anew at each step, so it heads for the
    // new item without being scheduled again.
    if (std::exchange(bringing, true)) return;
    touchHold = TouchInterceptor::hold(this);
    schedule([this](float) { turnToFront(); }, kBringToFront);
}

void Carousel::turnToFront() {
    const int angle = (items.front()->getAngle() + 360) % 360;
    if (angle < 1) return comeToRest();
    // Halves the way left, but goes at least one degree: 90 leads to 45, then 23, and 1 to 0.
    // Above 180 the angle grows instead, from 270 to 315 and on to 360.
    const int step = angle > 180 ? std::max((360 - angle) / 2, 1) : -std::max(angle / 2, 1);
    for (CarouselItem* item : items) item->arrange(item->getAngle() + step);
}

// Every turn ends here, also one that the end of its screen cuts off.
void Carousel::comeToRest() {
    RefPtr<Carousel> self = this;  // the callbacks may close the screen
    unschedule(&Carousel::moveInertial);
    unschedule(kBringToFront);
    bringing = false;
    touchHold = nullptr;
    FrameRateManager::getInstance()->remove(frameRate.get());
    rearrange();
    // The flag is cleared before the call, and so is `onArrival` below, so a callback that ends up
    // here again does not set off the same one twice.
    if (std::exchange(owesScrollEnd, false) && onScrollEnd) onScrollEnd(swipedLeft);
    if (auto done = std::exchange(onArrival, nullptr)) done();
}

}  // namespace Quorvane

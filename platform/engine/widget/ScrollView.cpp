/*
 * Moves a container node behind a fixed, clipped window in answer to one or two fingers. One
 * finger goes through drag and two through pinch, and both end in setContentOffset, which stops a
 * running animation before moveContainer places the container and tells the delegate. Lifting the
 * last finger after a drag starts a glide that repeats the last step, a little shorter each frame.
 * Once slow or at its limit, the glide hands over to relocateContainer, which animates the content
 * back into range. The insets depend on view size, content size and scale, so updateInset has to
 * follow a change to these.
 */
#include "platform/engine/widget/ScrollView.h"

#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Renderer.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/runtime/Device.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/View.h"
#include "platform/engine/widget/Sight.h"

namespace engine {

namespace {

constexpr float kSlowdown = 0.95f;  // of the glide, per frame
constexpr float kSlowest = 1;       // points per frame
constexpr unsigned long kRestFrames = 6;
constexpr float kOutOfRangeFactor = 0.35f;  // content pulled beyond its end follows reluctantly
constexpr float kInsetShare = 0.2f;
// At 160 dpi and a view scale of 1, a finger travels 7 points before the touch counts as a drag.
constexpr float kFirstStepInches = 7.0f / 160;
constexpr float kAnimationSeconds = 0.15f;
const char* const kGlideKey = "ScrollView::decelerate";
const char* const kAnimationKey = "ScrollView::stepAnimation";

float toInches(float points) {
    View* view = Director::getInstance()->getView();
    return points * (view ? view->getScale() : 1) / static_cast<float>(Device::getDPI());
}

}  // namespace

ScrollView* ScrollView::create() {
    return create(Size(200, 200));
}

ScrollView* ScrollView::create(Size view, Node* container) {
    auto fresh = RefPtr<ScrollView>::adopt(new ScrollView());
    if (!fresh->initWithViewSize(view, container)) return nullptr;
    return pooled(fresh);
}

ScrollView::ScrollView() = default;
ScrollView::~ScrollView() = default;

bool ScrollView::init() {
    return initWithViewSize(Size(200, 200), nullptr);
}

bool ScrollView::initWithViewSize(Size view, Node* node) {
    if (!Layer::init()) return false;
    setContainer(node ? node : Layer::create());
    // Named with its class, so a subclass's override is not run during initialisation. It also
    // redoes the insets, which setContainer worked out before the view size was known.
    ScrollView::setViewSize(view);
    setTouchMode(TouchMode::oneByOne);
    setTouchEnabled(true);
    return true;
}

void ScrollView::setContainer(Node* node) {
    if (!node || node == container) return;
    // Holds the new node while the old container is removed and cleaned up, in case that drops the
    // last other reference to it.
    RefPtr<Node> keep = node;
    if (container) removeChild(container, true);
    container = node;
    container->ignoreAnchorPointForPosition(false);
    container->setAnchorPoint(Vec2());
    container->setPosition(Vec2());
    addChild(container);
    updateInset();
}

void ScrollView::setViewSize(Size size) {
    viewSize = size;
    Layer::setContentSize(size);  // the view's own: scale and rotation turn about its anchor
    updateInset();
}

void ScrollView::setContentSize(const Size& size) {
    if (!container) return Layer::setContentSize(size);
    container->setContentSize(size);
    updateInset();
}

Size ScrollView::getContentSize() const {
    return container ? container->getContentSize() : viewSize;
}

Rect ScrollView::getBoundingBox() const {
    // Uses viewSize because getContentSize answers for the container, which may be far larger than
    // the window.
    return getNodeToParentTransform().transform(Rect({}, viewSize));
}

bool ScrollView::isPointInView(Vec2 world) const {
    return Rect({}, viewSize).containsPoint(convertToNodeSpace(world));
}

Vec2 ScrollView::minContainerOffset() const {
    if (!container) return {};
    Size content = container->getContentSize();
    // A 200-point view over 500 points of content gives -300, and -800 once the container is
    // scaled by 2. Content of 120 points gives +80.
    return {viewSize.width - content.width * container->getScaleX(),
            viewSize.height - content.height * container->getScaleY()};
}

// Content that fits has one place, the top left.
Vec2 ScrollView::lowestOffset() const {
    return {std::min(minContainerOffset().x, 0.0f), minContainerOffset().y};
}

Vec2 ScrollView::highestOffset() const {
    // For content that fits, this equals the lowest y: 120 points in a 200-point view stay at y =
    // 80, with their upper edge at the view's.
    return {0, std::max(minContainerOffset().y, 0.0f)};
}

// An axis that the direction does not scroll keeps its offset, even out of range. The lower bound
// never exceeds the upper one, as std::clamp requires.
Vec2 ScrollView::inRange(Vec2 offset) const {
    Vec2 low = lowestOffset(), high = highestOffset();
    if (scrollsX()) offset.x = std::clamp(offset.x, low.x, high.x);
    if (scrollsY()) offset.y = std::clamp(offset.y, low.y, high.y);
    return offset;
}

void ScrollView::updateInset() {
    Vec2 room = Vec2(viewSize) * kInsetShare;
    minInset = lowestOffset() - room;
    maxInset = highestOffset() + room;
}

Vec2 ScrollView::getContentOffset() const {
    return container ? container->getPosition() : Vec2();
}

// Stopping the animation first lets a drag, a glide step or a newer call take over without the old
// animation pulling the container back. An animated call moves nothing until its first tick.
void ScrollView::setContentOffset(Vec2 offset, bool animated) {
    stopAnimation();
    if (!bounceable) offset = inRange(offset);
    if (!animated) return moveContainer(offset);
    animationStart = getContentOffset();
    animationEnd = offset;
    animationSeconds = 0;
    animating = true;
    schedule([this](float seconds) { stepAnimation(seconds); }, kAnimationKey);
}

void ScrollView::moveContainer(Vec2 offset) {
    if (!container) return;
    container->setPosition(offset);
    // Sent even when the offset is the same as before; TableView fills its rows from this call.
    if (scrollDelegate) scrollDelegate->scrollViewDidScroll(this);
}

void ScrollView::stepAnimation(float seconds) {
    animationSeconds += seconds;
    float share = animationSeconds / kAnimationSeconds;
    // After 0.05 s the share is a third of the way. The last tick skips the interpolation and
    // lands on the end exactly, however long the frame was.
    if (share < 0.999f) return moveContainer(animationStart.lerp(animationEnd, share));
    // Stopped before the last move, so that an animation which the delegate starts from did-scroll
    // is not cancelled here.
    stopAnimation();
    moveContainer(animationEnd);
}

void ScrollView::stopAnimation() {
    if (!std::exchange(animating, false)) return;
    unschedule(kAnimationKey);
}

float ScrollView::getZoomScale() const {
    return container ? container->getScaleX() : 1;
}

void ScrollView::setZoomScale(float scale) {
    zoomAround(Vec2(viewSize) / 2, scale);
}

// Keeps the content under the centre in place. With the centre at 100, the offset at -50 and the
// scale going from 1 to 2, the new offset is 100 - 150 * 2 = -200, and content point 150 is still
// at 100. While both limits are 1, an unscaled container does not zoom.
void ScrollView::zoomAround(Vec2 centre, float scale) {
    scale = std::max(minScale, std::min(scale, maxScale));
    float before = getZoomScale();
    if (!container || scale == before || before == 0) return;
    Vec2 offset = centre - (centre - getContentOffset()) * (scale / before);
    // The scale goes in before the offset, because without bouncing setContentOffset clamps
    // against the scaled content.
    container->setScale(scale);
    updateInset();
    setContentOffset(offset);
    if (scrollDelegate) scrollDelegate->scrollViewDidZoom(this);
}

void ScrollView::setTouchEnabled(bool on) {
    Layer::setTouchEnabled(on);
    if (!on) forgetTouches();
}

void ScrollView::forgetTouches() {
    dragging = touchMoved = false;
    touches.clear();
}

bool ScrollView::onTouchBegan(Touch* touch, Event*) {
    if (!touch || !isRunning() || !isVisibleToRoot(this) || !isPointInView(touch->getLocation()) ||
        !isInSight(this, touch->getLocation())) {
        return false;
    }
    if (touches.size() >= 2 || touches.contains(touch)) return false;
    touches.pushBack(touch);
    // Noted before the movement is stopped: if this touch then ends without a drag, onTouchEnded
    // still has to bring the content back into range.
    if (animating || isScheduled(kGlideKey)) unsettled = true;
    stopAnimation();
    stopDeceleration();
    if (touches.size() == 1) {
        dragging = true;
        touchMoved = false;
        scrollDistance = {};
        touchPoint = convertToNodeSpace(touch->getLocation());
    } else {
        // The first finger's speed is dropped, so a pinch never ends in a throw. touchMoved stays:
        // after an earlier drag the end runs through a glide without speed, whose first step
        // settles the content.
        dragging = false;
        unsettled = true;
        scrollDistance = {};
        fingerDistance = touches[0]->getLocation().distance(touches[1]->getLocation());
    }
    return true;
}

void ScrollView::onTouchMoved(Touch* touch, Event*) {
    if (!touch || !touches.contains(touch) || !isVisibleToRoot(this)) return;
    // When one of two fingers lifts, dragging is still off, so the other one moves nothing by
    // itself.
    if (touches.size() == 1 && dragging) {
        drag(convertToNodeSpace(touch->getLocation()));
    } else if (touches.size() == 2 && !dragging) {
        pinch();
    }
}

void ScrollView::drag(Vec2 point) {
    Vec2 step = point - touchPoint, offset = getContentOffset(), low = lowestOffset(), high = highestOffset();
    if (offset.x < low.x || offset.x > high.x) step.x *= kOutOfRangeFactor;
    if (offset.y < low.y || offset.y > high.y) step.y *= kOutOfRangeFactor;
    if (!touchMoved) {
        float length = direction == ScrollDirection::horizontal ? std::abs(step.x)
                       : direction == ScrollDirection::vertical ? std::abs(step.y)
                                                                : step.length();
        // touchPoint stays at the start until this is passed, so the length covers the whole way
        // and not just one move. Outside the range the step is already reduced, so it takes about
        // 20 points instead of 7.
        if (toInches(length) < kFirstStepInches) return;
        // The way used up by the threshold is dropped, or the content would jump by it.
        step = {};
    }
    touchPoint = point;
    touchMoved = true;
    if (!scrollsX()) step.x = 0;
    if (!scrollsY()) step.y = 0;
    scrollDistance = step;
    setContentOffset(offset + step);
}

void ScrollView::pinch() {
    Vec2 first = touches[0]->getLocation(), second = touches[1]->getLocation();
    float distance = first.distance(second);
    if (distance > 0 && fingerDistance > 0) {
        // The ratio is taken from one move to the next: fingers going from 100 to 110 points apart
        // multiply the present scale by 1.1.
        zoomAround(convertToNodeSpace((first + second) / 2), getZoomScale() * distance / fingerDistance);
    }
    fingerDistance = distance;
}

void ScrollView::onTouchEnded(Touch* touch, Event*) {
    if (!touch || !touches.contains(touch)) return;
    touches.eraseObject(touch);
    if (!touches.empty()) return;
    if (touchMoved) {
        // A finger that came to rest throws nothing; which way it went last still counts for lists that snap.
        if (touch->framesAtRest() > kRestFrames && scrollDistance.length() > kSlowest) {
            // A last step of (30, 40) becomes (0.6, 0.8), which keeps its direction but ends the
            // glide after one step.
            scrollDistance = scrollDistance.normalized() * kSlowest;
        }
        startDeceleration();
    } else if (unsettled) {
        relocateContainer(true);
    }
    // dragging must be off before the first glide step, since decelerate gives up while it is set.
    unsettled = dragging = touchMoved = false;
}

void ScrollView::onTouchCancelled(Touch* touch, Event*) {
    if (!touch || !touches.contains(touch)) return;
    touches.eraseObject(touch);
    if (!touches.empty()) return;
    unsettled = dragging = touchMoved = false;
    relocateContainer(true);
}

void ScrollView::startDeceleration() {
    updateInset();  // the container may have grown unnoticed
    if (!isScheduled(kGlideKey)) schedule([this](float seconds) { decelerate(seconds); }, kGlideKey);
}

void ScrollView::stopDeceleration() {
    unschedule(kGlideKey);
}

void ScrollView::decelerate(float) {
    if (dragging) return stopDeceleration();
    setContentOffset(getContentOffset() + scrollDistance);
    // A bouncing glide may run into the inset before it is turned back; otherwise the end of the
    // range stops it.
    Vec2 low = bounceable ? minInset : lowestOffset(), high = bounceable ? maxInset : highestOffset();
    Vec2 offset = getContentOffset();
    // Without bouncing, an axis without room never moves and must not end the other one's glide.
    bool stuckX = scrollDistance.x != 0 && low.x < high.x && (offset.x <= low.x || offset.x >= high.x);
    // An axis without speed does not count either. Without bouncing, a y resting at its end would
    // otherwise stop a horizontal glide at once.
    bool stuckY = scrollDistance.y != 0 && low.y < high.y && (offset.y <= low.y || offset.y >= high.y);
    // A glide of 20 points per frame along one axis falls below the limit after 59 steps.
    scrollDistance *= kSlowdown;
    bool slow = std::abs(scrollDistance.x) <= kSlowest && std::abs(scrollDistance.y) <= kSlowest;
    if (!slow && !stuckX && !stuckY) return;
    stopDeceleration();
    relocateContainer(true);
}

void ScrollView::relocateContainer(bool animated) {
    Vec2 offset = getContentOffset(), home = inRange(offset);
    if (home != offset) setContentOffset(home, animated);
}

void ScrollView::onEnter() {
    Layer::onEnter();
    // Puts right what onExit left unfinished, at once and with a did-scroll.
    if (std::exchange(unsettled, false)) setContentOffset(inRange(getContentOffset()));
}

void ScrollView::onExit() {
    // Jumps to the animation's end without telling the delegate, which hears of it when onEnter
    // sets the offset again.
    if (animating) container->setPosition(animationEnd);
    // Has to be read before the three calls below, which clear all that it looks at.
    unsettled = animating || isScheduled(kGlideKey) || !touches.empty();
    stopAnimation();
    stopDeceleration();
    forgetTouches();
    Layer::onExit();
}

void ScrollView::visit() {
    if (!isStoredVisible()) return;
    Renderer& renderer = Renderer::get();
    renderer.pushClipRect(getBoundingBox());
    Layer::visit();
    renderer.popClipRect();
}

}  // namespace engine

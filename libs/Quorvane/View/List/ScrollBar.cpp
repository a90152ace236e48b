#include "libs/Quorvane/View/List/ScrollBar.h"

#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/event/Touch.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace Quorvane {

using engine::NineSlice;

namespace {

constexpr float kReach = 15;         // how far beside a bar a finger still takes it
constexpr float kStillDistance = 5;  // less doesn't move the knob to the finger

NineSlice* makePart(const char* file, Size size) {
    NineSlice* part = NineSlice::create(file, Rect(0, 0, 13, 17), Rect(6, 8, 1, 1));
    part->setPreferredSize(size);
    return part;
}

}  // namespace

ScrollBar* ScrollBar::create(engine::ScrollView* view) {
    const Size slot(6, 8), knob(13, 17);
    return create(view, makePart("00_common/ScrollSlot.png", slot), makePart("00_common/ScrollBar.png", knob),
                  makePart("00_common/ScrollSlot.png", slot), makePart("00_common/ScrollBar.png", knob));
}

ScrollBar* ScrollBar::create(engine::ScrollView* view, NineSlice* verticalSlot, NineSlice* verticalKnob,
                             NineSlice* horizontalSlot, NineSlice* horizontalKnob) {
    return engine::make<ScrollBar>(view, verticalSlot, verticalKnob, horizontalSlot, horizontalKnob);
}

ScrollBar::ScrollBar() = default;

ScrollBar::~ScrollBar() {
    removeListeners();
    // The view may live on without its bar.
    if (scrollView && scrollView->getScrollDelegate() == this)
        scrollView->setScrollDelegate(previousDelegate);
}

bool ScrollBar::init() {
    std::abort();
}

bool ScrollBar::init(engine::ScrollView* view, NineSlice* verticalSlot, NineSlice* verticalKnob,
                     NineSlice* horizontalSlot, NineSlice* horizontalKnob) {
    if (!view || !Layer::init()) return false;
    vertical.slot = verticalSlot;
    vertical.knob = verticalKnob;
    vertical.timer = "ScrollBar::fadeVerticalScrollBar";
    horizontal.slot = horizontalSlot;
    horizontal.knob = horizontalKnob;
    horizontal.timer = "ScrollBar::fadeHorizontalScrollBar";
    margin.x = std::max({verticalSlot->getContentSize().width, verticalKnob->getContentSize().width,
                         horizontalSlot->getContentSize().height, horizontalKnob->getContentSize().height}) *
               0.5f;

    scrollView = view;
    addChild(view);
    previousDelegate = view->getScrollDelegate();
    view->setScrollDelegate(this);

    barContainer = Node::create();
    addChild(barContainer, 10);
    for (Bar* bar : {&vertical, &horizontal}) {
        barContainer->addChild(bar->slot, 10);
        barContainer->addChild(bar->knob, 20);
    }
    resetPosition();

    Node* onTop = Node::create();  // takes touches before the view does
    addChild(onTop, 100);
    listener = engine::TouchListener::create();
    listener->setSwallowTouches(true);
    listener->onTouchBegan = [this](Touch* touch, Event* event) { return onTouchBegan(touch, event); };
    listener->onTouchMoved = [this](Touch* touch, Event* event) { onTouchMoved(touch, event); };
    listener->onTouchEnded = [this](Touch* touch, Event* event) { onTouchEnded(touch, event); };
    listener->onTouchCancelled = [this](Touch* touch, Event* event) { onTouchCancelled(touch, event); };
    getEventDispatcher()->addListener(listener, onTop);
    return true;
}

// ---- Places ----

// As large as it is shown, zoom included.
Size ScrollBar::contentSize() const {
    const Size view = scrollView->getViewSize();
    const Vec2 lowest = scrollView->minContainerOffset();
    return Size(view.width - lowest.x, view.height - lowest.y);
}

void ScrollBar::resetPosition() {
    const Size view = scrollView->getViewSize(), content = contentSize();
    const float shareX = content.width > view.width ? view.width / content.width : 1;
    const float shareY = content.height > view.height ? view.height / content.height : 1;
    vertical.lowest = std::min(view.height - content.height, 0.0f);
    horizontal.lowest = std::min(view.width - content.width, 0.0f);

    const Size slotV(vertical.slot->getContentSize().width, view.height);
    const Size knobV(vertical.knob->getContentSize().width, view.height * shareY);
    const Size slotH(view.width, horizontal.slot->getContentSize().height);
    const Size knobH(view.width * shareX, horizontal.knob->getContentSize().height);
    vertical.slot->setPreferredSize(slotV);
    vertical.knob->setPreferredSize(knobV);
    horizontal.slot->setPreferredSize(slotH);
    horizontal.knob->setPreferredSize(knobH);
    vertical.slotArea = Rect(-kReach, 0, slotV.width + 2 * kReach, slotV.height);
    vertical.knobArea = Rect(-kReach, 0, knobV.width + 2 * kReach, knobV.height);
    horizontal.slotArea = Rect(0, -kReach, slotH.width, slotH.height + 2 * kReach);
    horizontal.knobArea = Rect(0, -kReach, knobH.width, knobH.height + 2 * kReach);

    vertical.slot->setPosition(view.width, view.height * 0.5f);
    vertical.knob->setPositionX(view.width);
    horizontal.slot->setPosition(view.width * 0.5f, 0);
    horizontal.knob->setPositionY(0);
    placeKnobs();

    barContainer->setPosition(margin);
    barContainer->setScale(barScaleX, barScaleY);
    resetScrollBarVisibility();
}

// At the ends while the content is pulled beyond them.
void ScrollBar::placeKnobs() {
    const Size view = scrollView->getViewSize(), content = contentSize();
    const Vec2 offset = scrollView->getContentOffset();
    const Size knobV = vertical.knob->getContentSize(), knobH = horizontal.knob->getContentSize();
    const float y = std::clamp(offset.y, vertical.lowest, 0.0f);
    const float x = std::clamp(offset.x, horizontal.lowest, 0.0f);
    const float shareX = content.width > view.width ? view.width / content.width : 1;
    const float shareY = content.height > view.height ? view.height / content.height : 1;
    vertical.knob->setPositionY(shareY * (view.height - y) - knobV.height * 0.5f);
    horizontal.knob->setPositionX(shareX * (view.width - x) - knobH.width * 0.5f);
}

void ScrollBar::setMargin(Vec2 value) {
    margin = value;
    resetPosition();
}

void ScrollBar::setBarScaleX(float scale) {
    barScaleX = scale;
    resetPosition();
}

void ScrollBar::setBarScaleY(float scale) {
    barScaleY = scale;
    resetPosition();
}

// ---- Showing and fading ----

bool ScrollBar::isShown(const Bar& bar) const {
    if (bar.visibility == ScrollBarVisibility::Always) return true;
    if (bar.visibility == ScrollBarVisibility::Never) return false;
    const Size view = scrollView->getViewSize(), content = contentSize();
    return &bar == &vertical ? view.height < content.height : view.width < content.width;
}

void ScrollBar::setOpacity(Bar& bar, std::uint8_t opacity) {
    unschedule(bar.timer);
    for (NineSlice* part : {bar.slot, bar.knob}) {
        part->stopAllActions();
        part->setOpacity(opacity);
    }
}

void ScrollBar::show(Bar& bar) {
    if (!isShown(bar)) return;
    setOpacity(bar, 255);
    if (bar.visibility == ScrollBarVisibility::AutoFade)
        scheduleOnce([this, &bar](float) { fade(bar); }, timeToFadeStart, bar.timer);
}

void ScrollBar::hide(Bar& bar) {
    if (isShown(bar)) setOpacity(bar, 0);
}

void ScrollBar::fade(Bar& bar) {
    if (!isShown(bar)) return;
    for (NineSlice* part : {bar.slot, bar.knob}) part->runAction(engine::FadeOut::create(timeInFade));
}

void ScrollBar::resetScrollBarVisibility() {
    for (Bar* bar : {&vertical, &horizontal}) {
        const bool fades = bar->visibility == ScrollBarVisibility::AutoFade;
        setOpacity(*bar, isShown(*bar) && !fades ? 255 : 0);
    }
}

void ScrollBar::setVerticalScrollBarVisibility(ScrollBarVisibility value) {
    vertical.visibility = value;
    resetScrollBarVisibility();
}

void ScrollBar::setHorizontalScrollBarVisibility(ScrollBarVisibility value) {
    horizontal.visibility = value;
    resetScrollBarVisibility();
}

// ---- The view's news ----

void ScrollBar::scrollViewDidScroll(engine::ScrollView* view) {
    if (previousDelegate) previousDelegate->scrollViewDidScroll(view);
    placeKnobs();
    show(vertical);
    show(horizontal);
}

void ScrollBar::scrollViewDidZoom(engine::ScrollView* view) {
    if (previousDelegate) previousDelegate->scrollViewDidZoom(view);
}

// ---- Touches ----

void ScrollBar::setFixedPriority(int priority) {
    ahead.set(this, priority, true, FixedPriorityListener::firstStays);
}

void ScrollBar::removeListeners() {
    getEventDispatcher()->removeListener(listener);
    listener = nullptr;
    ahead.remove();
}

bool ScrollBar::onTouchBegan(Touch* touch, Event*) {
    const Vec2 point = touch->getLocation();
    dragged = nullptr;
    for (Bar* bar : {&vertical, &horizontal}) {
        if (!isShown(*bar)) continue;
        if (!bar->knobArea.containsPoint(bar->knob->convertToNodeSpace(point)) &&
            !bar->slotArea.containsPoint(bar->slot->convertToNodeSpace(point)))
            continue;
        dragged = bar;
        return true;
    }
    return false;
}

// A finger on the knob drags it; one beside it brings the knob's middle to itself.
void ScrollBar::onTouchMoved(Touch* touch, Event*) {
    if (!dragged) return;
    const bool isVertical = dragged == &vertical;
    auto along = [=](Vec2 v) { return isVertical ? v.y : v.x; };
    const Size knobSize = dragged->knob->getContentSize(), view = scrollView->getViewSize();
    const float knob = isVertical ? knobSize.height : knobSize.width;
    const float perPoint = isVertical ? contentSize().height / view.height : contentSize().width / view.width;

    const float onKnob = along(dragged->knob->convertToNodeSpace(touch->getLocation()));
    const bool strayed = std::abs(along(touch->getLocation() - touch->getStartLocation())) > kStillDistance;
    const float finger = along(barContainer->convertToNodeSpace(touch->getLocation()));
    Vec2 offset = scrollView->getContentOffset();
    float& moved = isVertical ? offset.y : offset.x;
    if (strayed && (onKnob < 0 || onKnob > knob)) {
        moved = (knob * 0.5f - finger) * perPoint;
    } else {
        moved -= (finger - along(barContainer->convertToNodeSpace(touch->getPreviousLocation()))) * perPoint;
    }
    moved = std::clamp(moved, dragged->lowest, 0.0f);
    scrollView->setContentOffset(offset);
}

}  // namespace Quorvane

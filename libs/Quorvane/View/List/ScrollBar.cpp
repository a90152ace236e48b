/*
 * Puts a slot and a knob for each axis over a scroll view and keeps them in step with its offset.
 * resetPosition() measures view and content and sizes the parts; placeKnobs() turns the offset
 * into knob places; onTouchMoved() does the reverse for a dragging finger. A drag sets the view's
 * offset and leaves the knobs alone: they follow when the view reports the scroll to this
 * delegate. The same report refits the bars if the content's size has changed, and restarts their
 * fading.
 */
#include "libs/Quorvane/View/List/ScrollBar.h"

#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Touch.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace Quorvane {

using engine::NineSlice;

namespace {

constexpr float kReach = 15;         // how far beside a bar a finger still takes it
constexpr float kShortestKnob = 32;  // a long list's must be seen and caught, too
constexpr float kStillDistance = 5;  // less doesn't move the knob to the finger

NineSlice* makePart(const char* file, Size size) {
    // The single point at (6, 8) stretches, which leaves borders of 6 at the sides and 8 above and
    // below unscaled.
    NineSlice* part = NineSlice::create(file, Rect(0, 0, 13, 17), Rect(6, 8, 1, 1));
    part->setPreferredSize(size);
    return part;
}

}  // namespace

ScrollBar* ScrollBar::create(engine::ScrollView* view) {
    // Each bar gets parts of its own, since a node can have one parent only.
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
    // The listener's callbacks hold this object, so they must go before it does.
    removeListeners();
    // The view may live on without its bar.
    if (scrollView && scrollView->getScrollDelegate() == this)
        scrollView->setScrollDelegate(previousDelegate);
}

bool ScrollBar::init() {
    // Without a view there is nothing to build a bar on, so this form of init ends the program.
    std::abort();
}

bool ScrollBar::init(engine::ScrollView* view, NineSlice* verticalSlot, NineSlice* verticalKnob,
                     NineSlice* horizontalSlot, NineSlice* horizontalKnob) {
    if (!view || !Layer::init()) return false;
    vertical.slot = verticalSlot;
    vertical.knob = verticalKnob;
    // The name is the key under which the fade is scheduled. Each bar needs its own, or cancelling
    // one countdown would stop the other's.
    vertical.timer = "ScrollBar::fadeVerticalScrollBar";
    horizontal.slot = horizontalSlot;
    horizontal.knob = horizontalKnob;
    horizontal.timer = "ScrollBar::fadeHorizontalScrollBar";
    // Half the thickness of the thickest part. The standard parts are 6 and 13 wide for the
    // vertical bar and 8 and 17 high for the horizontal one, which gives 8.5.
    margin.x = std::max({verticalSlot->getContentSize().width, verticalKnob->getContentSize().width,
                         horizontalSlot->getContentSize().height, horizontalKnob->getContentSize().height}) *
               0.5f;

    scrollView = view;
    addChild(view);
    // Must be read before the next line overwrites the slot.
    previousDelegate = view->getScrollDelegate();
    view->setScrollDelegate(this);

    barContainer = Node::create();
    addChild(barContainer, 10);
    for (Bar* bar : {&vertical, &horizontal}) {
        barContainer->addChild(bar->slot, 10);
        barContainer->addChild(bar->knob, 20);
    }
    // Needs the view, the container and all four parts to be set.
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
    // The lowest offset is the view's size less the zoomed content's, so subtracting it gives the
    // content back: a view of 400 with a lowest offset of -600 holds 1000.
    return Size(view.width - lowest.x, view.height - lowest.y);
}

float ScrollBar::along(const Bar& bar, Vec2 v) const {
    // Bars are told apart by address, so pass the members themselves; a copy of the vertical bar
    // would be taken for horizontal.
    return &bar == &vertical ? v.y : v.x;
}

void ScrollBar::resetPosition() {
    const Size view = scrollView->getViewSize();
    measured = contentSize();
    for (Bar* bar : {&vertical, &horizontal}) {
        const float seen = along(*bar, Vec2(view)), whole = along(*bar, Vec2(measured));
        bar->lowest = std::min(seen - whole, 0.0f);
        // The knob takes the share of the slot that the view shows of the content: 400 of 1000
        // makes a knob of 160. For content of 10000 it would be 16 and is raised to 32, but in a
        // view shorter than 32 it stops at the view's length. Content that fits, or is empty,
        // gives a share of 1 without a division.
        const float share = whole > seen ? seen / whole : 1;
        bar->knobLength = std::max(seen * share, std::min(kShortestKnob, seen));
        for (NineSlice* part : {bar->slot, bar->knob}) {
            const float length = part == bar->slot ? seen : bar->knobLength;
            const Size size = part->getContentSize();
            // Only the length follows the view; the thickness stays that of the part.
            part->setPreferredSize(bar == &vertical ? Size(size.width, length) : Size(length, size.height));
        }
    }
    vertical.slot->setPosition(view.width, view.height * 0.5f);
    vertical.knob->setPositionX(view.width);
    horizontal.slot->setPosition(view.width * 0.5f, 0);
    horizontal.knob->setPositionY(0);
    placeKnobs();

    barContainer->setPosition(margin);
    barContainer->setScale(barScaleX, barScaleY);
    // Leaves AutoFade bars invisible until the next show().
    resetScrollBarVisibility();
}

// From one end of the slot to the other, and no further while the content is pulled beyond its own ends.
void ScrollBar::placeKnobs() {
    for (Bar* bar : {&vertical, &horizontal}) {
        // In a view of 400 with a lowest offset of -600 and a knob of 160, the room is 240. An
        // offset of -600, the top of the content, puts the vertical knob's middle at 320, the
        // upper end; an offset of 0 puts it at 80, the lower end.
        const float offset = std::clamp(along(*bar, scrollView->getContentOffset()), bar->lowest, 0.0f);
        const float way = bar->lowest < 0 ? offset / bar->lowest * room(*bar) : 0;
        const float middle = way + bar->knobLength * 0.5f;
        if (bar == &vertical) {
            bar->knob->setPositionY(middle);
        } else {
            bar->knob->setPositionX(middle);
        }
    }
}

// How far the knob can go.
float ScrollBar::room(const Bar& bar) const {
    // Comes to 0 when the content fits, since the knob then fills the slot.
    return along(bar, Vec2(scrollView->getViewSize())) - bar.knobLength;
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
    // For Auto and AutoFade alike. Opacity plays no part, so a faded bar still counts as shown.
    return along(bar, Vec2(scrollView->getViewSize())) < along(bar, Vec2(contentSize()));
}

void ScrollBar::setOpacity(Bar& bar, std::uint8_t opacity) {
    // A waiting countdown or a running fade would otherwise go on and change the opacity that is
    // set here.
    unschedule(bar.timer);
    for (NineSlice* part : {bar.slot, bar.knob}) {
        part->stopAllActions();
        part->setOpacity(opacity);
    }
}

void ScrollBar::show(Bar& bar) {
    if (!isShown(bar)) return;
    // Also cancels the countdown of the previous scroll, so the fade starts timeToFadeStart
    // seconds after the last one.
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
        // AutoFade bars begin invisible even if there is something to scroll.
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
    // The earlier delegate goes first, so whatever it changes in the view is already there when
    // the bars are measured.
    if (previousDelegate) previousDelegate->scrollViewDidScroll(view);
    // Lists get their rows later, and come here whenever they change.
    contentSize() == measured ? placeKnobs() : resetPosition();
    // Has to follow the placing, because resetPosition() hides the fading bars.
    show(vertical);
    show(horizontal);
}

void ScrollBar::scrollViewDidZoom(engine::ScrollView* view) {
    // The bars aren't refitted here. Their measure includes the zoom, so the next scroll notices
    // the difference.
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

bool ScrollBar::isReached(const NineSlice* part, Vec2 point) const {
    const Size size = part->getContentSize();
    const bool isVertical = part == vertical.slot || part == vertical.knob;
    const Vec2 reach = isVertical ? Vec2(kReach, 0) : Vec2(0, kReach);
    // Tested in the part's own coordinates, where the bar's scale is already accounted for. The
    // area grows across the bar and not along it: a knob 13 wide is reached from -15 to 28.
    return Rect(-reach, size + Size(2 * reach.x, 2 * reach.y)).containsPoint(part->convertToNodeSpace(point));
}

bool ScrollBar::onTouchBegan(Touch* touch, Event*) {
    dragged = nullptr;
    // The vertical bar is asked first and wins where the two areas overlap. A touch that reaches
    // neither is refused, which leaves it to the scroll view.
    for (Bar* bar : {&vertical, &horizontal}) {
        if (!isShown(*bar)) continue;
        if (!isReached(bar->knob, touch->getLocation()) && !isReached(bar->slot, touch->getLocation()))
            continue;
        dragged = bar;
        return true;
    }
    return false;
}

// A finger on the knob drags it; one beside it brings the knob's middle to itself.
void ScrollBar::onTouchMoved(Touch* touch, Event*) {
    // A knob that fills its slot has nowhere to go, and the division below would be by 0.
    if (!dragged || room(*dragged) <= 0) return;
    const Bar& bar = *dragged;
    // Offset for each point of knob travel. With a lowest offset of -600 and a room of 240 it is
    // -2.5, so moving the finger up by 10 changes the offset by -25.
    const float perPoint = bar.lowest / room(bar);
    const float onKnob = along(bar, bar.knob->convertToNodeSpace(touch->getLocation()));
    // Until the finger has gone more than 5 points along the bar, a touch on the bare slot doesn't
    // make the knob jump.
    const bool strayed =
        std::abs(along(bar, touch->getLocation() - touch->getStartLocation())) > kStillDistance;
    const float finger = along(bar, barContainer->convertToNodeSpace(touch->getLocation()));
    Vec2 offset = scrollView->getContentOffset();
    float& moved = &bar == &vertical ? offset.y : offset.x;
    if (strayed && (onKnob < 0 || onKnob > bar.knobLength)) {
        // The reverse of placeKnobs(): a finger at 320 with a knob of 160 gives 240 * -2.5, which
        // is -600.
        moved = (finger - bar.knobLength * 0.5f) * perPoint;
    } else {
        // Both points are converted into the bar's space, so that the knob keeps pace with the
        // finger when the bar is scaled.
        const Vec2 before = barContainer->convertToNodeSpace(touch->getPreviousLocation());
        moved += (finger - along(bar, before)) * perPoint;
    }
    // Dragging the knob can't pull the content beyond its ends, as dragging the content itself
    // may.
    moved = std::clamp(moved, bar.lowest, 0.0f);
    scrollView->setContentOffset(offset);
}

}  // namespace Quorvane

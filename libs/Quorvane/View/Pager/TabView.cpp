/*
 * Shows a row of pages through a clipped window by moving one container sideways: at minus `index`
 * widths, page `index` stands in the window. A drag moves the container directly. Its end picks a
 * target, and a timer then slides the row there and lets `rearrange` set the exact place. `index`
 * changes when a slide starts, not when it arrives. In a loop the first and last page are moved
 * beyond the opposite end whenever the row's position calls for it.
 */
#include "libs/Quorvane/View/Pager/TabView.h"

#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/widget/Sight.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace Quorvane {

namespace {

constexpr float kSwipeDistance = 100;
constexpr float kClose = 10;  // from here a sliding page jumps into place
// The share is taken per call, whatever time has passed. From 320 away the rest goes 160, 80, 40,
// 20, 10, 5, and then the page jumps.
constexpr float kShareAFrame = 0.5f;
const char* const kSlide = "TabView::rearrangeInDuration";

}  // namespace

TabView* TabView::create(Node* baseView, const Vector<Node*>& pages, bool loop) {
    return engine::make<TabView>(baseView, pages, loop);
}

TabView::TabView() = default;
TabView::~TabView() = default;

bool TabView::init() {
    std::abort();
}

bool TabView::init(Node* base, const Vector<Node*>& given, bool isLoop) {
    if (!base || !Node::init()) return false;
    baseView = base;
    pages = given;
    loop = isLoop;
    const Size size = base->getContentSize();
    setContentSize(size);
    setAnchorPoint(Vec2(0.5f, 0.5f));
    base->setPosition(Vec2(size) * 0.5f);
    addChild(base);

    stencil = engine::ColorLayer::create(engine::Color4B(0, 0, 0, 255), size.width, size.height);
    window = engine::ClippingNode::create(stencil);
    window->setAlphaThreshold(1);
    addChild(window);
    container = Node::create();
    window->addChild(container, 10);
    placePages();

    auto listener = engine::TouchListener::create();
    listener->setSwallowTouches(true);
    listener->onTouchBegan = [this](Touch* touch, Event* event) { return onTouchBegan(touch, event); };
    listener->onTouchMoved = [this](Touch* touch, Event* event) { onTouchMoved(touch, event); };
    listener->onTouchEnded = [this](Touch* touch, Event* event) { onTouchEnded(touch, event); };
    listener->onTouchCancelled = [this](Touch* touch, Event* event) { onTouchCancelled(touch, event); };
    getEventDispatcher()->addListener(listener, this);
    return true;
}

void TabView::setContentsArea(const Rect& area) {
    // The stencil is both the clipping shape and the area that `onTouchBegan` tests, so the two
    // can't drift apart.
    stencil->setPosition(area.origin);
    stencil->setContentSize(area.size);
}

void TabView::setFixedPriority(int priority) {
    ahead.set(this, priority, true, FixedPriorityListener::firstStays);
}

// ---- Pages ----

void TabView::placePages() {
    const Size size = baseView->getContentSize();
    float middle = size.width * 0.5f;
    for (Node* page : pages) {
        page->setPosition(middle, size.height * 0.5f);
        container->addChild(page);
        middle += size.width;
    }
}

// `setIndex` reports the change only if another page was chosen before, and refuses when the new
// row is empty. So the index is set once more by hand, and `rearrange` also covers the case that
// it was 0 already.
void TabView::resetPages(const Vector<Node*>& given) {
    pages = given;
    container->removeAllChildren();
    placePages();
    setIndex(0);
    index = 0;
    rearrange();
}

void TabView::setIndex(int wanted) {
    if (wanted == index || wanted < 0 || wanted >= static_cast<int>(pages.size())) return;
    index = wanted;
    rearrange();
    if (indexChanged) indexChanged(index);
}

void TabView::setIndexInDuration(int target) {
    const int count = static_cast<int>(pages.size()), before = index;
    if (count == 0) return;
    if (target < 0) {
        index = loop ? count - 1 : 0;
    } else if (target >= count) {
        index = loop ? 0 : count - 1;
    } else {
        index = target;
    }
    // With three pages in a loop, going on from index 2 gives target 3 and index 0: the row slides
    // to minus 3 widths, where the first page waits, and ends at 0. Without a loop the clamped
    // index is the destination. The callback comes while the row is still sliding.
    rearrangeInDuration(loop ? target : index);
    if (index != before && indexChanged) indexChanged(index);
}

// A loop's target may lie one place beyond the ends, where the page from the other end stands meanwhile.
void TabView::rearrangeInDuration(int target) {
    const float destination = -baseView->getContentSize().width * static_cast<float>(target);
    unschedule(kSlide);
    schedule(
        [this, destination](float) {
            const float rest = destination - container->getPositionX();
            // `rearrange` goes by `index`, not by the destination, and so takes a loop back from
            // the extra place to the real one. It also ends this timer.
            if (std::abs(rest) < kClose) return rearrange();
            container->setPositionX(container->getPositionX() + rest * kShareAFrame);
        },
        kSlide);
}

void TabView::rearrange() {
    unschedule(kSlide);
    container->setPosition(-baseView->getContentSize().width * static_cast<float>(index), 0);
    if (loop) arrangePagesForLoop();
}

// Puts the first and the last page where the finger may look for them: beyond the other end.
void TabView::arrangePagesForLoop() {
    // A single page would be first and last at once. With three pages of width 100, the first
    // moves from 50 to 350 once x is -200 or less, and the last from 250 to -50 once x is 0 or
    // more.
    if (pages.size() < 2) return;
    const float width = baseView->getContentSize().width, x = container->getPositionX();
    const float row = width * static_cast<float>(pages.size());
    const bool isFirstBehind = x < 0 && x <= width - row, isLastAhead = x >= 0;
    pages.front()->setPositionX(width * 0.5f + (isFirstBehind ? row : 0));
    pages.back()->setPositionX(width * 0.5f - width + (isLastAhead ? 0 : row));
}

// ---- Touches ----

bool TabView::onTouchBegan(Touch* touch, Event*) {
    if (pages.size() < 2 || !engine::isVisibleToRoot(this)) return false;
    if (!stencil->getBoundingBox().containsPoint(window->convertToNodeSpace(touch->getLocation())))
        return false;
    // A resting row already stands at its index and needs no correction.
    if (!isScheduled(kSlide)) return true;
    // The finger catches the sliding row. In a loop it may be a whole round away from its index.
    unschedule(kSlide);
    const float width = baseView->getContentSize().width, row = width * static_cast<float>(pages.size());
    const float x = container->getPositionX();
    if (loop && row > 0) {
        // Three pages of width 100, caught at -280 on the way from index 2 to index 0: the row is
        // about one round off, so 300 is added and it stands at 20. The picture stays the same,
        // but a slide to a neighbour now takes the short way.
        container->setPositionX(x - std::round((x + width * static_cast<float>(index)) / row) * row);
        arrangePagesForLoop();
    }
    return true;
}

void TabView::onTouchMoved(Touch* touch, Event*) {
    container->setPositionX(container->getPositionX() + touch->getDelta().x);
    if (loop) arrangePagesForLoop();
}

void TabView::onTouchEnded(Touch* touch, Event*) {
    // The whole way from the first touch counts, not the last movement. A finger going right leads
    // to the page before; exactly 100 either way leads back to the same page.
    const float way = touch->getLocation().x - touch->getStartLocation().x;
    const int target = way > kSwipeDistance ? index - 1 : way < -kSwipeDistance ? index + 1 : index;
    setIndexInDuration(target);
}

void TabView::onExit() {
    rearrange();  // a finger or a slide under way never ends
    Node::onExit();
}

}  // namespace Quorvane

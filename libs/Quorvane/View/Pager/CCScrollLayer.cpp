/*
 * Lays pages side by side in a layer and shows one by moving the layer the opposite way: page 2 is
 * seen when the layer stands two page widths to the left. A touch drags the layer, its end picks a
 * target, and `moveToPage` runs the move, after which `moveToPageEnded` tidies up and tells the
 * delegate. `scrollTouch` and `moving` keep a second touch out until both drag and move are over.
 * In a loop an end page is lent to the slot beyond the other end, and the layer jumps back to the
 * real slot once the move is done.
 */
#include "libs/Quorvane/View/Pager/CCScrollLayer.h"

#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/View/GestureCancel.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/effect/DrawNode.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float kMoveSeconds = 0.25f, kMoveRate = 3;
constexpr float kDotDistance = 32, kDotSize = 12, kCurrentDotSize = 20;

Size windowSize() {
    return engine::Director::getInstance()->getWinSize();
}

// Whether the two share more than an edge.
bool across(const Rect& a, const Rect& b) {
    return a.getMinX() < b.getMaxX() && b.getMinX() < a.getMaxX() && a.getMinY() < b.getMaxY() &&
           b.getMinY() < a.getMaxY();
}

}  // namespace

CCScrollLayer* CCScrollLayer::nodeWithLayers(const Vector<engine::Layer*>& pages, float widthOffset,
                                             bool loop) {
    auto layer = RefPtr<CCScrollLayer>::adopt(new CCScrollLayer);
    if (!layer->initWithLayers(pages, widthOffset, loop)) return nullptr;
    return engine::pooled(layer);
}

CCScrollLayer::CCScrollLayer() = default;
CCScrollLayer::~CCScrollLayer() = default;

bool CCScrollLayer::initWithLayers(const Vector<engine::Layer*>& given, float widthOffset, bool isLoop) {
    if (!Layer::init()) return false;
    if (given.empty()) engine::logAssertion("A pager without pages");
    setTouchMode(engine::TouchMode::oneByOne);
    setSwallowsTouches(false);
    setTouchEnabled(true);
    const Size size = getContentSize();
    pagesIndicatorPosition = Vec2(size.width * 0.5f, std::ceil(size.height * 0.125f));
    pagesWidthOffset = widthOffset;
    // With the margin at the window's width, a row pulled past its end follows the finger in full
    // until someone sets less.
    marginOffset = windowSize().width;
    loop = isLoop;
    pages = given;
    updatePages();
    return true;
}

// ---- Pages ----

float CCScrollLayer::pageWidth() const {
    return getContentSize().width - pagesWidthOffset;
}

void CCScrollLayer::updatePages() {
    pageSize = Size(pageWidth(), getContentSize().height);
    for (engine::Layer* page : pages) {
        page->setAnchorPoint(Vec2());
        page->setContentSize(pageSize);
        if (!page->getParent()) addChild(page);
    }
    updateLayerPositions();
}

// In a loop the neighbours of the row's ends stand where a finger looks for them.
void CCScrollLayer::updateLayerPositions() {
    const long last = getTotalScreens() - 1;
    for (long i = 0; i <= last; ++i) placePage(i, i);
    if (!loop || last < 1) return;
    // With three pages 640 wide, the last one moves to -640 once the layer is at 0 or further
    // right, and the first one to 1920 once it is at -1280 or further left. In between both are in
    // their own slots.
    if (getPositionX() >= 0) placePage(last, -1);
    if (getPositionX() <= positionForPageWithNumber(last).x) placePage(0, last + 1);
}

// `page` is the index in `pages`, `place` the slot in the row; the slot may be -1 or the page
// count, the index may not.
void CCScrollLayer::placePage(long page, long place) {
    const float x = std::fma(static_cast<float>(place), pageWidth(), originPosition.x);
    pages[static_cast<std::size_t>(page)]->setPosition(x, originPosition.y);
}

Vec2 CCScrollLayer::positionForPageWithNumber(long page) const {
    return {-static_cast<float>(page) * pageWidth(), 0};
}

long CCScrollLayer::pageNumberForPosition(Vec2) const {
    if (pages.empty() || pageWidth() <= 0) return 0;
    // The argument is not read; the layer's own x counts. Exactly halfway the lower page wins: 1.5
    // widths give ceil(1.0) = 1, while 1.6 give ceil(1.1) = 2. Positions beyond the ends are
    // clamped to the first or last page.
    const long nearest = static_cast<long>(std::ceil(-getPositionX() / pageWidth() - 0.5f));
    return std::clamp(nearest, 0L, getTotalScreens() - 1);
}

void CCScrollLayer::showAllPages() {
    for (engine::Layer* page : pages) page->setVisible(true);
}

void CCScrollLayer::hideOutOfBounds() {
    const Rect seen(Vec2(-getPositionX(), getPositionY()), windowSize());
    for (engine::Layer* page : pages) page->setVisible(across(page->getBoundingBox(), seen));
}

void CCScrollLayer::addPage(engine::Layer* page) {
    addPage(page, getTotalScreens());
}

void CCScrollLayer::addPage(engine::Layer* page, long index) {
    // An index beyond either end is clamped, so a large one appends. `currentScreen` keeps its
    // number: a page put in at or before it pushes the shown page on, and the row then shows what
    // now has that number.
    pages.insert(static_cast<std::size_t>(std::clamp(index, 0L, getTotalScreens())), page);
    updatePages();
    moveToPage(currentScreen);
}

void CCScrollLayer::removePage(engine::Layer* page) {
    pages.eraseObject(page);
    removeChild(page);
    updatePages();
    // Removing the last page while it is shown steps back to the one before. Without pages the
    // number is 0, and `moveToPage` merely stops what is running.
    currentScreen = std::max(std::min(currentScreen, getTotalScreens() - 1), 0L);
    moveToPage(currentScreen);
}

void CCScrollLayer::removePageWithNumber(long page) {
    if (page >= 0 && page < getTotalScreens()) removePage(pages[static_cast<std::size_t>(page)]);
}

// ---- Turning them ----

void CCScrollLayer::selectPage(long page) {
    // Jumps without sound or word to the delegate; an index out of range changes nothing.
    if (page < 0 || page >= getTotalScreens()) return;
    setPosition(positionForPageWithNumber(page));
    currentScreen = page;
    updateLayerPositions();
    hideOutOfBounds();
}

void CCScrollLayer::moveToPage(long page) {
    const long count = getTotalScreens();
    if (count == 0) {
        stopAllActions();
        moving = false;
        return;
    }
    if (!loop && (page < 0 || page >= count)) return;
    page = count == 1 ? 0 : std::clamp(page, -1L, count);
    // A cut-off move never reaches its closing call, so the row is first put on the page it was
    // heading for, and the new move starts from there.
    if (getNumberOfRunningActions() > 0) {
        stopAllActions();
        selectPage(currentScreen);
    }
    if (page != currentScreen) {
        showAllPages();
        Quorvane::AudioManager::getInstance()->playEffect("sse_037");
    }
    // Where the row's ends are looked for depends on the way. Pulled back, they stay as the finger saw them.
    if (currentScreen == 0 && page != 0) placePage(count - 1, page < 0 ? -1 : count - 1);
    // Going on from page 2 of three, page 0 is laid in slot 3 and the layer moves there; going
    // back to page 1, page 0 returns to slot 0.
    if (currentScreen == count - 1 && page != count - 1) placePage(0, page == count ? count : 0);
    // Brings the slots beyond the ends back to indexes: with three pages -1 becomes 2 and 3
    // becomes 0. The move itself still goes to the slot in `page`.
    currentScreen = (page + count) % count;
    moving = true;
    // Actions do not advance while the layer is off the stage, so the move is completed at once
    // and `moving` does not stay set.
    if (!isRunning()) {
        setPosition(positionForPageWithNumber(page));
        return moveToPageEnded();
    }
    runAction(engine::Sequence::create(
        engine::EaseOut::create(engine::MoveTo::create(kMoveSeconds, positionForPageWithNumber(page)),
                                kMoveRate),
        engine::CallFunc::create([this] { moveToPageEnded(); })));
}

void CCScrollLayer::moveToPageEnded() {
    moving = false;
    if (loop) selectPage(currentScreen);
    hideOutOfBounds();
    if (delegate) delegate->scrollLayerScrolledToPageNumber(this, currentScreen);
}

// ---- Touches ----

void CCScrollLayer::setFixedPriority(int priority) {
    ahead.set(this, priority, false, Quorvane::FixedPriorityListener::firstStays);
}

void CCScrollLayer::cancelAndStoleTouch(Touch* touch, Event* event) {
    // The cancel may come back to this layer as well; `stealing` makes `onTouchCancelled` ignore
    // it, or the slide would end as it begins.
    stealing = true;
    Quorvane::GestureCancel::send(touch, event);
    stealing = false;
    claimTouch(touch);
}

bool CCScrollLayer::onTouchBegan(Touch* touch, Event*) {
    if (moving || scrollTouch || pages.empty()) return false;
    scrollTouch = touch;
    stopAllActions();
    swipeStart = touch->getLocation().x;
    sliding = false;
    if (delegate) delegate->scrollLayerTouchBegan(this);
    return true;
}

void CCScrollLayer::onTouchMoved(Touch* touch, Event* event) {
    if (touch != scrollTouch) return;
    const float x = touch->getLocation().x;
    if (!sliding && std::abs(x - swipeStart) >= minimumTouchLengthToSlide) {
        sliding = true;
        // Measuring starts anew here, so the row does not jump by the distance already covered.
        // With the default lengths a finger from 300 starts to slide at 270 and turns the page
        // when it lets go at 170 or beyond.
        swipeStart = x;
        if (stealTouches) cancelAndStoleTouch(touch, event);
        if (delegate) delegate->scrollLayerScrollingStarted(this);
        showAllPages();
    }
    // Asked again because the cancel or the delegate above may have ended this touch, for instance
    // by taking the layer off the stage.
    if (!sliding || touch != scrollTouch) return;

    float place = positionForPageWithNumber(currentScreen).x + x - swipeStart;
    const long nearest = pageNumberForPosition(getPosition());
    const float edge = positionForPageWithNumber(nearest).x, beyond = place - edge;
    const bool isPulled = (nearest == 0 && beyond > 0) || (nearest == getTotalScreens() - 1 && beyond < 0);
    // Past an end just a share of the way counts: with a margin of 160 and a window of 640, 100
    // points of pull move the row by 25.
    if (!loop && isPulled) place = edge + beyond * marginOffset / windowSize().width;
    setPosition(place, 0);
    updateLayerPositions();
}

void CCScrollLayer::onTouchEnded(Touch* touch, Event*) {
    if (touch != scrollTouch) return;
    scrollTouch = nullptr;
    const float way = touch->getLocation().x - swipeStart;
    long target = currentScreen;
    if (std::abs(way) >= minimumTouchLengthToChangePage) {
        target = pageNumberForPosition(getPosition());
        // A swipe long enough to count but short of half a page still turns one: 150 points to the
        // left on a page of 640 leave page 0 nearest, so the target becomes 1. In a loop this is
        // how -1 and the page count come about.
        if (target == currentScreen) target += way < 0 ? 1 : -1;
        if (!loop) target = std::clamp(target, 0L, getTotalScreens() - 1);
    }
    // Runs for an unchanged target too, which slides a row that was dragged too little back into
    // place.
    moveToPage(target);
    if (!sliding && delegate) delegate->scrollLayerTapped(this, target);
}

void CCScrollLayer::onTouchCancelled(Touch* touch, Event*) {
    if (stealing || !touch || touch != scrollTouch) return;
    scrollTouch = nullptr;
    selectPage(currentScreen);
}

void CCScrollLayer::onExit() {
    if (scrollTouch) {
        scrollTouch = nullptr;
        selectPage(currentScreen);
    }
    // Stopping the actions drops the closing call with them, so it is made by hand; otherwise
    // `moving` would refuse touches when the layer comes back.
    if (moving) {
        stopAllActions();
        selectPage(currentScreen);
        moveToPageEnded();
    }
    Layer::onExit();
}

// ---- Drawing ----

// The dots stand still while the layer moves.
void CCScrollLayer::visit() {
    Layer::visit();
    if (!showPagesIndicator || !isStoredVisible() || pages.empty()) return;
    std::vector<Vec2> dots;
    // The dots are centred on the position: five of them around 320 start at 320 - 2 * 32 = 256
    // and end at 384.
    const float first = pagesIndicatorPosition.x - static_cast<float>(pages.size() - 1) * 0.5f * kDotDistance;
    for (std::size_t i = 0; i < pages.size(); ++i)
        dots.emplace_back(first + static_cast<float>(i) * kDotDistance, pagesIndicatorPosition.y);
    engine::drawPoints(dots, kDotSize, engine::Color4F(engine::Color4B(150, 150, 150, 255)));
    engine::drawPoints({dots[static_cast<std::size_t>(currentScreen)]}, kCurrentDotSize,
                       engine::Color4F(1, 1, 1, 1));
}

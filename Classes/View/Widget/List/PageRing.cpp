#include "Classes/View/Widget/List/PageRing.h"

#include "Classes/View/Main/MainScene.h"
#include "libs/Quorvane/View/GestureCancel.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/runtime/Director.h"

#include <cmath>

namespace {

constexpr const char* kGlide = "PageRing::glide";
constexpr int kNobody = -1;

float travelOf(const Touch* touch) {
    return touch->getLocation().x - touch->getStartLocation().x;
}

}  // namespace

PageRing* PageRing::create(Screen* screen, long count, long index) {
    return engine::make<PageRing>(screen, count, index);
}

PageRing::PageRing() = default;
PageRing::~PageRing() = default;

bool PageRing::init(Screen* given, long howMany, long which) {
    if (!given || !Node::init()) return false;
    screen = given;
    set(howMany, which);
    return getPage() != nullptr;
}

// ---- What is on the pages ----

Node* PageRing::getPage() const {
    return pages.empty() ? nullptr : pages[pages.size() / 2];
}

// Its neighbours come with the second thing, and go with it.
void PageRing::makePages() {
    const std::size_t wanted = count > 1 ? 3 : 1;
    if (pages.size() > wanted) {
        const RefPtr<Node> middle = getPage();
        for (Node* page : pages) {
            if (page != middle) page->removeFromParent();
        }
        pages = {middle.get()};
    }
    while (pages.size() < wanted) {
        Node* page = screen->createPage();
        if (!page) return;
        addChild(page);
        pages.size() == 1 ? pages.insert(0, page) : pages.pushBack(page);
    }
}

// One that isn't among the things has the first after it and the last before it.
long PageRing::beside(long by) const {
    const long from = index < 0 && by < 0 ? 0 : index;
    return ((from + by) % count + count) % count;
}

void PageRing::set(long howMany, long which) {
    count = howMany;
    index = which;
    finger = kNobody;
    hasLeftStranger = false;
    makePages();
    place();
    if (count < 1) return;
    screen->fillPage(getPage(), index);
    fillNeighbours();
}

void PageRing::fillNeighbours() {
    hasLeftStranger = false;
    if (pages.size() < 3) return;
    screen->fillPage(pages.front(), beside(-1));
    screen->fillPage(pages.back(), beside(1));
}

void PageRing::moveTo(long which) {
    set(count, which);
    screen->onPageChanged();
}

void PageRing::moveNext() {
    turn(1);
}

void PageRing::movePrevious() {
    turn(-1);
}

// The page that was out of sight shows what lies beyond the new one.
void PageRing::turn(long by) {
    if (count < 1) return;
    if (pages.size() < 3) return moveTo(index);
    if (isScheduled(kGlide)) place();
    RefPtr<Node> page = by > 0 ? pages.front() : pages.back();
    pages.eraseObject(page);
    by > 0 ? pages.pushBack(page) : pages.insert(0, page);
    hasLeftStranger = index < 0;
    index = beside(by);
    screen->fillPage(page, beside(by));
    screen->onPageChanged();
    glide();
}

// ---- Where they are ----

void PageRing::place() {
    unschedule(kGlide);
    const float width = engine::Director::getInstance()->getWinSize().width;
    float x = pages.size() > 1 ? -width : 0;
    for (Node* page : pages) {
        page->setPositionX(x);
        x += width;
    }
    if (hasLeftStranger) fillNeighbours();  // nobody sees him any more
}

// Half of what is left, each frame.
void PageRing::glide() {
    schedule(
        [this](float) {
            constexpr float kThere = 10;
            const float left = -getPage()->getPositionX();
            if (std::abs(left) < kThere) return place();
            for (Node* page : pages) page->setPositionX(page->getPositionX() + left / 2);
        },
        kGlide);
}

void PageRing::rest() {
    finger = kNobody;
    glide();
}

// ---- The finger ----

void PageRing::onEnter() {
    Node::onEnter();
    MainScene* main = MainScene::currentScene();
    if (!main) return;
    scene = main;
    touches = engine::TouchListener::create();
    touches->onTouchBegan = [this](Touch* touch, Event*) { return begin(touch); };
    touches->onTouchMoved = [this](Touch* touch, Event* event) { move(touch, event); };
    touches->onTouchEnded = touches->onTouchCancelled = [this](Touch* touch, Event*) { end(touch); };
    main->addSwipeListener(touches);
}

// The end of a touch that is under way isn't heard any more.
void PageRing::onExit() {
    if (auto* main = static_cast<MainScene*>(scene.get())) main->removeSwipeListener(touches);
    getEventDispatcher()->removeListener(touches);
    touches = nullptr;
    finger = kNobody;
    place();
    Node::onExit();
}

void PageRing::setFixedPriority(int priority) {
    auto* main = static_cast<MainScene*>(scene.get());
    if (!touches || !main) return;
    main->removeSwipeListener(touches);
    getEventDispatcher()->removeListener(touches);
    priority ? getEventDispatcher()->addListener(touches, priority) : main->addSwipeListener(touches);
}

bool PageRing::begin(const Touch* touch) {
    if (count < 2 || finger != kNobody) return false;
    finger = touch->getId();
    if (screen->canTurn()) place();
    return true;
}

void PageRing::move(Touch* touch, Event* event) {
    if (touch->getId() != finger) return;
    if (std::abs(travelOf(touch)) >= kSwipe) Quorvane::GestureCancel::send(touch, event);
    if (!screen->canTurn()) return;
    for (Node* page : pages) page->setPositionX(page->getPositionX() + touch->getDelta().x);
}

void PageRing::end(const Touch* touch) {
    constexpr float kTurn = 100;
    if (touch->getId() != finger) return;
    finger = kNobody;
    const float travel = travelOf(touch);
    if (!screen->canTurn()) {
        glide();
        if (std::abs(travel) >= kSwipe) screen->turnRefused();
    } else if (std::abs(travel) >= kTurn) {
        turn(travel > 0 ? -1 : 1);
    } else {
        glide();
    }
}

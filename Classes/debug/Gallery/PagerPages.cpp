// Tabs, a pager, a carousel.
#include "Classes/debug/Gallery/GalleryPage.h"
#include "libs/Quorvane/View/Pager/CCScrollLayer.h"
#include "libs/Quorvane/View/Pager/Carousel.h"
#include "libs/Quorvane/View/Pager/TabView.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/node/Layer.h"

using Quorvane::Carousel;
using Quorvane::TabView;
using Say = GalleryPage::Say;

namespace {

// Callers turn zero-based indices into numbers that start at one before they call this, so index 0
// reads as "Page 1".
std::string numbered(const char* text, long number) {
    return text + std::to_string(number);
}

Node* makeHero(int number) {
    return engine::Sprite::create("debug/hero_" + std::to_string(number) + ".png");
}

// ---- Tabs ----

TabView* makeTabs(const Say& say, const char* name, std::size_t count, bool loop, Vec2 place) {
    const Size size(520, 300);
    Vector<Node*> pages;
    for (std::size_t i = 0; i < count; ++i) {
        // Each plate is 24 smaller than the tabs' base both ways, 496 by 276 inside 520 by 300, so
        // the base shows as a rim.
        Node* page = gallery::makePlate(numbered(name, static_cast<long>(i) + 1), size - Size(24, 24), i);
        pages.pushBack(page);
    }
    Node* base = engine::ColorLayer::create(engine::Color4B(30, 34, 48, 255), size.width, size.height);
    // The base is to be placed by its anchor point, as other nodes are, and not by its lower left
    // corner.
    base->ignoreAnchorPointForPosition(false);
    TabView* tabs = TabView::create(base, pages, loop);
    tabs->setPosition(place);
    // The callback outlives this call, so it takes copies. Of name it copies only the pointer, so
    // callers must pass text that lasts, such as a literal.
    tabs->setIndexChanged([=](int index) { say(numbered(name, index + 1)); });
    return tabs;
}

GalleryPage tabs("Tabs", [](const Say& say) {
    Node* page = Node::create();
    page->addChild(makeTabs(say, "Around, page ", 4, true, Vec2(320, 840)));
    TabView* row = makeTabs(say, "In a row, page ", 3, false, Vec2(320, 480));
    page->addChild(row);
    for (int i = 0; i < 3; ++i) {
        // The three buttons stand at x 120, 320 and 520. Each keeps its own copy of i, so the
        // second one asks the row for index 1, which is reported as page 2.
        page->addChild(gallery::makeButton(numbered("Page ", i + 1),
                                           Vec2(120 + 200 * static_cast<float>(i), 260),
                                           [=] { row->setIndexInDuration(i); }));
    }
    return page;
});

// ---- A pager ----

class PagerPage : public Node, CCScrollLayerDelegate {
public:
    bool init(const Say& reported) {
        // Kept before the pager exists, because the delegate method below calls it.
        say = reported;
        Vector<engine::Layer*> pages;
        for (int i = 0; i < 5; ++i) {
            engine::Layer* page = engine::Layer::create();
            Node* hero = makeHero(i + 1);
            hero->setPosition(320, 620);
            page->addChild(hero);
            page->addChild(gallery::makeText(numbered("Page ", i + 1), 40, Vec2(320, 380)));
            pages.pushBack(page);
        }
        pager = CCScrollLayer::nodeWithLayers(pages, 0, true);
        // The delegate goes in before the first page is selected, so a report that the selection
        // makes isn't lost.
        pager->setDelegate(this);
        pager->setPagesIndicatorPosition(Vec2(320, 300));
        pager->selectPage(0);
        addChild(pager);
        // The target is worked out at the tap, not when the button is made, so it follows swipes
        // too: with index 2 showing, it asks for index 1.
        addChild(gallery::makeButton("Previous", Vec2(160, 180),
                                     [=] { pager->moveToPage(pager->getCurrentScreen() - 1); }));
        addChild(gallery::makeButton("Next", Vec2(480, 180),
                                     [=] { pager->moveToPage(pager->getCurrentScreen() + 1); }));
        return true;
    }

private:
    void scrollLayerScrolledToPageNumber(CCScrollLayer*, long page) override {
        say(numbered("Page ", page + 1));
    }

    Say say;
    // Not owned through this pointer. The pager is a child of the page, which is what keeps it
    // alive for the buttons.
    CCScrollLayer* pager = nullptr;
};

GalleryPage pager("Pager", [](const Say& say) { return engine::make<PagerPage>(say); });

// ---- A carousel ----

struct Hero : Carousel::CarouselDataSource {
    explicit Hero(int number) : number(number) {}
    // No wider than the figure, so that its neighbours can be tapped.
    Node* createItem() override {
        Node* box = Node::create();
        box->setContentSize(Size(180, 280));
        box->setAnchorPoint(Vec2(0.5f, 0.5f));
        // The carousel handles the box, not the figure, so a change of the box's opacity has to
        // pass down to the sprite in it.
        box->setCascadeOpacityEnabled(true);
        Node* hero = makeHero(number);
        // The middle of the 180 by 280 box.
        hero->setPosition(90, 140);
        box->addChild(hero);
        return box;
    }
    int number;
};

class CarouselPage : public Node {
public:
    bool init(const Say& reported) {
        say = reported;
        Vector<Carousel::CarouselDataSource*> heroes;
        for (int i = 1; i <= 7; ++i) {
            // adopt takes over the reference that new hands out, so nothing is released by hand.
            // The local pointer lets go at the end of each turn, and from then on the list's own
            // reference keeps the hero.
            auto hero = RefPtr<Hero>::adopt(new Hero(i));
            heroes.pushBack(hero);
        }
        ring = Carousel::create(heroes);
        ring->setContentSize(Size(640, 700));
        ring->setPosition(320, 600);
        ring->setItemScale(0.7f);
        ring->setTapTarget(this, &CarouselPage::tapped, &CarouselPage::held);
        ring->setScrollTarget(this, nullptr, &CarouselPage::turned);
        addChild(ring);
        addChild(gallery::makeButton("First", Vec2(320, 180), [=] { ring->bringToFront(0); }));
        return true;
    }

private:
    // The tap is reported first and the turn asked for afterwards, so "Tapped hero 3" comes before
    // what turned() reports for that move.
    void tapped(int index) {
        say(numbered("Tapped hero ", index + 1));
        ring->bringToFront(index);
    }
    void held(int index) { say(numbered("Held hero ", index + 1)); }
    // The flag isn't used. The hero in front is read from the ring itself, counted from zero:
    // index 6 is hero 7.
    void turned(bool) { say(numbered("In front: hero ", ring->getSelectedIndex() + 1)); }

    Say say;
    Carousel* ring = nullptr;
};

GalleryPage carousel("Carousel", [](const Say& say) { return engine::make<CarouselPage>(say); });

}  // namespace

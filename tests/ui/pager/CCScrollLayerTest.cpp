/*
 * Swipes through pages as wide as the screen of 640 points and checks which page comes to rest and
 * what the delegate hears. The pager moves itself, so page n is in view when the pager stands at
 * -640 * n. In a loop the last page is moved to the other side of the first instead. The
 * delegate's calls go into the shared log, together with those of a button on a page, which shows
 * who ends up with a touch.
 */
#include "libs/Quorvane/View/Pager/CCScrollLayer.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "libs/framework/UI/UINodeButton.h"
#include "tests/ui/list/Cells.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class PagerTest : public ListTestBase, public CCScrollLayerDelegate {
protected:
    const Vec2 middle{320, 568};
    Vector<engine::Layer*> pages;

    // Starts a new set of pages but leaves an earlier pager in the scene, so a test that makes
    // several in turn removes each one itself.
    CCScrollLayer* make(int count, bool loop) {
        pages.clear();
        for (int i = 0; i < count; ++i) pages.pushBack(engine::Layer::create());
        CCScrollLayer* pager = CCScrollLayer::nodeWithLayers(pages, 0, loop);
        pager->setDelegate(this);
        scene->addChild(pager);
        return pager;
    }
    void scrollLayerScrollingStarted(CCScrollLayer*) override { log.push_back("slides"); }
    void scrollLayerScrolledToPageNumber(CCScrollLayer*, long page) override {
        log.push_back("page " + std::to_string(page));
    }
    void scrollLayerTapped(CCScrollLayer*, long page) override {
        log.push_back("tapped " + std::to_string(page));
    }
    // In steps of 40 points, 120 after the slide's first one.
    void swipe(float way) {
        app.drag(middle, middle + Vec2(way, 0), 4);
        app.stepSeconds(0.5f);
    }
    // Goes by where a page stands on the screen and not by the pager's own count, so the two can
    // be compared. Gives -1 while no visible page is within a point of the corner.
    long seen() {
        for (std::size_t i = 0; i < pages.size(); ++i) {
            if (pages[i]->isVisible() && pages[i]->convertToWorldSpace(Vec2()).length() < 1)
                return static_cast<long>(i);
        }
        return -1;
    }
};

}  // namespace

TEST_F(PagerTest, SwipesTurnThePages) {
    // Sixty points are too few to turn a page, 120 are enough. Every touch ends with a page
    // number, even a tap or a slide that falls back. Without a loop the last page stays.
    struct Case {
        const char* name;
        bool loop;
        long from;
        float way;
        std::vector<std::string> heard;
    } cases[] = {
        {"a tap", false, 1, 20, {"tapped 1", "page 1"}},
        {"too short", false, 1, -80, {"slides", "page 1"}},
        {"on", false, 0, -160, {"slides", "page 1"}},
        {"back", false, 1, 160, {"slides", "page 0"}},
        {"at the end", false, 2, -160, {"slides", "page 2"}},
        {"around", true, 2, -160, {"slides", "page 0"}},
        {"around the other way", true, 0, 160, {"slides", "page 2"}},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        CCScrollLayer* pager = make(3, each.loop);
        // Selecting a page tells the delegate nothing, or the log would begin with another entry.
        pager->selectPage(each.from);
        swipe(each.way);
        EXPECT_EQ(take(), each.heard);
        EXPECT_EQ(seen(), pager->getCurrentScreen());
        pager->removeFromParent();
    }
}

TEST_F(PagerTest, TheEndsGiveAsFarAsTheyMay) {
    CCScrollLayer* pager = make(3, false);
    auto pulled = [&] {
        press(middle);
        moveTo(middle + Vec2(40, 0));
        moveTo(middle + Vec2(140, 0));
        const float x = pager->getPositionX();
        EXPECT_EQ(pages[2]->getPositionX(), 1280) << "no other page comes into view";
        letGo(middle + Vec2(140, 0));
        return x;
    };
    // Of the 140 points the first 40 start the slide and 100 are left. A margin of 0 allows no
    // pull at all.
    EXPECT_EQ(pulled(), 100);
    pager->setMarginOffset(0);
    EXPECT_EQ(pulled(), 0);
    // A page that doesn't exist is ignored.
    pager->moveToPage(-1);
    app.stepSeconds(0.5f);
    EXPECT_EQ(pager->getCurrentScreen(), 0);
    EXPECT_EQ(pager->getPositionX(), 0);

    RefPtr<CCScrollLayer> ring = make(3, true);
    press(middle);
    moveTo(middle + Vec2(40, 0));
    moveTo(middle + Vec2(140, 0));
    // The last page has moved from 1280 to 1280 - 3 * 640 = -640, left of the first.
    EXPECT_EQ(pages[2]->getPositionX(), -640);
    engine::input::touchEnded(0, middle + Vec2(139, 0));
    app.step();
    // Putting it back at once would leave a gap in view while the first page slides home.
    EXPECT_EQ(pages[2]->getPositionX(), -640) << "stays where it was seen";
}

TEST_F(PagerTest, ASlideTakesTheTouchFromTheButtonsBelow) {
    struct Listener : Drelm::Framework::UI::IUIInputDelegate {
        std::vector<std::string>* log;
        void OnTouchEnded(Touch*, Node*) override { log->push_back("button"); }
        void OnTouchCancelled(Touch*, Node*) override { log->push_back("cancelled"); }
    } listener;
    listener.log = &log;
    CCScrollLayer* pager = make(2, false);
    auto* button = Drelm::Framework::UI::Component::UINodeButton::Create();
    button->setContentSize(Size(640, 1136));
    // The button must pass the touch on, or the pager below it would never see the slide.
    button->setSwallowsTouches(false);
    button->AddDelegate(&listener);
    pages[0]->addChild(button);
    press(middle);
    moveTo(middle + Vec2(-35, 0));
    letGo(middle + Vec2(-35, 0));
    // The button loses the touch before the slide is announced. At 35 points the slide has begun,
    // but it is too short to turn the page.
    EXPECT_THAT(take(), ElementsAre("cancelled", "slides", "page 0"));
    pager->setStealTouches(false);
    press(middle);
    moveTo(middle + Vec2(-35, 0));
    letGo(middle + Vec2(-35, 0));
    // Without stealing, the button gets its normal end although the pages have moved.
    EXPECT_THAT(take(), ElementsAre("slides", "button", "page 0"));
}

TEST_F(PagerTest, PagesComeAndGo) {
    RefPtr<CCScrollLayer> pager = make(2, false);
    pager->selectPage(1);
    engine::Layer* third = engine::Layer::create();
    pages.pushBack(third);
    pager->addPage(third);
    app.stepSeconds(0.5f);
    EXPECT_EQ(pager->getTotalScreens(), 3);
    EXPECT_EQ(seen(), 1);
    pager->moveToPage(2);
    EXPECT_EQ(pager->getCurrentScreen(), 2) << "from the start of the move";
    pager->removeFromParentAndCleanup(false);  // mid-way
    // Leaving the scene finishes the move at once: page 2 stands at -2 * 640.
    EXPECT_EQ(pager->getPositionX(), -1280);
    scene->addChild(pager);
    while (pager->getTotalScreens() > 0) pager->removePageWithNumber(0);
    take();
    EXPECT_EQ(pager->getCurrentScreen(), -1);
    swipe(-160);
    pager->moveToPage(0);
    scene->visit();
    EXPECT_THAT(take(), IsEmpty());
}

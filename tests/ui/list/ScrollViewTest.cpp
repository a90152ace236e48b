/*
 * Drives vertical scroll views and their bars with simulated fingers and frames, then checks where
 * the content stands. The first fixture puts a 400 x 500 view into the scene and sets it to its
 * top. The bar's fixture builds on it and reads the knob out of the bar's children. Two offsets
 * are in use: the GL one counts down from the top, while the plain one is negative at the top and
 * 0 at the end. Most bar tests take the view out of the scene first and add only the bar, which
 * then carries the view.
 */
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/List/TableView.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/event/EventDispatcher.h"
#include "tests/ui/list/Cells.h"

using engine::NineSlice;
using engine::ScrollDirection;
using Quorvane::ScrollBar;
using Quorvane::ScrollBarVisibility;
using Quorvane::ScrollView;

namespace {

// A view of 400 x 500 at the lower left corner.
class ScreenScrollViewTest : public ListTestBase {
protected:
    ScrollView* make(Size content, Node* parent = nullptr) {
        Node* container = Node::create();
        container->setContentSize(content);
        ScrollView* view = ScrollView::create(Size(400, 500), container);
        view->setDirection(ScrollDirection::vertical);
        if (parent != view) (parent ? parent : scene)->addChild(view);
        view->setGLContentOffset(Vec2());
        return view;
    }
};

// Counts its visits instead of drawing, so a test can tell whether the drawing pass got down to
// it.
struct Visited : Node {
    int times = 0;
    void visit() override { ++times; }
};

}  // namespace

TEST_F(ScreenScrollViewTest, OffsetsCountFromTheTop) {
    struct Case {
        const char* name;
        Size content;
        // With 2000 points of content in a view of 500, offsets run from 0 to 2000 - 500 = 1500,
        // and whatever is given beyond either end is clamped. Content smaller than the view has
        // only offset 0.
        Vec2 given, expected;  // from the top
    } cases[] = {
        {"top", {400, 2000}, {0, 0}, {0, 0}},
        {"bottom", {400, 2000}, {0, 1e6f}, {0, 1500}},
        {"above the top", {400, 2000}, {9, -9}, {0, 0}},
        {"in between", {400, 2000}, {0, 700}, {0, 700}},
        {"fits", {300, 100}, {0, 50}, {0, 0}},
    };
    for (const Case& each : cases) {
        ScrollView* view = make(each.content);
        view->setGLContentOffset(each.given);
        EXPECT_EQ(view->getGLContentOffset(), each.expected) << each.name;
        view->removeFromParent();
    }
}

TEST_F(ScreenScrollViewTest, ContentThatFitsStandsStill) {
    ScrollView* view = make(Size(400, 300));
    auto dragged = [&] {
        press(Vec2(200, 300));
        moveTo(Vec2(200, 330));
        moveTo(Vec2(200, 380));
        // Read before the finger lifts, because the content may spring back afterwards.
        const float moved = view->getGLContentOffset().y;
        letGo(Vec2(200, 380));
        return moved;
    };
    EXPECT_EQ(dragged(), 0);
    // A view that may be zoomed gives way to the finger even though its content fits.
    view->setMinScale(0.5f);
    EXPECT_GT(dragged(), 0);
    EXPECT_EQ(view->getGLContentOffset(), Vec2()) << "it goes back";
}

TEST_F(ScreenScrollViewTest, ItsFirstFixedPriorityStays) {
    ScrollView* view = make(Size(400, 2000));
    int scrolls = 0;
    view->setScrolledCallback([&] { ++scrolls; });
    // The cover lies in front of the view and takes the touch, so in scene order the view never
    // hears of the drag.
    auto* cover = engine::Layer::create();
    cover->setTouchMode(engine::TouchMode::oneByOne);
    cover->setTouchEnabled(true);
    scene->addChild(cover);
    auto isScrolled = [&] {
        app.stepSeconds(3);  // the last glide is over
        scrolls = 0;
        app.drag(Vec2(200, 100), Vec2(200, 300));
        return scrolls > 0;
    };
    EXPECT_FALSE(isScrolled());
    // Listeners with a negative priority come before those in scene order, so the view now hears
    // the drag ahead of the cover.
    view->setFixedPriority(-5);
    EXPECT_TRUE(isScrolled());

    // Something between the two priorities tells where the view listens.
    auto block = engine::TouchListener::create();
    block->setSwallowTouches(true);
    block->onTouchBegan = [](Touch*, Event*) { return true; };
    view->getEventDispatcher()->addListener(block, -10);
    // The view already has a fixed priority and keeps -5. The block at -10 therefore still comes
    // first and swallows the touch.
    view->setFixedPriority(-20);
    EXPECT_FALSE(isScrolled());
    // Going back to 0 gives up the fixed priority, and only then is a new one accepted: -20 comes
    // before the block's -10.
    view->setFixedPriority(0);
    view->setFixedPriority(-20);
    EXPECT_TRUE(isScrolled());
    // A listener with a fixed priority belongs to no node, so it has to be removed by hand.
    view->getEventDispatcher()->removeListener(block);
    // The callback is carried by a scroll delegate, which has to go along with it.
    view->setScrolledCallback(nullptr);
    EXPECT_EQ(view->getScrollDelegate(), nullptr);
}

TEST_F(ScreenScrollViewTest, NestedViewsOutOfSightAreNotDrawn) {
    ScrollView* outer = make(Size(400, 2000));
    Node* panel = Node::create();
    panel->setPosition(0, 990);
    outer->getContainer()->addChild(panel);
    ScrollView* inner = make(Size(400, 2000), panel);
    auto visited = RefPtr<Visited>::adopt(new Visited);
    inner->getContainer()->addChild(visited);
    auto isDrawn = [&](float offset) {
        outer->setGLContentOffset(Vec2(0, offset));
        // Cleared after the offset is set, so that only this one pass over the scene counts.
        visited->times = 0;
        scene->visit();
        return visited->times > 0;
    };
    // The inner view lies 510 to 1010 points below the content's top.
    EXPECT_FALSE(isDrawn(0));
    // The view shows 20 to 520 here and overlaps the inner one by 10 points. At 980 the last 30
    // are left, and at 1020 it has passed.
    EXPECT_TRUE(isDrawn(20));
    EXPECT_TRUE(isDrawn(980));
    EXPECT_FALSE(isDrawn(1020));
    panel->setScale(2);  // 1000 high, reaching up to the top
    EXPECT_TRUE(isDrawn(0));
}

// ---- Scroll bars ----

namespace {

// Tests that keep using the view after taking it out of the scene hold it in a RefPtr, since
// nothing else need own it until the bar does.
class ScrollBarTest : public ScreenScrollViewTest {
protected:
    struct Parts {
        NineSlice *slot, *knob;
        // Finds the sprites by their place among the children and casts them unchecked, so a
        // change in the order in which the bar adds them must be followed here.
        explicit Parts(ScrollBar* bar) {
            const auto& sprites = bar->getChildren()[1]->getChildren();
            slot = static_cast<NineSlice*>(sprites[0]);
            knob = static_cast<NineSlice*>(sprites[2]);
        }
        float top() const { return knob->getBoundingBox().getMaxY(); }
        float bottom() const { return knob->getBoundingBox().getMinY(); }
    };
    ScrollBar* add(Size content) {
        ScrollBar* bar = ScrollBar::create(make(content));
        scene->addChild(bar);
        return bar;
    }
    ScrollBarTest() { make(Size())->removeFromParent(); }
};

}  // namespace

TEST_F(ScrollBarTest, ItsKnobFollowsTheContent) {
    RefPtr<ScrollView> view = make(Size(400, 2000));
    view->removeFromParentAndCleanup(false);
    ScrollBar* bar = ScrollBar::create(view);
    scene->addChild(bar);
    Parts parts(bar);
    // The knob takes the share of the bar that the view shows of the content: 500 * 500 / 2000 =
    // 125.
    EXPECT_EQ(parts.knob->getContentSize().height, 125);
    EXPECT_EQ(parts.top(), 500);
    view->setGLContentOffset(Vec2(0, 1500));
    EXPECT_EQ(parts.bottom(), 0);
    view->setContentOffset(Vec2(0, 60));  // pulled beyond the end
    EXPECT_EQ(parts.bottom(), 0);

    // In proportion the knob would be only 500 * 500 / 100000 = 2.5 points high, so a lower limit
    // has to step in.
    view->getContainer()->setContentSize(Size(400, 1e5f));
    view->setGLContentOffset(Vec2());
    EXPECT_GT(parts.knob->getContentSize().height, 30) << "never too short to be caught";
    EXPECT_EQ(parts.top(), 500);

    view->getContainer()->setContentSize(Size(400, 300));
    bar->resetPosition();
    EXPECT_EQ(parts.knob->getContentSize().height, 500);
    EXPECT_FALSE(bar->verticalScrollBarIsVisible());
    // Content without any height must not upset the division by it; the knob fills the bar as it
    // does for content that fits.
    view->getContainer()->setContentSize(Size());
    bar->resetPosition();
    EXPECT_EQ(parts.knob->getContentSize().height, 500);
}

TEST_F(ScrollBarTest, ShowsItselfAsTold) {
    RefPtr<ScrollView> view = make(Size(400, 2000));
    view->removeFromParentAndCleanup(false);
    ScrollBar* bar = ScrollBar::create(view);
    scene->addChild(bar);
    Parts parts(bar);
    auto opacity = [&] { return static_cast<int>(parts.knob->getOpacity()); };
    EXPECT_EQ(opacity(), 0);
    view->setGLContentOffset(Vec2(0, 100));
    EXPECT_EQ(opacity(), 255);
    // The bar stays fully visible for at least 0.95 seconds after a scroll and is already fading
    // 1.25 seconds after it.
    app.stepSeconds(0.95f);
    EXPECT_EQ(opacity(), 255);
    app.stepSeconds(0.3f);
    EXPECT_LT(opacity(), 200);
    // A scroll during the fade brings the bar back and starts the wait anew: full after 0.5
    // seconds, gone after 1.6.
    view->setGLContentOffset(Vec2(0, 200));  // during the fade
    app.stepSeconds(0.5f);
    EXPECT_EQ(opacity(), 255);
    app.stepSeconds(1.1f);
    EXPECT_EQ(opacity(), 0);

    // Auto goes by whether the content is larger than the view. AutoFade stays hidden in both
    // cases, because resetting the position is no scroll.
    struct Case {
        ScrollBarVisibility visibility;
        int whenScrollable, whenFitting;
    } cases[] = {{ScrollBarVisibility::Always, 255, 255},
                 {ScrollBarVisibility::Never, 0, 0},
                 {ScrollBarVisibility::Auto, 255, 0},
                 {ScrollBarVisibility::AutoFade, 0, 0}};
    for (const Case& each : cases) {
        bar->setVerticalScrollBarVisibility(each.visibility);
        for (bool fits : {false, true}) {
            view->getContainer()->setContentSize(Size(400, fits ? 300 : 2000));
            bar->resetPosition();
            EXPECT_EQ(opacity(), fits ? each.whenFitting : each.whenScrollable)
                << static_cast<int>(each.visibility) << fits;
        }
    }
}

TEST_F(ScrollBarTest, AFingerDragsTheKnobOrCallsIt) {
    RefPtr<ScrollView> view = make(Size(400, 2000));
    view->removeFromParentAndCleanup(false);
    ScrollBar* bar = ScrollBar::create(view);
    scene->addChild(bar);
    Parts parts(bar);
    // The bar's middle stands 8.5 points beside the view.
    press(Vec2(408, 450));
    moveTo(Vec2(408, 440));
    EXPECT_EQ(view->getGLContentOffset().y, 40) << "ten points of 500 are 40 of 2000";
    letGo(Vec2(408, 440));
    // The knob reaches from 365 to 490 by now, so this press misses it. The press alone moves
    // nothing; the first move brings the knob to the finger.
    press(Vec2(408, 200));
    EXPECT_EQ(view->getGLContentOffset().y, 40);
    moveTo(Vec2(408, 190));
    EXPECT_NEAR(parts.knob->getPositionY(), 190, 0.01);
    // Far below the bar the knob stops at its end, which is the content's last offset.
    moveTo(Vec2(408, -100));
    EXPECT_EQ(view->getGLContentOffset().y, 1500);
    letGo(Vec2(408, -100));

    view->setGLContentOffset(Vec2());
    // Had the bar taken this touch, 20 points would have made an offset of 80.
    press(Vec2(370, 450));  // too far beside it: the view's own
    moveTo(Vec2(370, 430));
    EXPECT_EQ(view->getGLContentOffset().y, 0);
    letGo(Vec2(370, 430));

    // Bars moved and shrunk by their screen.
    bar->setMargin(Vec2(-20, 15));
    bar->setBarScaleY(0.9f);
    press(Vec2(380, 100));
    moveTo(Vec2(380, 150));
    // Compared in world coordinates, as margin and scale set the bar's own ones apart from the
    // finger's.
    EXPECT_NEAR(parts.knob->convertToWorldSpaceAR(Vec2()).y, 150, 0.01);
    letGo(Vec2(380, 150));
    bar->removeListeners();
    const Vec2 before = view->getContentOffset();
    press(Vec2(380, 150));
    // The finger is over the view as well, so the move is kept short: a changed offset would have
    // to come from the bar.
    moveTo(Vec2(380, 155));
    EXPECT_EQ(view->getContentOffset(), before);
    letGo(Vec2(380, 155));
}

TEST_F(ScrollBarTest, AListGoesOnWithAndWithoutIt) {
    Cells rows(100, Size(400, 100));
    RefPtr<Quorvane::TableView> list = Quorvane::TableView::create(&rows, Size(400, 500));
    list->setVerticalFillOrder(engine::FillOrder::topDown);
    ScrollBar* bar = ScrollBar::create(list);
    scene->addChild(bar);
    list->setGLContentOffset(Vec2(0, 1000));
    EXPECT_EQ(shown(list), "10-14");
    // The list outlives its bar through the RefPtr. Back in the scene on its own, it must scroll
    // and fill its rows without calling on the bar.
    bar->removeFromParent();
    app.step();
    list->removeFromParent();
    scene->addChild(list);
    list->setGLContentOffset(Vec2(0, 2000));
    EXPECT_EQ(shown(list), "20-24");
}

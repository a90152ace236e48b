/*
 * Checks how a scrolling window turns touches, wheel notches and offsets set by code into the
 * position of its content. The y offset says where the lower edge of the content lies relative to
 * that of the window: at -1600 the top is on show, at 0 the bottom, and dragging a finger up
 * raises it. Tests feed touches or whole drags in, step the app frame by frame and read the
 * offset, while the fixture, as delegate, counts the scroll and zoom calls. Listeners on other
 * nodes show which touches the window keeps to itself.
 */
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/widget/ScrollView.h"
#include "tests/support/AppBox.h"

using engine::Layer;
using engine::ScrollDirection;
using engine::ScrollView;
using engine::TouchListener;
namespace input = engine::input;

namespace {

// A window of 400 x 400 at (100, 100) onto 400 x 2000 points, at its top.
class ScrollViewTest : public testing::Test, public engine::ScrollViewDelegate {
protected:
    AppBox app;
    Scene* scene = app.scene();
    ScrollView* view = ScrollView::create(Size(400, 400));
    int scrolls = 0, zooms = 0;

    void SetUp() override {
        view->setPosition(100, 100);
        view->setDirection(ScrollDirection::vertical);
        view->setContentSize(Size(400, 2000));
        // The content size has to be set first, as the lowest offset comes from it: 400 - 2000 =
        // -1600. The delegate is set afterwards, so this call isn't counted and each test starts
        // with zero scrolls.
        view->setContentOffset(view->minContainerOffset());
        view->setScrollDelegate(this);
        scene->addChild(view);
    }
    void scrollViewDidScroll(ScrollView*) override { ++scrolls; }
    void scrollViewDidZoom(ScrollView*) override { ++zooms; }

    void move(Vec2 to) {
        input::touchMoved(0, to);
        app.step();
    }
    float offset() const { return view->getContentOffset().y; }
    // The offsets at which the content fills the window; beyond either end a gap shows.
    bool isInRange() const { return offset() >= -1600 && offset() <= 0; }
};

}  // namespace

TEST_F(ScrollViewTest, TheFirstStepOfADragOnlyBeginsIt) {
    input::touchBegan(0, Vec2(300, 200));
    // Six points from the start are not yet a drag, seven are. The distance counts from where the
    // finger came down, since the step that decides it is just one point long. The seven points
    // themselves don't move the content.
    move(Vec2(300, 206));
    EXPECT_FALSE(view->isTouchMoved());
    move(Vec2(300, 207));
    EXPECT_TRUE(view->isTouchMoved());
    EXPECT_EQ(view->getContentOffset(), Vec2(0, -1600));
    move(Vec2(310, 307));
    EXPECT_EQ(view->getContentOffset(), Vec2(0, -1500)) << "sideways counts for nothing";
    // From 307 to 97 are 210 points, taken in full: -1500 - 210 = -1710. The step began in range,
    // so nothing of it is held back though it ends 110 points beyond.
    move(Vec2(300, 97));  // below the view: it is still held
    EXPECT_EQ(offset(), -1710);
    // This step begins out of range, so of its 100 points just 35 count: -1710 - 35 = -1745.
    move(Vec2(300, -3));
    EXPECT_EQ(offset(), -1745) << "beyond its end the content follows reluctantly";
    // A cancelled touch must let go like an ended one, and the content has to find its way back to
    // the end.
    input::touchCancelled(0);
    app.step(20);
    EXPECT_EQ(offset(), -1600);
    EXPECT_FALSE(view->isDragging());
}

TEST_F(ScrollViewTest, AFlingEndsInRange) {
    for (bool bounce : {true, false}) {
        // The slow one stays in range; 150 and -400 are fast enough to run beyond an end, where
        // the content must come back with bouncing and stop without it.
        for (float speed : {40.0f, 150.0f, -40.0f, -400.0f}) {
            SCOPED_TRACE(std::to_string(bounce) + " " + std::to_string(speed));
            view->setBounceable(bounce);
            view->setContentOffset(Vec2(0, -800));
            // Two steps of half the way each: the first begins the drag, the second moves the
            // content. With 40 that is 20 points, so it is let go at -780.
            app.drag(Vec2(300, 300), Vec2(300, 300 + speed), 2);
            float released = offset();
            app.step(3);
            // The product is positive just when the content has gone on in the direction of the
            // finger.
            EXPECT_GT((offset() - released) * speed, 0) << "it glides on";
            app.step(200);
            EXPECT_TRUE(isInRange()) << offset();
            if (std::abs(speed) == 40) {
                // The glide adds about twenty times the last step to the step itself. For 40 that
                // is 20 + 400, so it ends near -380; for -40 near -1220.
                EXPECT_NEAR(offset(), -800 + 20 * std::copysign(1, speed) * (1 + 20), 25);
            }
            int before = scrolls;
            // No more calls may come after the rest: a glide that never quite ended would keep
            // telling the delegate.
            app.step(5);
            EXPECT_EQ(scrolls, before) << "and stands still";
        }
    }
}

TEST_F(ScrollViewTest, ATapStopsAFlingAndTheContentStillSettles) {
    view->setContentOffset(Vec2(0, -800));
    app.drag(Vec2(300, 200), Vec2(300, 300), 2);
    app.tap(view);
    float stopped = offset();
    app.step(30);
    EXPECT_EQ(offset(), stopped);
    // The second half starts at the bottom end, so the drag pulls the content beyond it. The tap
    // may stop the fling there but must not leave it hanging: it goes back to 0.
    view->setContentOffset(Vec2(0, 0));
    app.drag(Vec2(300, 200), Vec2(300, 400), 3);
    app.step(2);
    app.tap(view);
    EXPECT_GT(offset(), 0);
    app.step(30);
    EXPECT_EQ(offset(), 0);
}

TEST_F(ScrollViewTest, AFingerThatRestedThrowsNothing) {
    view->setContentOffset(Vec2(0, -800));
    input::touchBegan(0, Vec2(300, 200));
    // The first move begins the drag without moving anything; the second brings 50 points, from
    // -800 to -750.
    for (float y : {210.0f, 260.0f}) move(Vec2(300, y));
    // The finger lies still for twenty frames, so the speed of its last move must be forgotten by
    // the time it is lifted.
    app.step(20);
    input::touchEnded(0, Vec2(300, 260));
    app.step(60);
    EXPECT_NEAR(offset(), -750, 1);
}

TEST_F(ScrollViewTest, OffsetsAreSetAtOnceOrInAShortWhile) {
    view->setContentOffset(Vec2(0, -1600));
    EXPECT_EQ(scrolls, 1) << "told although nothing changed";
    // An animated offset leaves the content where it is until the next frame. It is under way
    // after five steps and exactly at its goal after eleven.
    view->setContentOffset(Vec2(0, -100), true);
    EXPECT_EQ(offset(), -1600);
    app.step(5);
    EXPECT_GT(offset(), -1600);
    EXPECT_LT(offset(), -100);
    app.step(6);
    EXPECT_EQ(offset(), -100);

    view->setContentOffset(Vec2(0, -1600), true);
    app.step(5);
    // Set in the middle of the way to -1600. The animation must end here, or its next frame would
    // pull the content off again.
    view->setContentOffset(Vec2(0, -30));
    app.step(20);
    EXPECT_EQ(offset(), -30) << "a later offset ends the way";

    view->setBounceable(false);
    // Without bouncing an offset set by code is held in range, too, so 500 becomes 0.
    view->setContentOffset(Vec2(0, 500));
    EXPECT_EQ(offset(), 0);
    // Now 150 points of content stand in a window of 400. There is one place for them, 400 - 150 =
    // 250, whatever offset is asked for.
    view->getContainer()->setContentSize(Size(400, 150));
    view->setContentOffset(Vec2(0, -7));
    EXPECT_EQ(offset(), 250) << "content that fits stands at the top";
}

TEST_F(ScrollViewTest, TakesOnlyTouchesOnWhatIsSeen) {
    int below = 0;
    TouchListener* listener = TouchListener::create();
    // Attached to the scene, behind the view, so it counts the touches the view lets pass. It
    // returns false and claims none of them.
    listener->onTouchBegan = [&](Touch*, Event*) {
        ++below;
        return false;
    };
    scene->getEventDispatcher()->addListener(listener, scene);
    app.tap(Vec2(300, 300));
    EXPECT_EQ(below, 0);
    // One point above the window, which ends at 100 + 400 = 500.
    app.tap(Vec2(300, 501));
    EXPECT_EQ(below, 1) << "outside";
    view->setSwallowsTouches(false);
    app.tap(Vec2(300, 300));
    EXPECT_EQ(below, 2) << "let through";
    view->setSwallowsTouches(true);
    Node* panel = Node::create();
    scene->addChild(panel);
    RefPtr<Node> keep = view;
    // Moves the view to another parent without cleaning it up; the reference keeps it alive in
    // between.
    view->removeFromParentAndCleanup(false);
    panel->addChild(view);
    panel->setVisible(false);
    app.tap(Vec2(300, 300));
    EXPECT_EQ(below, 3) << "its panel is hidden";
    panel->setVisible(true);

    // A strip in a row that has scrolled out of the list.
    ScrollView* strip = ScrollView::create(Size(400, 100));
    strip->setPosition(0, 1000);
    view->getContainer()->addChild(strip);
    // The strip's lower edge comes to 100 - 590 + 1000 = 510. It lies under the tap but is cut off
    // by the window, so it must not take the touch.
    view->setContentOffset(Vec2(0, -590));  // at 510 to 610 on the screen; the view ends at 500
    app.tap(Vec2(300, 550));
    EXPECT_EQ(below, 4);
}

TEST_F(ScrollViewTest, ASecondListenerDoesNotTrackATouchTwice) {
    TouchListener* listener = TouchListener::create();
    // Hands the view the same touches it already gets from its own listener, as code does that
    // forwards touches by hand.
    listener->onTouchBegan = [this](Touch* t, Event* e) { return view->onTouchBegan(t, e); };
    listener->onTouchMoved = [this](Touch* t, Event* e) { view->onTouchMoved(t, e); };
    listener->onTouchEnded = [this](Touch* t, Event* e) { view->onTouchEnded(t, e); };
    view->getEventDispatcher()->addListener(listener, -100);
    input::touchBegan(0, Vec2(300, 200));
    move(Vec2(300, 210));
    move(Vec2(300, 240));
    // The first move begins the drag and the second brings 30 points, counted once. Twice would
    // give -1540.
    EXPECT_EQ(offset(), -1570);
    // A touch the view isn't following, even a null one, must not end the drag of the finger that
    // is still down.
    view->onTouchEnded(nullptr, nullptr);
    EXPECT_TRUE(view->isDragging());
}

TEST_F(ScrollViewTest, LeavingTheSceneEndsEverything) {
    view->setContentOffset(Vec2(0, -300));
    // The drag brings the content near the bottom end, and four frames of gliding carry it beyond.
    app.drag(Vec2(300, 200), Vec2(300, 450), 3);
    app.step(4);
    EXPECT_FALSE(isInRange());
    RefPtr<ScrollView> keep = view;
    view->removeFromParent();
    scene->addChild(view);
    // Nothing is left to animate it back once it is off the scene, so leaving puts it in range at
    // once. Back in the scene it neither glides nor settles any more.
    EXPECT_EQ(offset(), 0);
    int before = scrolls;
    app.step(10);
    EXPECT_EQ(scrolls, before);
}

// A list row's button, the list under it and a page swipe share one touch.
TEST_F(ScrollViewTest, ARowsButtonTheListAndAPageSwipeShareATouch) {
    std::vector<std::string> log;
    auto listen = [&](const std::string& name, Node* node) {
        TouchListener* listener = TouchListener::create();
        listener->onTouchBegan = [](Touch*, Event*) { return true; };
        // The name is copied, as the listener outlives this call; the log is shared by reference.
        listener->onTouchEnded = [&log, name](Touch*, Event*) { log.push_back(name); };
        node->getEventDispatcher()->addListener(listener, node);
    };
    Node* button = Node::create();
    view->getContainer()->addChild(button);
    view->setSwallowsTouches(false);
    listen("button", button);
    listen("page", scene);
    // Sixty points in three steps, the first of which begins the drag. The list scrolls, and the
    // two listeners still get the end of the same touch, the button before the page behind it.
    app.drag(Vec2(300, 200), Vec2(300, 260), 3);
    EXPECT_THAT(log, testing::ElementsAre("button", "page"));
    EXPECT_GT(offset(), -1600);
}

namespace {

// A view with its own limits for zooming, from 1 to 9, whose content is just as large as its
// window at scale 1. It is autoreleased, so it has to be added to a parent or kept by a reference.
struct Picture : ScrollView {
    static Picture* create() {
        auto* view = new Picture();
        view->initWithViewSize(Size(400, 400), nullptr);
        view->minScale = 1;
        view->maxScale = 9;
        view->setContentSize(Size(400, 400));
        view->autorelease();
        return view;
    }
};

}  // namespace

TEST_F(ScrollViewTest, APinchZoomsAroundItsMiddle) {
    input::setMultipleTouchEnabled(true);
    Picture* picture = Picture::create();
    picture->setScrollDelegate(this);
    scene->addChild(picture, 5);
    Node* spot = Node::create();
    spot->setPosition(120, 200);
    picture->getContainer()->addChild(spot);
    // The fingers are 40 points apart, then 80, which doubles the scale. Their middle moves from
    // 100 to 120, and the zoom goes around the new one: the spot at 120 stays where it is on the
    // screen.
    input::touchBegan(0, Vec2(80, 200));
    input::touchBegan(1, Vec2(120, 200));
    app.step();
    input::touchMoved(1, Vec2(160, 200));
    app.step();
    EXPECT_FLOAT_EQ(picture->getZoomScale(), 2);
    EXPECT_NEAR(spot->convertToWorldSpace(Vec2()).x, 120, 0.01f);
    EXPECT_GT(zooms, 0);
    input::touchMoved(0, Vec2(0, 200));
    // The fingers are now 2000 points apart, fifty times the start, and the scale stops at 9.
    input::touchMoved(1, Vec2(2000, 200));
    app.step();
    EXPECT_FLOAT_EQ(picture->getZoomScale(), 9);
    input::touchEnded(0, Vec2(0, 200));
    input::touchEnded(1, Vec2(2000, 200));
    app.step(30);
    EXPECT_LE(picture->getContentOffset().x, 0);
    // At scale 9 the content is 3600 points wide, so the range reaches down to 400 - 3600 = -3200.
    EXPECT_GE(picture->getContentOffset().x, -3200);
    picture->setZoomScale(0.1f);
    EXPECT_FLOAT_EQ(picture->getZoomScale(), 1);

    // With the last argument set the wheel zooms instead of scrolling, by a factor of 1.15 for
    // each notch. Three notches give about 1.52.
    for (int i = 0; i < 3; ++i) input::wheel(Vec2(200, 200), 1, true);
    app.step(30);
    EXPECT_NEAR(picture->getZoomScale(), 1.15f * 1.15f * 1.15f, 0.01f);
}

TEST_F(ScrollViewTest, TheWheelScrollsAndTapsNothing) {
    int taps = 0;
    TouchListener* listener = TouchListener::create();
    listener->onTouchBegan = [](Touch*, Event*) { return true; };
    listener->onTouchEnded = [&](Touch*, Event*) { ++taps; };
    view->getEventDispatcher()->addListener(listener, view->getContainer());
    view->setContentOffset(Vec2(0, -800));
    input::wheel(Vec2(300, 300), -1);
    app.step(3);
    // Comes while the first notch is still on its way. The second must be added to the goal of the
    // first, not to the place reached so far: 60 points each make 120.
    input::wheel(Vec2(300, 300), -1);
    app.step(30);
    EXPECT_NEAR(offset(), -800 + 120, 0.01f) << "down shows what comes below";
    input::wheel(Vec2(300, 300), 1);
    app.step(30);
    EXPECT_NEAR(offset(), -800 + 60, 0.01f);
    // Forty notches would go 2400 points, far beyond the top, and the content has to end exactly
    // there.
    for (int i = 0; i < 40; ++i) input::wheel(Vec2(300, 300), 1);
    app.step(60);
    EXPECT_EQ(offset(), -1600) << "settled at the top";
    // The listener on the content claims any touch, so a wheel passed on as a touch would show up
    // here.
    EXPECT_EQ(taps, 0);

    Layer* dialog = Layer::create();
    dialog->setTouchMode(engine::TouchMode::oneByOne);
    dialog->setTouchEnabled(true);
    scene->addChild(dialog, 100);
    // Let through, this notch would leave the offset at -1540.
    input::wheel(Vec2(300, 300), -1);
    app.step(30);
    EXPECT_EQ(offset(), -1600) << "a dialog above blocks it";
}

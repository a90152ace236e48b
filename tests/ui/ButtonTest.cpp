/*
 * Checks what a UINodeButton tells its delegates for a given course of touches. The fixture puts a
 * button into the scene and plays one finger on it with hold, moveTo and letGo, while a Listener
 * writes each callback into a log. take() hands the log over and empties it, so an expectation
 * covers just what happened since the one before. Beyond taps, long presses and swipes, the tests
 * look at the order among buttons, the area that can be hit, and delegates or buttons that go away
 * in the middle of a touch.
 */
#include "libs/Quorvane/View/GestureCancel.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "libs/framework/UI/UINodeButton.h"
#include "libs/framework/UI/UIScaleDelegate.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/widget/ScrollView.h"
#include "tests/support/AppBox.h"

#include <gmock/gmock.h>

using Drelm::Framework::UI::IUIInputDelegate;
using Drelm::Framework::UI::Component::UIInputComponent;
using Drelm::Framework::UI::Component::UINodeButton;
using testing::ElementsAre;
using testing::IsEmpty;
namespace input = engine::input;

namespace {

struct Listener : IUIInputDelegate {
    std::vector<std::string> log;
    // Does nothing until a test sets it, but is never empty, because calling an empty
    // std::function throws.
    std::function<void()> onEnded = [] {};

    void OnTouchBegan(Touch*, Node*) override { log.push_back("began"); }
    void OnTouchExsit(Touch*, Node*) override { log.push_back("exit"); }
    // The entry is written before onEnded runs, so it is in the log even if the handler removes
    // the button.
    void OnTouchEnded(Touch*, Node* node) override {
        log.push_back("ended " + UIInputComponent::nameOf(node));
        onEnded();
    }
    void OnTouchCancelled(Touch*, Node*) override { log.push_back("cancelled"); }
    void OnSwiped(Touch*, Node*) override { log.push_back("swiped"); }
    void OnPressed(Touch*, Node*, int count) override { log.push_back("pressed " + std::to_string(count)); }
    std::vector<std::string> take() { return std::exchange(log, {}); }
};

// A button of 100 x 100 points around the middle of the screen.
class ButtonTest : public testing::Test {
protected:
    const Vec2 middle{320, 568};

    // The order of these members matters: making the button uses the scene of the app, the
    // listener and the middle, which all have to exist by then.
    AppBox app;
    Scene* scene = app.scene();
    Listener listener;
    UINodeButton* button = addButton(scene, "ok");

    UINodeButton* addButton(Node* parent, const std::string& name) {
        UINodeButton* made = UINodeButton::Create();
        made->SetName(name);
        made->setContentSize(Size(100, 100));
        // With the anchor in its centre the button reaches 50 points to each side of the middle,
        // and the offsets in the tests are chosen around that edge.
        made->setAnchorPoint(Vec2(0.5f, 0.5f));
        made->setPosition(middle);
        made->AddDelegate(&listener);
        parent->addChild(made);
        return made;
    }
    // The step lets the touch arrive before the time starts to count. With 0 seconds the finger is
    // just down.
    void hold(Vec2 point, float seconds) {
        input::touchBegan(0, point);
        app.step();
        app.stepSeconds(seconds);
    }
    void moveTo(Vec2 point) {
        input::touchMoved(0, point);
        app.step();
    }
    // The point may differ from the last one moved to, which makes a swipe without any move in
    // between. The second afterwards gives late callbacks the time to show up in the log.
    void letGo(Vec2 point) {
        input::touchEnded(0, point);
        app.stepSeconds(1);
    }
};

}  // namespace

TEST_F(ButtonTest, APressMeansOneThing) {
    app.tap(middle);
    EXPECT_THAT(listener.take(), ElementsAre("began", "ended ok"));

    // Held for 0.6 seconds, the press counts as a long one, and letting go is no tap any more.
    hold(middle, 0.6f);
    letGo(middle);
    EXPECT_THAT(listener.take(), ElementsAre("began", "pressed 1"));

    // Stays on for the rest of this test, so the shorter holds below would show a long press if
    // one were still counted.
    button->setPressedRepeatedly(true);
    hold(middle, 0.95f);
    letGo(middle);
    EXPECT_THAT(listener.take(),
                ElementsAre("began", "pressed 1", "pressed 2", "pressed 3", "pressed 4", "pressed 5"));

    // Moved 25 points and back: no long press any more, but still a tap.
    hold(middle, 0.2f);
    // 25 points are still within the button's 50, so no exit is told. The finger is down for 0.7
    // seconds in all, longer than the long press above needed.
    moveTo(middle + Vec2(25, 0));
    moveTo(middle);
    app.stepSeconds(0.5f);
    letGo(middle);
    EXPECT_THAT(listener.take(), ElementsAre("began", "ended ok"));

    // Out and back in within the swipe's distance.
    hold(middle + Vec2(30, 0), 0);
    // 60 lies beyond the edge at 50 and brings the exit, but the finger is just 30 points from
    // where it began.
    moveTo(middle + Vec2(60, 0));
    moveTo(middle + Vec2(30, 0));
    letGo(middle + Vec2(30, 0));
    EXPECT_THAT(listener.take(), ElementsAre("began", "exit", "ended ok"));

    // From -40 to 20 are 60 points. Both ends lie on the button, and still it is a swipe and not a
    // tap.
    hold(middle - Vec2(40, 0), 0);
    letGo(middle + Vec2(20, 0));
    EXPECT_THAT(listener.take(), ElementsAre("began", "swiped"));

    // From 45 to 60 are 15 points, too few for a swipe. No move is sent, so there is no exit
    // either.
    hold(middle + Vec2(45, 0), 0);
    letGo(middle + Vec2(60, 0));
    EXPECT_THAT(listener.take(), ElementsAre("began")) << "released beside the button";
}

TEST_F(ButtonTest, MayGrowUnderTheFinger) {
    Drelm::Framework::UI::UIScaleDelegate scale;
    button->AddDelegate(&scale);
    hold(middle, 0);
    EXPECT_GT(button->getScale(), 1);
    letGo(middle);
    EXPECT_EQ(button->getScale(), 1);
    // The delegate is a local variable and the button lives on in the fixture, so it has to be
    // taken out before the test ends.
    button->RemoveDelegate(&scale);
}

TEST_F(ButtonTest, ACancelledPressEndsWithoutATap) {
    hold(middle, 0);
    Quorvane::GestureCancel::send();
    letGo(middle);
    EXPECT_THAT(listener.take(), ElementsAre("began", "cancelled"));

    hold(middle, 0);
    Quorvane::GestureCancel::send();
    // The cancelled press still knows where it began: 60 points away the release counts as a
    // swipe, while the one on the spot above told nothing more.
    letGo(middle + Vec2(0, 60));
    EXPECT_THAT(listener.take(), ElementsAre("began", "cancelled", "swiped"));
}

TEST_F(ButtonTest, LeavingTheSceneEndsThePress) {
    // Keeps the button alive while it has no parent, as the fixture has no more than a plain
    // pointer.
    RefPtr<Node> held = button;
    // 0 ranks the button by its place in the scene, any other number by a fixed priority. Both
    // ways have to forget the press.
    for (int priority : {0, -130}) {
        SCOPED_TRACE(priority);
        button->setFixedPriority(priority);
        // Too short for a long press. The second outside the scene would make it one if the time
        // ran on.
        hold(middle, 0.2f);
        button->removeFromParentAndCleanup(false);
        app.stepSeconds(1);
        scene->addChild(button);
        app.stepSeconds(1);
        // The finger that went down before the removal belongs to no press now, and only the next
        // tap counts again.
        letGo(middle);
        EXPECT_THAT(listener.take(), ElementsAre("began"));
        app.tap(middle);
        EXPECT_THAT(listener.take(), ElementsAre("began", "ended ok"));
    }
    button->removeFromParentAndCleanup(false);
    app.tap(middle);
    EXPECT_THAT(listener.take(), IsEmpty()) << "its fixed priority rests outside the scene";
}

TEST_F(ButtonTest, AFixedPriorityComesBeforeWhatLiesOnTop) {
    // Added later at the same place, so it lies above the first and takes the touch.
    addButton(scene, "on top");
    app.tap(middle);
    EXPECT_THAT(listener.take(), ElementsAre("began", "ended on top"));
    button->setFixedPriority(-130);
    // Switches off the touch by place in the scene, but not the one by fixed priority, which still
    // brings the tap to "ok".
    button->setTouchEnabled(false);
    app.tap(middle);
    EXPECT_THAT(listener.take(), ElementsAre("began", "ended ok"));
    button->setTouchEnabled(true);
    button->setFixedPriority(0);
    app.tap(middle);
    EXPECT_THAT(listener.take(), ElementsAre("began", "ended on top"));

    // What doesn't swallow is served by both listeners, but only once.
    button->setSwallowsTouches(false);
    button->setLocalZOrder(1);
    // The order now lifts "ok" above the other button, and as it lets the touch go on, that one
    // begins too. "ok" can be reached by its place and by its priority, yet it is logged once.
    button->setFixedPriority(10);
    app.tap(middle);
    EXPECT_THAT(listener.take(), ElementsAre("began", "began", "ended ok", "ended on top"));
}

TEST_F(ButtonTest, ADisabledButtonTakesTheTouchAndSaysNothing) {
    UINodeButton* above = addButton(scene, "above");
    // A button disabled this way still keeps the touch from the one beneath. The hold is long
    // enough for a long press, and neither of them tells one.
    above->SetEnabled(false);
    hold(middle, 0.6f);
    letGo(middle);
    EXPECT_THAT(listener.take(), IsEmpty());
    // Without touch it no longer stands in the way, and the button beneath gets the tap.
    above->setTouchEnabled(false);
    app.tap(middle);
    EXPECT_THAT(listener.take(), ElementsAre("began", "ended ok"));
}

TEST_F(ButtonTest, ItsAreaFollowsScaleRotationAndTheScrollViewAround) {
    // The points are offsets from the middle. Turned by 45 degrees, the corner reaches 70.7 points
    // to the side, so 69 is inside, while (49, 49) is 69.3 points away across an edge that lies at
    // 50.
    struct Case {
        const char* name;
        float scaleX, scaleY, rotation;
        Vec2 inside, outside;
    } cases[] = {
        {"plain", 1, 1, 0, {50, -50}, {51, 0}},     {"wide", 2, 1, 0, {99, 0}, {0, 51}},
        {"turned", 1, 1, 45, {69, 0}, {49, 49}},    {"mirrored", -1, 1, 0, {49, 49}, {51, 0}},
        {"shrunk to nothing", 0, 0, 0, {}, {0, 0}},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        button->setScale(each.scaleX, each.scaleY);
        button->setRotation(each.rotation);
        // At a scale of 0 nothing can be hit, not even the middle, so there the inside point is
        // expected to miss as well.
        EXPECT_EQ(button->IsHitUIComponent(middle + each.inside), each.scaleX != 0);
        EXPECT_FALSE(button->IsHitUIComponent(middle + each.outside));
    }

    engine::ScrollView* view = engine::ScrollView::create(Size(200, 200));
    view->setContentSize(Size(200, 400));
    view->setPosition(Vec2(100, 100));
    scene->addChild(view);
    UINodeButton* row = addButton(view->getContainer(), "row");
    row->setPosition(Vec2(100, 200));  // half of it is above the view
    // The row's middle is at (200, 300) on the screen, and it spans 250 to 350 in height. The view
    // ends at 300, so 290 hits and 310 misses although the row lies there.
    EXPECT_TRUE(row->IsHitUIComponent(Vec2(200, 290)));
    EXPECT_FALSE(row->IsHitUIComponent(Vec2(200, 310)));
}

TEST_F(ButtonTest, AHandlerMayCloseItsScreenAndRemoveDelegates) {
    auto second = std::make_unique<Listener>();
    button->AddDelegate(second.get());
    // Runs while the button is telling its delegates. The second one stands behind this one in the
    // list and is freed before its turn, and the button itself leaves the scene: neither may be
    // touched afterwards.
    listener.onEnded = [&] {
        button->RemoveDelegate(second.get());
        second.reset();
        button->removeFromParent();
    };
    app.tap(middle);
    app.step();
    EXPECT_THAT(listener.take(), ElementsAre("began", "ended ok"));
    EXPECT_EQ(app.find(scene, "ok"), nullptr);
}

// As the buttons that a screen has put into a bar.
TEST_F(ButtonTest, ItMayOutliveWhoListens) {
    struct Screen : Node, Listener {};
    RefPtr<Screen> screen = RefPtr<Screen>::adopt(new Screen);
    button->AddDelegate(screen);
    // Gives up the only reference, so the screen is gone without having called RemoveDelegate. The
    // tap must reach the fixture's listener and pass over the other.
    screen = nullptr;
    app.tap(middle);
    app.pressBack();
    EXPECT_THAT(listener.take(), ElementsAre("began", "ended ok"));
}

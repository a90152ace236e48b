/*
 * Feeds raw touches and back keys into the input functions and checks what the listeners hear once
 * the app steps. Input is collected between frames and tidied on the way: moves are merged,
 * repeats dropped, and fingers or keys that began at the wrong moment ignored until they are
 * lifted. The fixture's listener writes the finger's number, the event and the x coordinate, so
 * that a test can compare whole frames as text.
 */
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/AppBox.h"

#include <sstream>

using engine::KeyCode;
using engine::KeyListener;
using engine::TouchListener;
using testing::ElementsAre;
using testing::IsEmpty;
namespace input = engine::input;

namespace {

class InputTest : public testing::Test {
protected:
    AppBox app;
    std::vector<std::string> log;

    void SetUp() override {
        app.scene();
        TouchListener* listener = TouchListener::create();
        // Builds one kind of callback for four events. The returned true matters for the
        // beginning, where it claims the touch so that the rest follows.
        auto note = [this](const char* what) {
            return [this, what](Touch* touch, Event*) {
                std::ostringstream line;
                line << touch->getId() << " " << what << " " << touch->getLocation().x;
                log.push_back(line.str());
                return true;
            };
        };
        listener->onTouchBegan = note("began");
        listener->onTouchMoved = note("moved");
        listener->onTouchEnded = note("ended");
        listener->onTouchCancelled = note("cancelled");
        app.scene()->getEventDispatcher()->addListener(listener, -1);
    }
    std::vector<std::string> takeLog() { return std::exchange(log, {}); }
};

}  // namespace

TEST_F(InputTest, OneMoveAFingerAndFrame) {
    input::touchBegan(0, Vec2(10, 0));
    // The three moves fall into one frame and become one, with the last place.
    for (float x : {11.0f, 12.0f, 13.0f}) input::touchMoved(0, Vec2(x, 0));
    app.step();
    EXPECT_THAT(takeLog(), ElementsAre("0 began 10", "0 moved 13"));
    input::touchMoved(0, Vec2(20, 0));
    // The frame ends at 13, where the previous one ended, so there is no move to report.
    input::touchMoved(0, Vec2(13, 0));
    app.step();
    EXPECT_THAT(takeLog(), IsEmpty()) << "back where it was";
    input::touchMoved(0, Vec2(14, 0));
    input::touchEnded(0, Vec2(15, 0));
    // Comes after the end and is dropped, while the move to 14 before it is still delivered ahead
    // of the end.
    input::touchMoved(0, Vec2(16, 0));
    app.step();
    EXPECT_THAT(takeLog(), ElementsAre("0 moved 14", "0 ended 15"));
}

TEST_F(InputTest, ATouchKnowsItsPlacesAndLivesToTheFramesEnd) {
    RefPtr<Touch> touch;
    TouchListener* listener = TouchListener::create();
    listener->onTouchBegan = [&](Touch* t, Event*) {
        // Keeps the touch beyond the frame, so that it can be asked directly after the steps.
        touch = t;
        return true;
    };
    app.scene()->getEventDispatcher()->addListener(listener, -2);
    input::touchBegan(0, Vec2(100, 200));
    input::touchMoved(0, Vec2(110, 205));
    app.step();
    // The previous frame ended at (110, 205), so the delta is (20, 10). The start stays at (100,
    // 200), where the finger landed.
    input::touchMoved(0, Vec2(130, 215));
    app.step();
    EXPECT_EQ(touch->getStartLocation(), Vec2(100, 200));
    EXPECT_EQ(touch->getPreviousLocation(), Vec2(110, 205));
    EXPECT_EQ(touch->getDelta(), Vec2(20, 10));
    // The view counts y from the top of a screen 1136 high, so 215 becomes 921.
    EXPECT_EQ(touch->getLocationInView(), Vec2(130, 1136 - 215));
    Touch built;
    // Takes y as the view does: 1136 from the top is 0 from the bottom. The first place of a touch
    // has nothing to differ from, hence no delta.
    built.setTouchInfo(3, 5, 1136);
    EXPECT_EQ(built.getLocation(), Vec2(5, 0));
    EXPECT_EQ(built.getDelta(), Vec2());
}

TEST_F(InputTest, ASecondFingerCountsOnlyWhileSeveralAreAllowed) {
    input::touchBegan(0, Vec2(1, 0));
    input::touchBegan(1, Vec2(2, 0));
    app.step();
    // Allowing several fingers now does not admit the second one, which landed while it was
    // forbidden. Its move and its end stay unheard.
    input::setMultipleTouchEnabled(true);
    input::touchMoved(1, Vec2(3, 0));
    input::touchEnded(0, Vec2(1, 0));
    input::touchEnded(1, Vec2(3, 0));
    app.step();
    EXPECT_THAT(takeLog(), ElementsAre("0 began 1", "0 ended 1")) << "ignored for its whole life";

    input::touchBegan(0, Vec2(1, 0));
    input::touchBegan(1, Vec2(2, 0));
    input::touchMoved(0, Vec2(3, 0));
    app.step();
    EXPECT_THAT(takeLog(), ElementsAre("0 began 1", "1 began 2", "0 moved 3"));
    // Forbidding again cancels the second finger where it was last reported, at 2. The move to 5
    // that follows is lost, and the first finger carries on.
    input::setMultipleTouchEnabled(false);
    input::touchMoved(1, Vec2(5, 0));
    input::touchMoved(0, Vec2(6, 0));
    app.step();
    EXPECT_THAT(takeLog(), ElementsAre("1 cancelled 2", "0 moved 6"));
}

TEST_F(InputTest, AFadeCancelsTouchesAndLetsNothingThrough) {
    std::vector<std::string> keys;
    KeyListener* listener = KeyListener::create();
    listener->onKeyPressed = [&](KeyCode, Event*) { keys.push_back("pressed"); };
    listener->onKeyReleased = [&](KeyCode, Event*) { keys.push_back("released"); };
    app.scene()->getEventDispatcher()->addListener(listener, -1);
    input::touchBegan(0, Vec2(1, 0));
    app.step();
    // The fade takes the touch away at once; the finger is still down on the glass.
    engine::Director::getInstance()->replaceScene(engine::FadeTransition::create(0.5f, Scene::create()));
    app.step(2);
    EXPECT_THAT(takeLog(), ElementsAre("0 began 1", "0 cancelled 1"));
    input::touchEnded(0, Vec2(1, 0));
    // This finger and the back key both go down during the fade, so their later moves and releases
    // must stay unheard too.
    input::touchBegan(0, Vec2(2, 0));
    input::backKey(true);
    // Sixty frames are more than the half second of the fade, so what follows happens after it.
    app.step(60);
    input::backKey(false);
    input::touchMoved(0, Vec2(3, 0));
    input::touchEnded(0, Vec2(3, 0));
    app.step();
    EXPECT_THAT(takeLog(), IsEmpty()) << "a finger that landed during the fade";
    EXPECT_THAT(keys, IsEmpty()) << "a key pressed during the fade";
    // Shows that both listeners are still registered and that the silence before came from the
    // fade.
    app.tap(Vec2(4, 0));
    app.pressBack();
    EXPECT_THAT(takeLog(), ElementsAre("0 began 4", "0 ended 4"));
    EXPECT_THAT(keys, ElementsAre("pressed", "released"));
}

TEST_F(InputTest, EveryListenerGetsTheBackKeyOnceWithoutRepeats) {
    std::vector<std::string> keys;
    for (const char* name : {"scene", "modal"}) {
        KeyListener* listener = KeyListener::create();
        // The name is captured by value, since the loop variable is gone when the key arrives.
        listener->onKeyReleased = [&keys, name](KeyCode code, Event*) {
            if (code == KeyCode::back) keys.push_back(name);
        };
        app.scene()->getEventDispatcher()->addListener(listener, -1);
    }
    input::backKey(true);
    // A repeated press, as a repeated release below, must not count as another key. Both listeners
    // then hear one release, in the order of adding, and neither keeps it from the other.
    input::backKey(true);
    input::backKey(false);
    input::backKey(false);
    app.step();
    EXPECT_THAT(keys, ElementsAre("scene", "modal"));
}

/*
 * Checks how the frame loop's rate is chosen, from the value type through the manager to the
 * inspector of single actions. The manager takes wishes, running actions and emitters, and holds
 * the result between a minimum and a maximum; the tests step the loop and read back the rate it
 * then has. The inspector is also tried alone, with a table of actions and the rate each of them
 * needs. The manager is one shared instance, so its settings are put back after each test.
 */
#include "libs/Quorvane/View/FrameRate/FrameRateActionManager.h"
#include "libs/Quorvane/View/FrameRate/FrameRateManager.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/effect/ParticleSystem.h"
#include "platform/engine/layout/TimelineActions.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

using engine::Director;
using Quorvane::FrameRate;
using Quorvane::FrameRateActionManager;
using Quorvane::FrameRateManager;

namespace {

FrameRate fps(float value) {
    return FrameRate::withFramesPerSecond(value);
}

// The frame loop's present rate.
float shownRate() {
    return FrameRate::current().getFramesPerSecond();
}

class FrameRateManagerTest : public testing::Test {
protected:
    AppBox app;
    FrameRateManager* manager = FrameRateManager::getInstance();

    // Limits or dynamic support left on by one test would reach the next one through the shared
    // manager.
    void TearDown() override {
        manager->setFixedFrameRate(fps(60));
        FrameRateManager::supportDynamicFrameRateForTest(false);
    }
    // Support is switched on before the limits are set. Without it the loop just takes the maximum
    // as its rate, as IsFixedOnThisPlatform shows.
    void floatBetween(float lowest, float highest) {
        app.scene();
        FrameRateManager::supportDynamicFrameRateForTest(true);
        manager->setMaximumFrameRate(fps(highest));
        manager->setMinimumFrameRate(fps(lowest));
    }
};

}  // namespace

// An empty rate compares as faster than 60, yet increaseTo() ignores it and takes the other rate
// when it is itself empty, so the operators can't replace that call. For movement only the longer
// way counts, whatever its sign: 31.75 mm in steps of 0.2 mm are 158.75 steps, and in half a
// second that makes 317.5 a second. The 10 points on the other axis change nothing.
TEST(FrameRateTest, ComparesBySpeed) {
    AppBox app;
    EXPECT_LT(fps(30), fps(60));
    EXPECT_GT(FrameRate(), fps(60));
    EXPECT_EQ(fps(-1), FrameRate());
    EXPECT_EQ(fps(30).increaseTo(fps(60)), fps(60));
    EXPECT_EQ(fps(30).increaseTo(FrameRate()), fps(30));
    EXPECT_EQ(FrameRate().increaseTo(fps(15)), fps(15));
    EXPECT_EQ(fps(120).decreaseTo(fps(60)), fps(60));
    EXPECT_EQ(fps(30).decreaseTo(fps(60)), fps(30));

    // 160 dots an inch: 200 points are 31.75 mm, in steps of 0.2 mm.
    EXPECT_NEAR(FrameRate::bestForMovement(-200, 10, 0.5f).getFramesPerSecond(), 317.5f, 0.1f);
    // No distance needs no frames, and no time would mean dividing by zero; both give an invalid
    // rate.
    EXPECT_TRUE(FrameRate::bestForMovement(0, 0, 1).isInvalid());
    EXPECT_TRUE(FrameRate::bestForMovement(10, 0, 0).isInvalid());
}

// With dynamic support off, the maximum of 30 becomes the rate at once. Neither the minimum of 15
// nor a wish for 60 moves it, even after ten frames.
TEST_F(FrameRateManagerTest, IsFixedOnThisPlatform) {
    manager->setMaximumFrameRate(fps(30));
    manager->setMinimumFrameRate(fps(15));
    EXPECT_FLOAT_EQ(shownRate(), 30);
    FrameRate wish = fps(60);
    manager->add(&wish);
    app.step(10);
    EXPECT_FLOAT_EQ(shownRate(), 30);
}

// A fall has to wait: the rate is still 60 after three frames and 15 after two more. A rise needs
// a single frame.
TEST_F(FrameRateManagerTest, RisesAtOnceAndFallsLater) {
    floatBetween(15, 60);
    app.step(3);
    EXPECT_FLOAT_EQ(shownRate(), 60);
    app.step(2);  // a frame of 1/15 s has passed
    EXPECT_FLOAT_EQ(shownRate(), 15);
    {
        // The wish for 120 is cut to the maximum of 60, and adding it twice does no harm. It is
        // handed over by pointer and never removed by a call; after the block has ended, the rate
        // falls again.
        FrameRate wish = fps(120);
        manager->add(&wish);
        manager->add(&wish);
        app.step();
        EXPECT_FLOAT_EQ(shownRate(), 60);
    }
    app.step(6);
    EXPECT_FLOAT_EQ(shownRate(), 15);
}

TEST_F(FrameRateManagerTest, LooksAtActionsAndEmitters) {
    floatBetween(15, 60);
    app.step(6);
    Node* node = Node::create();
    app.scene()->addChild(node);
    // The fade goes through 255 steps of opacity in a second, so 25.5 frames a second means one
    // frame for every ten steps.
    node->runAction(engine::FadeTo::create(1, 0));  // 25.5 frames a second
    app.step(3);
    EXPECT_FLOAT_EQ(shownRate(), 25.5f);
    node->stopAllActions();
    app.step(10);
    EXPECT_FLOAT_EQ(shownRate(), 15);

    auto* sparks = engine::ParticleSystem::create("debug/sparkle.plist");
    app.scene()->addChild(sparks);
    app.step(5);
    EXPECT_GT(shownRate(), 15);
    // The emitter stays in the scene, but a hidden one must not hold the rate up.
    sparks->setVisible(false);
    app.step(10);
    EXPECT_FLOAT_EQ(shownRate(), 15);
}

// Asks the inspector about one action at a time and leaves the manager out. The node is 200 points
// wide, so scaling it to 3 adds 400 points, and half of that in half a second is as fast as the
// plain move.
TEST_F(FrameRateManagerTest, KnowsWhatActionsNeed) {
    using namespace engine;
    Node* node = Node::create();
    app.scene()->addChild(node);
    node->setContentSize(Size(200, 100));
    auto move = [] { return MoveBy::create(0.5f, Vec2(200, 0)); };
    const float moving = 317.5f;
    // The opacity is set to 255 first, so a fade to 255 changes nothing and needs no frames.
    auto fadeBack = [node]() -> Action* {
        node->setOpacity(255);
        return FadeTo::create(1, 255);
    };
    // A wait of half a second needs one frame at its end, hence 2 a second. Repeats, sequences and
    // eases are looked through to the move inside them, and of two actions side by side the faster
    // need wins. A need of 0 means that nothing raised the empty rate.
    struct {
        const char* name;
        RefPtr<Action> action;
        float need;  // frames a second, in its first step
    } cases[] = {
        {"wait", DelayTime::create(0.5f), 2},
        {"move", move(), moving},
        {"move nowhere", MoveBy::create(1, Vec2()), 0},
        {"scale", ScaleTo::create(0.5f, 3), moving},
        {"fade to the same", fadeBack(), 0},
        {"turn", LayoutRotateTo::create(0.5f, 0, 229.3f), 317.4f},  // 199.7 points along the rim
        {"nested", RepeatForever::create(Sequence::create(EaseSineIn::create(move()), DelayTime::create(1))),
         moving},
        {"side by side", Spawn::create(DelayTime::create(0.5f), FadeTo::create(1, 0)), 25.5f},
        {"unknown", ActionTween::create(1, "", 0, 1), 0},
    };
    RefPtr<FrameRateActionManager> inspector =
        RefPtr<FrameRateActionManager>::adopt(new FrameRateActionManager);
    for (const auto& c : cases) {
        node->runAction(c.action);
        app.step();  // begins
        FrameRate rate;
        inspector->updateFrameRateForAction(rate, c.action, node);
        EXPECT_NEAR(rate.getFramesPerSecond(), c.need, 0.5f) << c.name;
        node->stopAllActions();
        // The scale case has made the node bigger, and later needs are measured from its size, so
        // it is set back before the next one.
        node->setScale(1);
    }

    // The template binds the handler to one action type and passes the action on as that type. The
    // same tween needed 0 in the table above, so the 7 can only come from this handler.
    struct TweenHandler : FrameRateActionManager::ActionHandlerTemplate<ActionTween> {
        void updateFrameRateForAction(FrameRate& rate, ActionTween*, Node*,
                                      FrameRateActionManager*) const override {
            rate.increaseTo(fps(7));
        }
    };
    inspector->addActionHandler(std::make_unique<TweenHandler>());
    FrameRate rate;
    inspector->updateFrameRateForAction(rate, ActionTween::create(1, "", 0, 1), node);
    EXPECT_EQ(rate, fps(7));
}

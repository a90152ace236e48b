/*
 * Checks the holds that block touches while a screen waits for something. A hold is a shared
 * pointer: it blocks while it lives and its screen is on the stage, and LoadingLayer's kind shows
 * an overlay as well. Whether touches are blocked is found out by a real tap on the running scene,
 * not by asking the classes. The later tests cover the older calls to show and hide the overlay,
 * its interruption by notices, and callbacks that wait until the stage stands still.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

using engine::Director;
using Quorvane::HierarchicalScene;

namespace {

// Waits for something from its first moment, as screens do.
class WaitingScreen : public Quorvane::ViewBase {
public:
    // Takes two holds of the kind that is passed, so that a test can see that giving up one
    // doesn't end the other. Both are taken before the screen is on any stage.
    static WaitingScreen* create(std::shared_ptr<void> (*hold)(Node*)) {
        auto* screen = engine::make<WaitingScreen>();
        screen->first = hold(screen);
        screen->second = hold(screen);
        return screen;
    }
    std::string getViewId() const override { return "WaitingScreen"; }
    std::shared_ptr<void> first, second;
};

struct HoldTest : testing::Test {
    AppBox app;
    HierarchicalScene* stage = newStage();

    HoldTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        Director::getInstance()->runWithScene(stage);
        stage->pushLayer(Node::create(), false, nullptr);
        app.step();
    }
    HierarchicalScene* newStage() { return engine::make<HierarchicalScene>(); }
    // True means that the tap got through to the scene. A block takes the touch before this
    // listener, and taps stays 0.
    bool isTapTaken() {
        int taps = 0;
        RefPtr<engine::TouchListener> listener = engine::TouchListener::create();
        listener->onTouchBegan = [&](Touch*, Event*) { return ++taps > 0; };
        // Asked for at each call, because some tests replace the scene in between.
        Scene* scene = Director::getInstance()->getRunningScene();
        scene->getEventDispatcher()->addListener(listener, scene);
        app.tap(Vec2(100, 100));
        // The listener writes to a local variable, so it must be gone before the method returns.
        scene->getEventDispatcher()->removeListener(listener);
        return taps > 0;
    }
};

std::shared_ptr<void> (*const kHolds[])(Node*) = {&TouchInterceptor::hold, &LoadingLayer::hold};

}  // namespace

TEST_F(HoldTest, NothingStaysBlocked) {
    struct Case {
        const char* name;
        void (*end)(HierarchicalScene* stage, WaitingScreen* screen);
    };
    const Case cases[] = {
        {"both let go",
         [](HierarchicalScene*, WaitingScreen* screen) { screen->first = screen->second = nullptr; }},
        {"the screen is popped",
         [](HierarchicalScene* stage, WaitingScreen*) { stage->popLayer(false, nullptr); }},
        {"another one comes over it",
         [](HierarchicalScene* stage, WaitingScreen*) { stage->pushLayer(Node::create(), false, nullptr); }},
        {"the scene fades away",
         [](HierarchicalScene*, WaitingScreen*) {
             Director::getInstance()->replaceScene(engine::FadeTransition::create(0.2f, Scene::create()));
         }},
    };
    for (auto hold : kHolds) {
        for (const Case& c : cases) {
            // Each case gets a stage of its own, since the one before may have popped a layer or
            // replaced the whole scene.
            Director::getInstance()->replaceScene(stage = newStage());
            app.step();
            stage->pushLayer(Node::create(), false, nullptr);
            // This reference keeps the screen and its holds alive to the end of the case. So where
            // the screen is popped or covered, it is leaving the top that ends the block, not the
            // death of the holds.
            RefPtr<WaitingScreen> screen = WaitingScreen::create(hold);
            app.step();
            EXPECT_TRUE(isTapTaken()) << c.name << ": not on the stage yet";
            stage->pushLayer(screen, false, nullptr);
            EXPECT_FALSE(isTapTaken()) << c.name;
            // The same screen appears twice, once for each hold.
            EXPECT_EQ(TouchInterceptor::describeOwners(), "WaitingScreen, WaitingScreen");
            screen->first = nullptr;
            EXPECT_FALSE(isTapTaken()) << c.name << ": one of two is left";
            // Takes the hold again, so that each way of ending starts from two.
            screen->first = hold(screen);
            c.end(stage, screen);
            // Longer than the fade of 0.2 seconds, so the new scene is the running one when the
            // tap comes.
            app.stepSeconds(0.3f);
            EXPECT_TRUE(isTapTaken()) << c.name;
            EXPECT_FALSE(LoadingLayer::isShowing()) << c.name;
            EXPECT_EQ(TouchInterceptor::describeOwners(), "");
        }
    }
}

TEST_F(HoldTest, TheOverlayGoesToTheSceneThatComes) {
    LoadingLayer::showLoading();
    auto* next = engine::make<HierarchicalScene>();
    RefPtr<WaitingScreen> screen = WaitingScreen::create(&LoadingLayer::hold);
    // The screen is put on its stage before that scene runs, so the overlay has to come along with
    // the scene and not with the push.
    next->pushLayer(screen, false, nullptr);
    Director::getInstance()->replaceScene(engine::FadeTransition::create(0.2f, next));
    app.stepSeconds(0.3f);
    EXPECT_EQ(Director::getInstance()->getRunningScene(), next);
    EXPECT_TRUE(LoadingLayer::isShowing());
    // Whoever shows and hides it in the old way doesn't end what others wait for, nor they what was shown so.
    LoadingLayer::showLoading();
    LoadingLayer::hideLoading();
    EXPECT_TRUE(LoadingLayer::isShowing());
    LoadingLayer::showLoading();
    // Now the other way round: the holds go first, and the overlay stays for showLoading until
    // hideLoading is called.
    screen->first = screen->second = nullptr;
    EXPECT_TRUE(LoadingLayer::isShowing());
    LoadingLayer::hideLoading();
    EXPECT_FALSE(LoadingLayer::isShowing());
}

TEST_F(HoldTest, ANoticeInterruptsTheOverlay) {
    auto hold = LoadingLayer::hold(stage);
    // The hold lives on during the interruption, which is why the overlay is back after
    // resumeShowLoading without a new hold.
    LoadingLayer::suspendShowLoading();
    EXPECT_FALSE(LoadingLayer::isShowing());
    LoadingLayer::resumeShowLoading();
    EXPECT_TRUE(LoadingLayer::isShowing());
    {
        LoadingLayer::Suspension below, above;
        // Two notices at once: ending one isn't enough, and the overlay returns when the other
        // goes at the end of the block.
        above.end();
        EXPECT_FALSE(LoadingLayer::isShowing()) << "it would take the touches of the other notice";
    }
    EXPECT_TRUE(LoadingLayer::isShowing());
}

TEST_F(HoldTest, ScreensOfTheGameWaitUntilNothingMoves) {
    auto* first = Node::create();
    // Kept by a reference, because its first push is refused and it is needed again in a later
    // step.
    RefPtr<Node> second = Node::create();
    RefPtr<Node> popped = Node::create();
    std::string told;
    // As after a battle: several screens are made before one is shown.
    HierarchicalScene::whenStill(first, [&] { told += "first "; });
    EXPECT_TRUE(stage->pushLayer(first, true, nullptr));
    EXPECT_TRUE(stage->isChanging());
    // A push during a change is refused, and its callback is dropped with it: "dropped " never
    // appears.
    EXPECT_FALSE(stage->pushLayer(second, true, [&] { told += "dropped "; }));
    // This callback starts a new change, so the next one in the row can't run right after it.
    // "back " waits until the second screen is popped and the first stands on top again.
    HierarchicalScene::whenStill(first, [&] {
        told += "push ";
        EXPECT_TRUE(stage->pushLayer(second, true, nullptr));
    });
    HierarchicalScene::whenStill(first, [&] { told += "back "; });
    // This node never comes on a stage, so its callback is never called.
    HierarchicalScene::whenStill(popped, [&] { told += "never "; });
    EXPECT_EQ(told, "");
    app.stepSeconds(1);
    EXPECT_EQ(told, "first push ");
    stage->popLayer(true, nullptr);
    app.stepSeconds(1);
    EXPECT_EQ(told, "first push back ");
}

TEST(WhileAliveTest, ItCallsOnlyTheLiving) {
    int sum = 0;
    RefPtr<Ref> object = RefPtr<Ref>::adopt(new Ref);
    // The wrapper holds no reference that would keep the object alive. The first call runs to its
    // end although the object goes in the middle of it, and the second does nothing: the sum is 3
    // and not 7.
    std::function<void(int)> add = engine::whileAlive(object.get(), [&](int number) {
        object = nullptr;  // the call itself takes the last reference
        sum += number;
    });
    add(3);
    add(4);
    EXPECT_EQ(sum, 3);
}

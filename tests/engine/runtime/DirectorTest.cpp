/*
 * Steps the director frame by frame and checks the exact order in which scenes enter, are
 * uncovered, leave, are cleaned and die. Scenes and the test application append short entries to
 * one shared list; a test steps some frames, takes the list and compares it, so leftovers from an
 * earlier step would spoil the next comparison. A requested scene starts running in a later step,
 * not inside the call. The frame counts fit frames of 1/60 s, which makes half of a 0.5 s fade 15
 * frames, counted after the one that begins it.
 */
#include "platform/engine/event/Event.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Application.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"
#include "platform/engine/runtime/View.h"
#include "tests/support/AppBox.h"

using engine::Director;
using engine::FadeTransition;
using testing::ElementsAre;

namespace {

// Outlives the fixtures, so entries written while one test is torn down are still here when the
// next one begins.
std::vector<std::string> happened;

// Hands over the entries and leaves the list empty, so a check sees just what was added since the
// last one.
std::vector<std::string> takeHappened() {
    return std::exchange(happened, {});
}

// Writes down its life.
class DiaryScene : public Scene {
public:
    explicit DiaryScene(const std::string& name) { setName(name); }
    // Shows when the last reference goes, which the hooks can't: a cleaned scene may still be held
    // by someone.
    ~DiaryScene() override { happened.push_back(getName() + " gone"); }
    // The hook runs last, after the entry is written. The director must name this scene as the
    // running one by then, since code in an enter hook may ask for it.
    void onEnter() override {
        Scene::onEnter();
        note("enters");
        EXPECT_EQ(Director::getInstance()->getRunningScene(), this);
        if (whenEntered) whenEntered();
    }
    void onEnterTransitionDidFinish() override {
        Scene::onEnterTransitionDidFinish();
        note("uncovered");
    }
    void onExit() override {
        Scene::onExit();
        note("leaves");
    }
    void cleanup() override {
        Scene::cleanup();
        note("cleaned");
    }

    // Optional. It runs inside onEnter, so whatever it asks of the director arrives in the middle
    // of a scene change.
    std::function<void()> whenEntered;

private:
    void note(const char* what) { happened.push_back(getName() + " " + what); }
};

class DirectorTest : public testing::Test {
protected:
    // An earlier test's scene goes with its application, after that test has looked.
    DirectorTest() { takeHappened(); }

    // Set up before the constructor's body empties the list, so entries from that time are
    // dropped, too.
    AppBox app;
    Director* director = Director::getInstance();

    // The scene is autoreleased: the caller owns no reference and has to pass it on before the
    // pool is emptied.
    static DiaryScene* scene(const std::string& name) {
        auto* made = new DiaryScene(name);
        made->init();
        made->autorelease();
        return made;
    }
    void start(const std::string& name) {
        director->runWithScene(scene(name));
        app.step();
        takeHappened();
    }
};

// Of two replacements asked for in one frame the later wins, and "lost" never enters. It dies last
// because its autorelease reference lasts until the frame is over, while that of "title" went a
// frame earlier.
TEST_F(DirectorTest, OneSceneLeavesBeforeTheNextEnters) {
    director->runWithScene(scene("title"));
    EXPECT_EQ(director->getRunningScene(), nullptr);
    app.step();
    EXPECT_THAT(takeHappened(), ElementsAre("title enters", "title uncovered"));

    director->replaceScene(scene("lost"));
    director->replaceScene(scene("home"));
    EXPECT_EQ(director->getRunningScene()->getName(), "title");
    app.step();
    EXPECT_THAT(takeHappened(), ElementsAre("title leaves", "title cleaned", "title gone", "home enters",
                                            "home uncovered", "lost gone"));
}

// The 15th frame after the beginning swaps the scenes and the 30th ends the fade. The old scene
// leaves at the swap but is cleaned and released at the end, together with the uncovering of the
// new one.
TEST_F(DirectorTest, AFadeSwapsScenesInItsMiddle) {
    start("home");
    director->replaceScene(FadeTransition::create(0.5f, scene("battle")));
    app.step();  // begins
    app.step(14);
    EXPECT_EQ(director->getRunningScene()->getName(), "home");
    EXPECT_THAT(takeHappened(), ElementsAre());
    app.step();
    EXPECT_THAT(takeHappened(), ElementsAre("home leaves", "battle enters"));
    app.step(14);
    EXPECT_THAT(takeHappened(), ElementsAre());
    app.step();
    EXPECT_THAT(takeHappened(), ElementsAre("home cleaned", "home gone", "battle uncovered"));
}

// A frame of 5 s is ten times the whole fade. The one after the beginning counts no time, the
// second gets no further than the middle, and the third, which follows the swap, counts none
// again. So "home cleaned" must not show up yet.
TEST_F(DirectorTest, ASlowFrameDoesNotSkipTheFadeThatFollowsIt) {
    start("home");
    director->replaceScene(FadeTransition::create(0.5f, scene("battle")));
    app.step();
    app.step(1, 5);  // building the scene took that long
    EXPECT_THAT(takeHappened(), ElementsAre());
    app.step(1, 5);
    app.step(1, 5);  // entering it, too
    EXPECT_THAT(takeHappened(), ElementsAre("home leaves", "battle enters"));
}

// Five frames are well before the middle, so "shop" is dropped without entering and "home" goes
// straight to "battle". Twenty more frames lie between the second fade's middle and its end.
TEST_F(DirectorTest, ReplacingASceneDuringAFade) {
    start("home");
    director->replaceScene(FadeTransition::create(0.5f, scene("shop")));
    app.step(5);
    director->replaceScene(FadeTransition::create(0.5f, scene("battle")));
    app.step(20);
    EXPECT_THAT(takeHappened(), ElementsAre("shop gone", "home leaves", "battle enters"));
    // Past the middle the running fade ends at once.
    director->replaceScene(scene("result"));
    app.step();
    EXPECT_THAT(takeHappened(),
                ElementsAre("home cleaned", "home gone", "battle uncovered", "battle leaves",
                            "battle cleaned", "battle gone", "result enters", "result uncovered"));
}

// The request made while "splash" is entering waits for the next frame; swapping at once would
// take the scene down inside its own onEnter.
TEST_F(DirectorTest, ASceneMayBeReplacedFromItsOwnEnterHook) {
    DiaryScene* splash = scene("splash");
    splash->whenEntered = [this] { director->replaceScene(scene("title")); };
    director->runWithScene(splash);
    app.step();
    EXPECT_EQ(director->getRunningScene(), splash);
    app.step();
    EXPECT_EQ(director->getRunningScene()->getName(), "title");
    takeHappened();
}

TEST_F(DirectorTest, FadesStopTouchesButNotCustomEvents) {
    start("home");
    std::vector<std::string> heard;
    auto* touches = engine::TouchListener::create();
    // Returning true claims the touch; without that, no end or cancellation would be reported for
    // it.
    touches->onTouchBegan = [&](Touch*, Event*) { return heard.push_back("began"), true; };
    touches->onTouchEnded = [&](Touch*, Event*) { heard.push_back("ended"); };
    touches->onTouchCancelled = [&](Touch*, Event*) { heard.push_back("cancelled"); };
    director->getEventDispatcher()->addListener(touches, -1);
    director->getEventDispatcher()->addListener(
        engine::CustomEventListener::create("download::end",
                                            [&](engine::CustomEvent*) { heard.push_back("event"); }),
        -1);
    engine::input::touchBegan(0, Vec2(10, 10));
    app.step();
    director->replaceScene(FadeTransition::create(0.5f, scene("battle")));
    // The fade cancels the finger that was already down, so its later lifting is not heard, nor is
    // a new tap. The custom event still gets through.
    app.step(2);
    engine::input::touchEnded(0, Vec2(10, 10));
    app.tap(Vec2(20, 20));
    director->getEventDispatcher()->dispatchCustomEvent("download::end");
    EXPECT_THAT(heard, ElementsAre("began", "cancelled", "event"));
    // Together with the two frames above this is 42, past the 31 that the fade takes with its
    // beginning.
    app.step(40);
    heard.clear();
    app.tap(Vec2(20, 20));
    EXPECT_THAT(heard, ElementsAre("began", "ended"));
    takeHappened();
}

TEST_F(DirectorTest, TheEndTakesTheSceneDownAfterTheFrame) {
    start("home");
    int frames = 0;
    director->getScheduler()->schedule(
        this, "frames", [&](float) { ++frames; }, 0, engine::Scheduler::forever, 0);
    // Posted functions run before timers, so end() is called before the counter's turn. The
    // counter still reaches 1, as the frame is finished first, and the two later steps add
    // nothing.
    director->getScheduler()->post([this] { director->end(); });
    EXPECT_TRUE(director->isRunning());
    app.step(3);
    EXPECT_FALSE(director->isRunning());
    EXPECT_EQ(frames, 1);
    EXPECT_THAT(takeHappened(), ElementsAre("home leaves", "home cleaned", "home gone"));
}

TEST_F(DirectorTest, TheDesignAreaIsShownWhole) {
    engine::View* view = director->getView();  // 640 x 1136 pixels
    // The smaller ratio decides: 640/320 is 2 and 1136/284 is 4, so the scale is 2. The area is
    // then 568 pixels high, and (1136 - 568) / 2 leaves 284 below it.
    view->setDesignSize(320, 284);
    EXPECT_EQ(director->getWinSize(), Size(320, 284));
    EXPECT_FLOAT_EQ(view->getScale(), 2);
    EXPECT_EQ(view->getViewport(), Rect(0, 284, 640, 568));
    // The scale would be 1136/1137, leaving about 0.3 pixels at either side; the viewport takes
    // the whole frame instead.
    view->setDesignSize(640, 1137);
    EXPECT_EQ(view->getViewport(), Rect(0, 0, 640, 1136));  // without hair-thin borders
    // Now the height decides with a scale of 1, and (2000 - 640) / 2 gives 680.
    view->setFrameSize({2000, 1137});
    EXPECT_EQ(view->getViewport(), Rect(680, 0, 640, 1137)) << "a maximised window";
}

class DiaryApplication : public engine::Application {
public:
    bool onLaunch() override {
        note("launch");
        EXPECT_EQ(Director::getInstance()->getRunningScene(), nullptr);
        Director::getInstance()->runWithScene(Scene::create());
        return launches;
    }
    void onEnterBackground() override {
        Director::getInstance()->pause();
        note("background");
    }
    void onEnterForeground() override {
        Director::getInstance()->resume();
        note("foreground");
    }
    void onBecomeActive() override { note("active"); }

    // The answer of onLaunch; false makes the run end with an error code.
    bool launches = true;

private:
    static void note(const char* what) { happened.push_back(what); }
};

TEST_F(DirectorTest, TheLifeCycleReachesTheApplication) {
    DiaryApplication game;
    engine::RunOptions options = engine::runOptions();
    options.frames = 6;
    unsigned long last = 0;
    int posted = 0;
    // Called before paused frames as well, which this test needs: the call for frame 4 is what
    // resumes the director.
    options.beforeFrame = [&](unsigned long frame) {
        last = frame;
        if (frame == 2) {
            game.enterBackground();
            // Posted while paused, so it has to wait: still 0 at frame 4, and run once after the
            // return to the foreground.
            director->getScheduler()->post([&] { ++posted; });
        }
        if (frame == 4) {
            EXPECT_EQ(posted, 0);
            game.enterForeground();
        }
    };
    EXPECT_EQ(engine::runToEnd(game, options), 0);
    EXPECT_EQ(last, 6u);
    EXPECT_EQ(posted, 1);
    EXPECT_THAT(takeHappened(), ElementsAre("launch", "background", "foreground", "active"));
    // Of the frames 1 to 6 the director skips 2 and 3.
    EXPECT_EQ(director->getTotalFrames(), 4u);  // none while paused
}

TEST_F(DirectorTest, AFailedLaunchEndsTheRun) {
    DiaryApplication game;
    game.launches = false;
    EXPECT_NE(engine::runToEnd(game, engine::runOptions()), 0);
    takeHappened();
}

}  // namespace

/*
 * Covers the application from launch to leaving and returning. The tests compute design sizes,
 * launch into the splash scene, answer notices while touches are intercepted, and run the engine's
 * loop to record lifecycle events. Launch has to come first, because it puts the hooks in place
 * that supply the title scene and show notices.
 */
#include "Classes/Launch/CustomShaders.h"
#include "Classes/Launch/GameApplication.h"
#include "Classes/View/Title/SplashScene.h"
#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/android/AndroidHost.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/drawing/Program.h"
#include "platform/engine/event/Event.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/AppBox.h"

#include <ctime>

using engine::Director;
using engine::ShaderCache;
using testing::ElementsAre;

// A frame narrower in shape than 640:1136 gets the width 640 and a height rounded up: 1080x2400
// gives 2400 * 640 / 1080 = 1422.2, so 1423. A wider one gets the height 1136 instead: 1536x2048
// gives 1536 * 1136 / 2048 = 852. So neither side falls below 640 or 1136.
TEST(GameApplicationTest, DesignSizesKeepTheFramesShape) {
    struct {
        Size frame, design;
    } const cases[] = {
        {{640, 1136}, {640, 1136}},  {{1080, 1920}, {640, 1138}}, {{1080, 2400}, {640, 1423}},
        {{1536, 2048}, {852, 1136}}, {{320, 568}, {640, 1136}},
    };
    for (const auto& c : cases) EXPECT_EQ(GameApplication::designSizeFor(c.frame), c.design);
}

TEST(GameApplicationTest, LaunchBringsTheFirstScene) {
    AppBox app;
    GameApplication game;
    EXPECT_TRUE(game.onLaunch());
    // The launch merely schedules the scene; the first frame makes it the running one.
    EXPECT_EQ(Director::getInstance()->getRunningScene(), nullptr);
    app.step();
    Scene* scene = Director::getInstance()->getRunningScene();
    ASSERT_NE(scene, nullptr);
    ASSERT_EQ(scene->getChildren().size(), 1u);
    EXPECT_NE(dynamic_cast<SplashScene*>(scene->getChildren().at(0)), nullptr);
    EXPECT_NE(Quorvane::GameHooks::shared().createTitleScene(), nullptr);

    std::time_t start = 0;
    // The epoch began at midnight UTC, so hour 9 shows that the launch left the process in a time
    // zone nine hours ahead.
    EXPECT_EQ(std::localtime(&start)->tm_hour, 9);

    engine::Program* program = ShaderCache::getInstance()->getProgram("shader_spiral");
    ASSERT_NE(program, nullptr);
    // Filling the cache again must succeed without replacing the program, so a pointer taken
    // before stays the current one.
    EXPECT_TRUE(CustomShaders::entryShaderCache());
    EXPECT_EQ(ShaderCache::getInstance()->getProgram("shader_spiral"), program);
}

// The server's maintenance may begin while a screen waits for an answer.
TEST(GameApplicationTest, NoticesAnswerWhileTouchesAreBlocked) {
    AppBox app;
    engine::SettingsStore::setBool("AlreadySelectedLanguage", true);  // the title asks nothing by itself
    Quorvane::SQLiteManager::getInstance()->reopen();                 // in this box's folder
    GameApplication game;
    ASSERT_TRUE(game.onLaunch());
    app.stepSeconds(2);  // the title
    int answers = 0;
    // The interception spans both rounds and must be ended below, since it is static state that
    // would outlast this test.
    TouchInterceptor::beginIntercept();
    for (bool tapped : {true, false}) {
        // The first round answers by the button, the second by the back key. The running count of
        // 1 and then 2 shows that either way answers a notice once.
        Quorvane::GameHooks::shared().showNotice("Back at noon", [&] { ++answers; });
        app.step(40);
        if (tapped)
            app.tap("btnCenter1");
        else
            app.pressBack();
        EXPECT_EQ(answers, tapped ? 1 : 2);
    }
    TouchInterceptor::endIntercept();
}

// The whole way from the window over the host to the listeners.
TEST(GameApplicationTest, ListenersHearThePlayerLeaveAndReturn) {
    AppBox app;
    auto& host = engine::AndroidHost::getInstance();
    GameApplication game;
    std::vector<std::string> heard;
    engine::RunOptions options;
    options.assetsDirectory = AppBox::assetsFolder();
    options.dataDirectory = app.dataFolder();
    options.frames = 10;
    options.becameActive = [&] { host.becameActive(); };
    options.beforeFrame = [&](unsigned long frame) {
        // Listening starts in the second frame, so events of the launch itself aren't recorded.
        // Leaving and returning then happen within one frame, and the three names must still
        // arrive separately and in order.
        if (frame == 2) {
            for (const char* event : {"NOTICE_APP_DID_ENTER_BACKGROUND", "NOTICE_APP_WILL_ENTER_FOREGROUND",
                                      "NOTICE_APP_DID_BECOME_ACTIVE"}) {
                auto note = [&heard](engine::CustomEvent* event) {
                    EXPECT_EQ(event->getUserData(), nullptr);
                    // The state is read at the moment of delivery: the director must already be
                    // paused when the background event arrives, and running again before the
                    // foreground event does.
                    heard.push_back(event->getName() +
                                    (Director::getInstance()->isPaused() ? " paused" : " running"));
                };
                Director::getInstance()->getEventDispatcher()->addListener(
                    engine::CustomEventListener::create(event, note), 1);
            }
            game.enterBackground();
            game.enterForeground();
        }
    };
    EXPECT_EQ(engine::runToEnd(game, options), 0);
    EXPECT_THAT(heard, ElementsAre("NOTICE_APP_DID_ENTER_BACKGROUND paused",
                                   "NOTICE_APP_WILL_ENTER_FOREGROUND running",
                                   "NOTICE_APP_DID_BECOME_ACTIVE running"));
}

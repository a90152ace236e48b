/*
 * Checks that playTimelineThen calls back exactly once and never from within the call itself,
 * however the wait ends. A table of cases runs through the same steps, each in a fresh AppBox:
 * start the timeline, interfere, count the frames until the callback, then let more time pass to
 * catch a second call.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

using Drelm::Framework::UI::playTimelineThen;
using Drelm::Framework::UI::UILayer;

TEST(PlayTimelineTest, WhoWaitsIsCalledOnce) {
    struct Case {
        const char* name;
        const char* timeline;
        // Runs right after the timeline has started and before any frame has passed.
        void (*meanwhile)(UILayer* layer);
        bool isSoon;  // in the next frame
    };
    const Case cases[] = {
        {"at its end", "break", [](UILayer*) {}, false},
        {"no such timeline", "?", [](UILayer* layer) { layer->setRemoveByComplete(true); }, true},
        {"the layer leaves the scene", "break", [](UILayer* layer) { layer->removeFromParent(); }, true},
        {"another one waits for it", "break",
         [](UILayer* layer) { playTimelineThen(layer, "stay", nullptr); }, true},
        {"somebody else takes the callback", "break",
         [](UILayer* layer) { layer->setTimelineEndCallback([](const std::string&) {}); }, true},
        {"it removes itself at its end", "break", [](UILayer* layer) { layer->setRemoveByComplete(true); },
         false},
    };
    for (const Case& c : cases) {
        AppBox app;
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        auto* layer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(app.write(
            "test.ccbi",
            R"({"class": "UILayer", "timelines": [{"name": "break", "length": 0.19}, {"name": "stay", "length": 1}]})"));
        ASSERT_NE(layer, nullptr);
        // Keeps the layer alive when a case takes it off the scene, since it is still asked for
        // its state below.
        RefPtr<UILayer> held = layer;
        app.scene()->addChild(layer);
        int calls = 0, frames = 0;
        playTimelineThen(layer, c.timeline, [&calls] { ++calls; });
        c.meanwhile(layer);
        EXPECT_EQ(calls, 0) << c.name;
        while (calls == 0 && frames < 100) app.step(), ++frames;
        // An interrupted or impossible wait ends in frame 1, while 0.19 seconds of "break" take
        // several. The limit of 100 frames turns a callback that never comes into a failure
        // instead of an endless loop.
        EXPECT_EQ(frames == 1, c.isSoon) << c.name << frames;
        // Longer than "stay", which lasts 1 second, so its end falls within the check as well.
        app.stepSeconds(2);
        EXPECT_TRUE(!layer->getRemoveByComplete() || !layer->getParent()) << c.name;
        // Lets go of the layer before the last count, so a second call caused by its destruction
        // would show.
        held = nullptr;
        app.step(2);
        EXPECT_EQ(calls, 1) << c.name;
    }
}

TEST(PlayTimelineTest, WithoutALayerTheCallComesInTheNextFrame) {
    AppBox app;
    int calls = 0;
    playTimelineThen(nullptr, "break", [&calls] { ++calls; });
    EXPECT_EQ(calls, 0);
    app.step();
    EXPECT_EQ(calls, 1);
}

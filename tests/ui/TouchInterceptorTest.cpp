/*
 * Checks that blocking of touches is counted: each beginIntercept needs its own endIntercept,
 * which returns how many are still open. A listener in the scene shows whether touches really get
 * through.
 */
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

TEST(TouchInterceptorTest, BlocksUntilTheLastEnd) {
    AppBox app;
    int taps = 0;
    auto* listener = engine::TouchListener::create();
    listener->onTouchBegan = [&](Touch*, Event*) { return ++taps > 0; };
    app.scene()->getEventDispatcher()->addListener(listener, app.scene());
    // Starts from zero each time, and also compares what the interceptor says with what the tap
    // did.
    auto isBlocked = [&] {
        taps = 0;
        app.tap(Vec2(100, 100));
        EXPECT_EQ(TouchInterceptor::isIntercepted(), taps == 0);
        return taps == 0;
    };
    // An extra end must not push the count below zero, or the first begin would block nothing.
    EXPECT_EQ(TouchInterceptor::endIntercept(), 0);  // one too many
    TouchInterceptor::beginIntercept();
    TouchInterceptor::beginIntercept();
    EXPECT_TRUE(isBlocked());
    EXPECT_EQ(TouchInterceptor::endIntercept(), 1);
    EXPECT_TRUE(isBlocked());
    EXPECT_EQ(TouchInterceptor::endIntercept(), 0);
    EXPECT_FALSE(isBlocked());
}

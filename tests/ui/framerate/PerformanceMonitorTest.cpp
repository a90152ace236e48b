/*
 * Checks how the monitor compares the frames drawn with the frames due. The clock is set by hand
 * and frames are stepped separately, so a test can draw too few frames for the time that passes.
 * The monitor is retained for the fixture's whole life, and the clock is given back at the end.
 */
#include "libs/Quorvane/View/PerformanceMonitor.h"
#include "platform/engine/base/Clock.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

using Quorvane::PerformanceMonitor;

namespace {

class PerformanceMonitorTest : public testing::Test {
protected:
    AppBox app;
    PerformanceMonitor* monitor = PerformanceMonitor::create();
    // Counted in microseconds, as play() shows by multiplying seconds by a million.
    std::int64_t time = 1000000000;

    PerformanceMonitorTest() {
        monitor->retain();
        engine::setSystemTimeForTest(time);
    }
    ~PerformanceMonitorTest() override {
        monitor->release();
        engine::setSystemTimeForTest(0);
    }
    // So many frames drawn in that time.
    void play(int frames, double seconds) {
        // The clock jumps before the frames are drawn, so the first of them sees the whole time
        // pass and the rest see none.
        engine::setSystemTimeForTest(time += static_cast<std::int64_t>(seconds * 1e6));
        app.step(frames);
    }
};

}  // namespace

// 90 frames in 2 seconds make 45 a second against the 60 that were due. The 5 seconds after the
// stop must change neither the duration nor the rates.
TEST_F(PerformanceMonitorTest, ComparesFramesDrawnAndDue) {
    monitor->startMonitoring();
    play(90, 2);
    EXPECT_NEAR(monitor->getExpectedFrameRate().getFramesPerSecond(), 60, 0.01f);
    monitor->stopMonitoring();
    play(10, 5);  // no longer counted
    EXPECT_DOUBLE_EQ(monitor->getActualDuration(), 2);
    EXPECT_NEAR(monitor->getActualFrameRate().getFramesPerSecond(), 45, 0.01f);
    EXPECT_NEAR(monitor->getExpectedFrameRate().getFramesPerSecond(), 60, 0.01f);
}

TEST_F(PerformanceMonitorTest, FollowsTheFrameInterval) {
    monitor->startMonitoring();
    EXPECT_TRUE(monitor->getActualFrameRate().isInvalid());
    EXPECT_TRUE(monitor->getExpectedFrameRate().isInvalid());
    engine::Director::getInstance()->setAnimationInterval(1.0 / 30);
    play(1, 1);
    engine::setSystemTimeForTest(time += 2000000);
    monitor->stopMonitoring();
    // The first second still counts at 1/60 and makes 60 frames due; the next two count at 1/30
    // and make 60 more. That is 120 frames in 3 seconds, or 0.025 seconds each.
    EXPECT_NEAR(monitor->getExpectedFrameRate().getFrameDuration(), 3.0 / 120, 1e-5);
    // Stopping a monitor that has already stopped only leaves a line in the log.
    monitor->stopMonitoring();
    EXPECT_TRUE(AppBox::logged("PerformanceMonitor stopMonitoring"));
}

// A monitor enters the history in init(), and only while the history is on, so the first call
// leaves no trace. Discarding takes out that one monitor, and switching the history off empties
// it.
TEST_F(PerformanceMonitorTest, TheHistoryKeepsMonitors) {
    monitor->init();
    PerformanceMonitor::enableHistory(true);
    monitor->init();
    EXPECT_EQ(PerformanceMonitor::getHistory().size(), 1u);
    monitor->startMonitoring();
    monitor->stopAndDiscard();
    EXPECT_TRUE(PerformanceMonitor::getHistory().empty());
    monitor->init();
    PerformanceMonitor::enableHistory(false);
    EXPECT_TRUE(PerformanceMonitor::getHistory().empty());
}

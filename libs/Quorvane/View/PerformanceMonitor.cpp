/*
 * Compares the frames that were played with those that the frame loop's rate allowed for. Between
 * start and stop the scheduler calls `update` once a frame, which counts it and watches for a new
 * rate. The time is cut into segments of one rate, and `countExpectedFrames` adds up what each
 * segment should have held. The readings divide the whole duration by one of the two counts.
 */
#include "libs/Quorvane/View/PerformanceMonitor.h"

#include "platform/engine/base/Clock.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

namespace Quorvane {
namespace {

constexpr double kMicroseconds = 1e6;
constexpr double kTolerance = 0.001;  // of a frame

struct History {
    bool enabled = false;
    Vector<PerformanceMonitor*> monitors;

    // Made at the first use and never deleted, so it outlasts other static objects.
    static History& shared() {
        static auto* history = new History;
        return *history;
    }
};

// Only logs: a caller whose condition fails goes on regardless.
void check(bool holds, const char* operation, int line) {
    if (!holds) engine::logAssertion("libs/Quorvane/View/PerformanceMonitor %s %d", operation, line);
}

engine::Scheduler* scheduler() {
    return engine::Director::getInstance()->getScheduler();
}

}  // namespace

// Leaves the monitor out of the history, which only `init` enters it into.
PerformanceMonitor* PerformanceMonitor::create() {
    auto* monitor = new PerformanceMonitor;
    monitor->autorelease();
    return monitor;
}

bool PerformanceMonitor::init() {
    if (isHistoryEnabled()) History::shared().monitors.pushBack(this);
    return true;
}

// ---- The history ----

void PerformanceMonitor::enableHistory(bool on) {
    History::shared().enabled = on;
    if (!on) History::shared().monitors.clear();
}

bool PerformanceMonitor::isHistoryEnabled() {
    return History::shared().enabled;
}

Vector<PerformanceMonitor*> PerformanceMonitor::getHistory() {
    return History::shared().monitors;
}

// ---- Counting ----

void PerformanceMonitor::startMonitoring() {
    check(!running && frameCount == 0, "startMonitoring", __LINE__);
    running = true;
    startTime = segmentStart = engine::systemTime();
    segmentRate = FrameRate::current();
    scheduler()->scheduleUpdate(this, 0, false);
}

void PerformanceMonitor::update(float) {
    ++frameCount;
    const FrameRate current = FrameRate::current();
    if (current == segmentRate) return;
    // The time so far belongs to the old rate and must be counted before the new one is stored.
    // One second at 60 and one at 30 make 90 expected frames.
    countExpectedFrames(engine::systemTime());
    segmentRate = current;
}

void PerformanceMonitor::stopMonitoring() {
    check(running, "stopMonitoring", __LINE__);
    scheduler()->unscheduleUpdate(this);
    stopTime = engine::systemTime();
    countExpectedFrames(stopTime);
    running = false;
}

void PerformanceMonitor::stopAndDiscard() {
    // The history may hold the last reference, and erasing it would delete the monitor within its
    // own method.
    RefPtr<PerformanceMonitor> alive = this;
    stopMonitoring();
    History::shared().monitors.eraseObject(this);
}

// Whole frames only. 2 s at 1/60 s are 120, though 1/60 is no exact number.
void PerformanceMonitor::countExpectedFrames(std::int64_t now) {
    if (segmentStart < now && segmentRate.isValid()) {
        const double seconds = static_cast<double>(now - segmentStart) / kMicroseconds;
        expectedFrames += static_cast<std::int64_t>(seconds / segmentRate.getFrameDuration() + kTolerance);
    }
    // Moves on even if the rate was invalid; such a stretch adds no expected frames.
    segmentStart = now;
}

// ---- Readings ----

double PerformanceMonitor::getActualDuration() const {
    const std::int64_t end = running ? engine::systemTime() : stopTime;
    return static_cast<double>(end - startTime) / kMicroseconds;
}

FrameRate PerformanceMonitor::getActualFrameRate() const {
    // Avoids a division by zero. Otherwise it is an average: 90 frames in 2 s give 45 a second.
    if (frameCount == 0) return {};
    return FrameRate::withFrameDuration(
        static_cast<float>(getActualDuration() / static_cast<double>(frameCount)));
}

FrameRate PerformanceMonitor::getExpectedFrameRate() {
    // Brings the count up to now, as the duration below also runs up to now. This moves the
    // segment's start, so the method isn't const.
    if (running) countExpectedFrames(engine::systemTime());
    if (expectedFrames == 0) return {};
    return FrameRate::withFrameDuration(
        static_cast<float>(getActualDuration() / static_cast<double>(expectedFrames)));
}

}  // namespace Quorvane

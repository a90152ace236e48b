#pragma once

#include "libs/Quorvane/View/FrameRate/FrameRate.h"
#include "platform/engine/Names.h"

#include <cstdint>
#include <string>

namespace Quorvane {

// Counts the frames of a stretch of play, and those that there should have been. Started and stopped once;
// the readings stay.
class PerformanceMonitor : public Ref {
public:
    static PerformanceMonitor* create();
    // Into the history, if there is one. Call it after `create`.
    bool init();

    // The history keeps every monitor made while it is on.
    static void enableHistory(bool on);
    static void disableHistory(bool off) { enableHistory(!off); }
    static bool isHistoryEnabled();
    static Vector<PerformanceMonitor*> getHistory();

    void setTag(const std::string& value) { tag = value; }
    const std::string& getTag() const { return tag; }
    // The caller's estimate, only kept.
    void setExpectedDuration(double seconds) { expectedDuration = seconds; }
    double getExpectedDuration() const { return expectedDuration; }

    void startMonitoring();
    void stopMonitoring();
    void stopAndDiscard();  // not for the history

    double getActualDuration() const;  // seconds
    // Invalid as long as there are no frames.
    FrameRate getActualFrameRate() const;
    FrameRate getExpectedFrameRate();

    void update(float seconds);

private:
    void countExpectedFrames(std::int64_t now);

    std::string tag;
    double expectedDuration = 0;
    bool running = false;
    std::int64_t startTime = 0, stopTime = 0;  // microseconds
    std::int64_t frameCount = 0, expectedFrames = 0;
    // The frame loop's rate, and since when it has had it.
    FrameRate segmentRate;
    std::int64_t segmentStart = 0;
};

}  // namespace Quorvane

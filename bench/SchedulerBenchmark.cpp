// A frame with 10,000 timers, of which 100 are due.
#include "platform/engine/base/Thread.h"
#include "platform/engine/runtime/Scheduler.h"

#include <benchmark/benchmark.h>

#include <memory>

namespace {

// Times one frame of a scheduler whose timers have staggered first calls, so that 100 of the
// 10,000 fall due in each frame, and beside it a plain countdown over a vector. Both report the
// calls per frame as "due", which shows whether they did the same work.
constexpr int kTimers = 10000, kTargets = 500, kFramesBetweenCalls = 100;
constexpr float kFrame = 1.0f / 64;  // exact, so that the load stays even

void schedulerFrame(benchmark::State& state) {
    engine::setMainThread();
    engine::Scheduler scheduler;
    // Only the addresses matter, as identities of the targets; the vector is not resized, so they
    // stay valid.
    std::vector<int> targets(kTargets);
    long calls = 0;
    for (int i = 0; i < kTimers; ++i) {
        // Each target gets 20 timers with keys of their own. The first delay runs from 1 to 100
        // frames: timers 0, 100, 200 and so on share the first frame.
        scheduler.schedule(
            &targets[i % kTargets], "timer " + std::to_string(i), [&calls](float) { ++calls; },
            kFrame * kFramesBetweenCalls, engine::Scheduler::forever,
            kFrame * static_cast<float>(1 + i % kFramesBetweenCalls));
    }
    // 101 frames, one more than the longest delay, so each timer has made its first call before
    // the timing.
    for (int i = 0; i <= kFramesBetweenCalls; ++i) scheduler.update(kFrame);
    // The calls of the run-in must not count towards "due".
    calls = 0;
    for (auto _ : state) scheduler.update(kFrame);
    state.counters["due"] = static_cast<double>(calls) / static_cast<double>(state.iterations());
}
BENCHMARK(schedulerFrame)->Unit(benchmark::kMicrosecond);

// The same without targets, keys, pausing and removal.
void schedulerFramePlain(benchmark::State& state) {
    struct Timer {
        double left;
        std::function<void(float)> callback;
    };
    std::vector<Timer> timers;
    long calls = 0;
    for (int i = 0; i < kTimers; ++i) {
        timers.push_back({kFrame * (1 + i % kFramesBetweenCalls), [&calls](float) { ++calls; }});
    }
    for (auto _ : state) {
        for (Timer& timer : timers) {
            timer.left -= kFrame;
            // Exactly 0 is due: timer 0 starts at 1/64 and is called in the first frame.
            if (timer.left > 0) continue;
            timer.callback(kFrame * kFramesBetweenCalls);
            // Added, not assigned, so that time beyond the due moment would count towards the next
            // call.
            timer.left += kFrame * kFramesBetweenCalls;
        }
    }
    state.counters["due"] = static_cast<double>(calls) / static_cast<double>(state.iterations());
}
BENCHMARK(schedulerFramePlain)->Unit(benchmark::kMicrosecond);

}  // namespace

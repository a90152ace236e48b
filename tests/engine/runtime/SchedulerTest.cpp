/*
 * Checks in which frame, in which order and with what reported time the scheduler calls timers,
 * posted functions and updates. Tests register callbacks that write to a list or counter, step the
 * application by frames of a chosen length and compare the result. Two rules explain most expected
 * numbers: the first pass that sees a timer starts its clock without counting time, and what is
 * added during a pass waits for the next. Timers are told apart by target and key. Callbacks often
 * refer to locals, so tests that go on after those locals end must unschedule first.
 */
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"
#include "tests/support/AppBox.h"

#include <thread>

using engine::Director;
using engine::Scheduler;
using testing::ElementsAre;

namespace {

constexpr unsigned forever = Scheduler::forever;

class SchedulerTest : public testing::Test {
protected:
    AppBox app;
    Scheduler* scheduler = Director::getInstance()->getScheduler();
    int target = 0;  // any address will do
    std::vector<std::string> calls;

    // Keeps its own copy of the text, so the callback may outlive the argument.
    Scheduler::Callback note(const std::string& what) {
        return [this, what](float) { calls.push_back(what); };
    }
    // Returns a copy and leaves the entries in calls, so a later check without a clear sees them
    // again.
    std::vector<std::string> callsOfNextFrame() {
        calls.clear();
        app.step();
        return calls;
    }
};

TEST_F(SchedulerTest, TimersFireInTheRightFrames) {
    struct Case {
        const char* name;
        float interval;
        // Calls after the first one: 0 is a one-shot, 2 makes three calls.
        unsigned repeat;
        float delay, frame;
        std::vector<int> expected;  // the frames, of ten, in which the timer fired
    };
    const Case cases[] = {
        {"once, in the next pass", 0, 0, 0, 0.1f, {1}},
        {"every frame", 0, forever, 0, 0.1f, {1, 2, 3, 4, 5, 6, 7, 8, 9, 10}},
        {"the first look counts no time", 0.2f, forever, 0, 0.1f, {3, 5, 7, 9}},
        {"the delay replaces the first interval", 0.2f, forever, 0.5f, 0.1f, {6, 8, 10}},
        {"repeat counts the calls after the first", 0.1f, 2, 0, 0.1f, {2, 3, 4}},
        {"what is left over counts towards the next call", 0.25f, forever, 0, 0.1f, {4, 6, 9}},
        {"at most one call a frame", 0.01f, forever, 0, 0.1f, {2, 3, 4, 5, 6, 7, 8, 9, 10}},
        {"a tiny bit short counts as reached", 0.10005f, 0, 0, 0.1f, {2}},
    };
    for (const Case& each : cases) {
        std::vector<int> fired;
        int frame = 0;
        scheduler->schedule(
            &target, "", [&](float) { fired.push_back(frame); }, each.interval, each.repeat, each.delay);
        // The callback reads this counter by reference, so it records the frame being stepped.
        for (frame = 1; frame <= 10; ++frame) app.step(1, each.frame);
        EXPECT_EQ(fired, each.expected) << each.name;
        // Timers with a finite count have used it up within ten frames and must be gone by
        // themselves.
        EXPECT_EQ(scheduler->isScheduled(&target, ""), each.repeat == forever) << each.name;
        // The callback refers to variables of this round, so it has to go before they do.
        scheduler->unscheduleAll(&target);
    }
}

// The frame of 3.75 s makes one call and drops the whole intervals, keeping 0.75. Adding 0.2 gives
// 0.95, still short; another 0.125 gives 1.075 and fires. The callback is told the time since its
// last call, 0.2 + 0.125, not the interval.
TEST_F(SchedulerTest, LongFramesDropWholeIntervalsAndReportTheTimeThatPassed) {
    std::vector<float> reported;
    scheduler->schedule(
        &target, "poll", [&](float seconds) { reported.push_back(seconds); }, 1, forever, 0);
    app.step(1, 30);  // the frame that built the screen
    EXPECT_TRUE(reported.empty());
    app.step(1, 3.75f);
    app.step(1, 0.2f);
    app.step(1, 0.125f);
    EXPECT_THAT(reported, ElementsAre(3.75f, testing::FloatEq(0.325f)));
}

// "first" removes the timer before the timers' turn in the same frame, so "timer" is missing from
// the result. A function posted by a posted function runs a frame later, so one that keeps posting
// itself can't hold up a frame.
TEST_F(SchedulerTest, PostedFunctionsRunOnceAFrameBeforeTimers) {
    scheduler->schedule(&target, "repeating", note("timer"), 0, forever, 0);
    app.step();
    scheduler->post([this] {
        calls.push_back("first");
        scheduler->unschedule(&target, "repeating");
        scheduler->post([this] { calls.push_back("posted meanwhile"); });
    });
    scheduler->post([this] { calls.push_back("second"); });
    calls.clear();
    EXPECT_THAT(calls, ElementsAre());
    EXPECT_THAT(callsOfNextFrame(), ElementsAre("first", "second"));
    EXPECT_THAT(callsOfNextFrame(), ElementsAre("posted meanwhile"));
}

// The posted function blocks until the worker has posted. If the scheduler held a lock on its
// queue while running functions, both threads would wait for ever. The worker's function then runs
// in the second frame, on the stepping thread.
TEST_F(SchedulerTest, PostedFunctionsMayWaitForWorkersThatPost) {
    bool reached = false;
    std::thread worker;
    scheduler->post([&] {
        worker = std::thread([&] { scheduler->post([&] { reached = true; }); });
        worker.join();
    });
    app.step(2);
    EXPECT_TRUE(reached);
}

TEST_F(SchedulerTest, CallbacksRenewAndRemoveTheirOwnTimers) {
    int tries = 0;
    // A one-shot is removed before its call, so the key is free and the callback can schedule
    // itself anew. Removing it afterwards would delete the renewed timer. The third try schedules
    // nothing.
    std::function<void(float)> retry = [&](float) {
        EXPECT_FALSE(scheduler->isScheduled(&target, "retry"));
        if (++tries < 3) scheduler->schedule(&target, "retry", retry, 0, 0, 0);
    };
    scheduler->schedule(&target, "retry", retry, 0, 0, 0);

    // Captured by value, so the count tells how many closures still live: it must be back at 1
    // once the timer is gone.
    std::shared_ptr<int> kept = std::make_shared<int>(7);
    int steps = 0;
    scheduler->schedule(
        &target, "service",
        [this, &steps, kept](float) {
            // Unlike a one-shot, a repeating timer is still registered during its call and stops
            // when it unschedules itself.
            EXPECT_TRUE(scheduler->isScheduled(&target, "service"));
            if (++steps < 2) return;
            scheduler->unschedule(&target, "service");
            EXPECT_EQ(*kept, 7);  // the running function outlives its timer
        },
        0, forever, 0);
    app.step(10);
    EXPECT_EQ(tries, 3);
    EXPECT_EQ(steps, 2);
    EXPECT_EQ(kept.use_count(), 1);
}

// Four frames of 0.1 s count as 0.3. A poll in place of a poll keeps that time and needs two more
// frames to reach 0.5. In the other cases the clock starts anew: one frame to start it and five to
// fill it, so six. The old callback must not run in any case.
TEST_F(SchedulerTest, SchedulingAKeyAgainReplacesItsTimer) {
    struct Case {
        const char* name;
        unsigned before, after;
        int firstCall;  // counted from the second scheduling, after 0.3 of 0.5 seconds
    };
    const Case cases[] = {
        {"a poll armed again still fires in time", forever, forever, 2},
        {"a pending one-shot gives way to the new one", 0, 0, 6},
        {"a one-shot in place of a poll starts anew", forever, 0, 6},
    };
    for (const Case& each : cases) {
        calls.clear();
        scheduler->schedule(&target, "key", note("old"), 0.5f, each.before, 0);
        app.step(4, 0.1f);
        scheduler->schedule(&target, "key", note("new"), 0.5f, each.after, 0);
        int frames = 0;
        // The limit keeps a timer that never fires from hanging the test.
        while (calls.empty() && frames < 20) {
            app.step(1, 0.1f);
            ++frames;
        }
        EXPECT_THAT(calls, ElementsAre("new")) << each.name;
        EXPECT_EQ(frames, each.firstCall) << each.name;
        scheduler->unscheduleAll(&target);
    }
}

struct Updated {
    std::function<void()> whenUpdated;
    void update(float) { whenUpdated(); }
};

// System priority comes before timers, other priorities after them, lower numbers first.
// Scheduling an update again moves the existing entry instead of adding a second one, so "early"
// is called once and ends up ahead of "early too".
TEST_F(SchedulerTest, OneFrameGoesFromActionsOverTimersToUpdates) {
    Updated system{[this] { calls.push_back("system"); }}, late{[this] { calls.push_back("late"); }},
        early{[this] { calls.push_back("early"); }}, early2{[this] { calls.push_back("early too"); }};
    scheduler->scheduleUpdate(&late, 1, false);
    scheduler->scheduleUpdate(&early, 2, false);
    scheduler->scheduleUpdate(&early2, -1, false);
    scheduler->scheduleUpdate(&early, -1, false);  // only changes the priority
    scheduler->scheduleUpdate(&system, Scheduler::prioritySystem, false);
    scheduler->schedule(&target, "timer", note("timer"), 0, forever, 0);
    EXPECT_THAT(callsOfNextFrame(), ElementsAre("system", "timer", "early", "early too", "late"));

    // What is unscheduled in a pass isn't called later in it; what is scheduled waits for the next one.
    system.whenUpdated = [&] {
        scheduler->unschedule(&target, "timer");
        scheduler->unscheduleUpdate(&early2);
        scheduler->schedule(&target, "new", note("new"), 0, 0, 0);
    };
    EXPECT_THAT(callsOfNextFrame(), ElementsAre("early", "late"));
    // Otherwise the hook would schedule "new" again in each further frame.
    system.whenUpdated = [] {};
    EXPECT_THAT(callsOfNextFrame(), ElementsAre("new", "early", "late"));
    // The scheduler knows these locals by address, so they must be taken out before they go;
    // early2 was removed above.
    for (Updated* each : {&system, &late, &early}) scheduler->unscheduleUpdate(each);
}

// A pause marks the entries present at that moment, not the target, so "later", scheduled after
// it, runs although the others are held. The last checks don't clear calls, which is why "later"
// still heads their lists.
TEST_F(SchedulerTest, PausingHoldsTheEntriesThatATargetHasNow) {
    // Scheduled as paused: three seconds pass without starting its clock.
    scheduler->schedule(&target, "waiting", note("waiting"), 0.1f, forever, 0, true);
    scheduler->schedule(&target, "running", note("running"), 0, forever, 0);
    app.step(3, 1);
    EXPECT_THAT(calls, ElementsAre("running", "running", "running"));
    scheduler->pauseTarget(&target);
    EXPECT_THAT(callsOfNextFrame(), ElementsAre());
    scheduler->schedule(&target, "later", note("later"), 0, 0, 0);
    EXPECT_THAT(callsOfNextFrame(), ElementsAre("later"));
    scheduler->resumeTarget(&target);
    app.step(1, 1);
    EXPECT_THAT(calls, ElementsAre("later", "running"));  // "waiting" starts its clock only now
    app.step(1, 1);
    EXPECT_THAT(calls, ElementsAre("later", "running", "waiting", "running"));
}

struct Named {
    virtual ~Named() = default;
    std::string name;
};
// Ref is the second base, so a pointer to it differs from the object's own address. Both must
// still name one target.
struct TwoBases : Named, Ref {
    int ticks = 0;
    void tick(float) { ++ticks; }
    void update(float) { ++ticks; }
};

TEST_F(SchedulerTest, ObjectsAreTheSameTargetThroughAnyOfTheirBases) {
    auto object = RefPtr<TwoBases>::adopt(new TwoBases);
    scheduler->schedule(object.get(), &TwoBases::tick, 0, forever, 0);
    scheduler->schedule(object.get(), "named", note("named"), 0, forever, 0);
    app.step();
    EXPECT_EQ(object->ticks, 1);
    EXPECT_TRUE(scheduler->isScheduled(object.get(), &TwoBases::tick));
    EXPECT_TRUE(scheduler->isScheduled(static_cast<Ref*>(object.get()), "named"));
    // Removes timers that were added through the full type, whether keyed by member function or by
    // text.
    scheduler->unscheduleAll(static_cast<Ref*>(object.get()));
    EXPECT_THAT(callsOfNextFrame(), ElementsAre());
    EXPECT_EQ(object->ticks, 1);
}

// Scheduling leaves the count at 1, so timers can't keep an object alive. Only during a call is
// the target held, long enough for the callback to write to it. Its destruction then takes along
// the second timer and the update, neither of which may be called in this or the next frame.
TEST_F(SchedulerTest, TimersNeitherHoldTheirTargetsNorOutliveThem) {
    auto object = RefPtr<TwoBases>::adopt(new TwoBases);
    TwoBases* plain = object;
    scheduler->schedule(
        plain, "last",
        [&, plain](float) {
            object = nullptr;  // the last reference goes inside the object's own timer
            plain->name = "still there until the call returns";
        },
        0, forever, 0);
    scheduler->schedule(plain, "never", note("never"), 0, forever, 0);
    scheduler->scheduleUpdate(plain, 0, false);
    EXPECT_EQ(plain->getReferenceCount(), 1u);
    app.step(2);
    // The object is gone by now, so the question is put with a bare address.
    EXPECT_FALSE(scheduler->isScheduled(static_cast<const void*>(static_cast<Ref*>(plain)), "last"));
    EXPECT_THAT(calls, ElementsAre());
}

// Four frames of 0.25 s at double speed add up to 2, while the frame clock moves on by 1. The
// first step calls the timer with no time. Zero, negative and NaN scales are refused and leave the
// 2 in place.
TEST_F(SchedulerTest, TheTimeScaleRulesEverythingButTheFrameClock) {
    float counted = 0;
    scheduler->schedule(
        &target, "sum", [&](float seconds) { counted += seconds; }, 0, forever, 0);
    app.step();
    double before = Director::getInstance()->frameClock();
    scheduler->setTimeScale(2);
    for (float refused : {0.0f, -1.0f, std::nanf("")}) scheduler->setTimeScale(refused);
    app.step(4, 0.25f);
    EXPECT_FLOAT_EQ(counted, 2);
    EXPECT_DOUBLE_EQ(Director::getInstance()->frameClock() - before, 1);
}

// Lists shrink by an action and are filled again by a timer of its length: the other way round they would
// stay empty.
TEST_F(SchedulerTest, AnActionNeverEndsAfterATimerOfItsLength) {
    for (float frame : {1.0f / 60, 1.0f / 30, 0.017f}) {
        std::map<int, int> actionEnd, timerEnd;
        int now = 0;
        for (int length = 1; length <= 400; ++length) {  // up to 20 s
            float seconds = static_cast<float>(length) * 0.05f;
            app.scene()->runAction(
                engine::Sequence::create(engine::DelayTime::create(seconds),
                                         engine::CallFunc::create([&, length] { actionEnd[length] = now; })));
            // One-shots with a key of their own each; a shared key would make every timer replace
            // the one before.
            scheduler->schedule(
                &target, std::to_string(length), [&, length](float) { timerEnd[length] = now; }, 0, 0,
                seconds);
        }
        // Ends when the timers have all fired. An action that came later than its timer would be
        // missing from actionEnd or carry a higher frame number, and the maps would differ. At
        // 1/60 s the longest length takes about 1200 frames, so 3000 is a limit for failures.
        while (timerEnd.size() < 400 && now < 3000) {
            ++now;
            app.step(1, frame);
        }
        EXPECT_EQ(actionEnd, timerEnd) << "frames of " << frame;
    }
}

}  // namespace

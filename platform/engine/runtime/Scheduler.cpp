#include "platform/engine/runtime/Scheduler.h"

#include "platform/engine/action/Action.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/Thread.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <cassert>
#include <cmath>
#include <mutex>
#include <unordered_map>
#include <vector>

namespace engine {

namespace {

// Time is counted and compared exactly as actions do it: both of one length must end in the same frame.
constexpr float kTolerance = TimedAction::tolerance;

struct Timer {
    const void* target;
    Ref* ref;
    std::string key;
    Scheduler::Callback callback;  // empty while it runs
    float interval;
    bool repeating;
    unsigned callsLeft;  // after the next one
    float countedFrom;   // what the clock showed at the previous call
    std::size_t slot;
};

// The part of a timer that is looked at every frame, kept together so that thousands of waiting ones cost
// little.
struct TimerClock {
    float elapsed;
    float wait;
    bool paused;
    bool started;      // the first look counts no time: a slow frame that built a screen uses up no delays
    unsigned wokenIn;  // the pass that resumed it last: it goes on with the next one, as actions do
    Timer* timer;      // null once unscheduled
};

struct Update {
    const void* target;
    Ref* ref;
    Scheduler::Callback callback;
    int priority;
    bool paused;
    std::size_t slot;
};

struct Target {
    std::vector<Timer*> timers;
    Update* update = nullptr;

    Timer* find(const std::string& key) const {
        for (Timer* timer : timers) {
            if (timer->key == key) return timer;
        }
        return nullptr;
    }
};

}  // namespace

struct Scheduler::Lists {
    std::unordered_map<const void*, Target> targets;
    std::vector<TimerClock> clocks;  // in scheduling order
    std::vector<Update*> updates;    // by priority, then in scheduling order; null once unscheduled
    std::size_t deadClocks = 0;
    bool updatesChanged = false;
    bool inPass = false;
    unsigned pass = 0;
    // What is being called. Null again when the call has unscheduled it.
    Timer* calledTimer = nullptr;
    Update* calledUpdate = nullptr;

    std::mutex postMutex;
    std::vector<std::function<void()>> posted;

    Target* find(const void* target) {
        auto found = targets.find(target);
        return found == targets.end() ? nullptr : &found->second;
    }

    // Callbacks may own what unschedules more when it dies. So they come out here, for the caller to drop
    // once the lists are in order again.
    Callback removeTimer(Timer* timer) {
        Target& target = targets.at(timer->target);
        target.timers.erase(std::find(target.timers.begin(), target.timers.end(), timer));
        if (target.timers.empty() && !target.update) targets.erase(timer->target);
        clocks[timer->slot].timer = nullptr;
        ++deadClocks;
        if (calledTimer == timer) calledTimer = nullptr;
        Callback callback = std::move(timer->callback);
        delete timer;
        return callback;
    }

    Callback removeUpdate(Update* update) {
        Target& target = targets.at(update->target);
        target.update = nullptr;
        if (target.timers.empty()) targets.erase(update->target);
        updates[update->slot] = nullptr;
        updatesChanged = true;
        if (calledUpdate == update) calledUpdate = nullptr;
        Callback callback = std::move(update->callback);
        delete update;
        return callback;
    }

    // Between passes only: places must not move while a pass goes through them.
    void tidy() {
        if (deadClocks > 16 + clocks.size() / 8) {
            auto isDead = [](const TimerClock& clock) { return !clock.timer; };
            clocks.erase(std::remove_if(clocks.begin(), clocks.end(), isDead), clocks.end());
            for (std::size_t i = 0; i < clocks.size(); ++i) clocks[i].timer->slot = i;
            deadClocks = 0;
        }
        if (updatesChanged) {
            updates.erase(std::remove(updates.begin(), updates.end(), nullptr), updates.end());
            std::stable_sort(updates.begin(), updates.end(),
                             [](const Update* a, const Update* b) { return a->priority < b->priority; });
            for (std::size_t i = 0; i < updates.size(); ++i) updates[i]->slot = i;
            updatesChanged = false;
        }
    }

    void runPosted() {
        std::vector<std::function<void()>> functions;
        {
            std::lock_guard lock(postMutex);
            functions.swap(posted);
        }
        for (auto& function : functions) {
            function();
            function = nullptr;  // what it held goes before the next one runs
        }
    }

    void callUpdate(Update* update, float seconds) {
        RefPtr<Ref> keptTarget(update->ref);
        calledUpdate = update;
        Callback callback = std::move(update->callback);
        callback(seconds);
        if (calledUpdate == update) update->callback = std::move(callback);
        calledUpdate = nullptr;
    }

    void callTimer(Timer* timer) {
        RefPtr<Ref> keptTarget(timer->ref);
        TimerClock& clock = clocks[timer->slot];
        float seconds = clock.elapsed - timer->countedFrom;
        // Whole intervals that were missed are dropped, the rest counts towards the next call.
        float rest = clock.elapsed - clock.wait;
        if (timer->interval > 0) {
            rest -= std::floor((rest + kTolerance) / timer->interval) * timer->interval;
        } else {
            rest = 0;
        }
        clock.elapsed = timer->countedFrom = rest;
        clock.wait = timer->interval;

        if (timer->callsLeft == 0) {
            // Gone before it runs: callbacks schedule their own key again.
            Callback callback = removeTimer(timer);
            callback(seconds);
            return;
        }
        if (timer->callsLeft != forever) --timer->callsLeft;
        calledTimer = timer;
        Callback callback = std::move(timer->callback);
        callback(seconds);
        // A callback that renewed its own timer has put another function in place.
        if (calledTimer == timer && !timer->callback) timer->callback = std::move(callback);
        calledTimer = nullptr;
    }
};

Scheduler::Scheduler() : lists(std::make_unique<Lists>()) {
    Ref::dropScheduled = [](Ref* target) {
        Director::getInstance()->getScheduler()->unscheduleAllFor(target);
    };
}

Scheduler::~Scheduler() {
    clear();
}

void Scheduler::clear() {
    timeScale = 1;
    std::vector<std::function<void()>> functions;
    {
        std::lock_guard lock(lists->postMutex);
        functions.swap(lists->posted);
    }
    functions.clear();
    while (!lists->targets.empty()) unscheduleAllFor(lists->targets.begin()->first);
    lists->tidy();
}

void Scheduler::post(std::function<void()> function) {
    std::lock_guard lock(lists->postMutex);
    lists->posted.push_back(std::move(function));
}

void Scheduler::setTimeScale(float factor) {
    if (factor > 0 && std::isfinite(factor)) timeScale = factor;
}

void Scheduler::update(float seconds) {
    assert(isMainThread());
    Lists& all = *lists;
    if (all.inPass) {
        logAssertion("The scheduler was stepped from one of its own callbacks");
        return;
    }
    all.tidy();
    all.inPass = true;
    ++all.pass;
    // What is scheduled from here on lies behind these and waits for the next pass.
    std::size_t clockCount = all.clocks.size(), updateCount = all.updates.size();

    all.runPosted();

    std::size_t next = 0;
    auto callUpdates = [&](int highestPriority) {
        for (; next < updateCount; ++next) {
            Update* update = all.updates[next];
            if (!update) continue;
            if (update->priority > highestPriority) break;
            if (!update->paused) all.callUpdate(update, seconds);
        }
    };
    callUpdates(prioritySystem);

    for (std::size_t i = 0; i < clockCount; ++i) {
        TimerClock& clock = all.clocks[i];
        if (clock.paused || !clock.timer) continue;
        if (clock.started) {
            clock.elapsed += seconds;
        } else if (clock.wokenIn == all.pass) {
            continue;
        } else {
            clock.started = true;
        }
        if (clock.elapsed + kTolerance >= clock.wait) all.callTimer(clock.timer);
    }

    callUpdates(std::numeric_limits<int>::max());
    all.inPass = false;
}

void Scheduler::scheduleUpdateCallback(const void* target, Ref* ref, Callback callback, int priority,
                                       bool paused) {
    assert(isMainThread());
    if (!target) return;
    Target& entry = lists->targets[target];
    if (entry.update) {
        if (entry.update->priority != priority) {
            entry.update->priority = priority;
            lists->updatesChanged = true;
        }
        return;
    }
    if (ref) ref->wasScheduled = true;
    entry.update = new Update{target, ref, std::move(callback), priority, paused, lists->updates.size()};
    lists->updates.push_back(entry.update);
    lists->updatesChanged = true;
}

void Scheduler::unscheduleUpdateFor(const void* target) {
    assert(isMainThread());
    Target* entry = lists->find(target);
    if (entry && entry->update) lists->removeUpdate(entry->update);
}

// There is one timer for each target and key. Scheduling it again replaces everything but the time already
// counted, which stays when the old and the new one repeat: polls are armed again and again and must still
// fire.
void Scheduler::scheduleTimer(const void* target, Ref* ref, const std::string& key, Callback callback,
                              float interval, unsigned repeat, float delay, bool paused) {
    assert(isMainThread());
    if (!target || !callback) {
        logAssertion("Timer \"%s\" without a target or a function", key.c_str());
        return;
    }
    float wait = delay > 0 ? delay : interval;
    Callback replaced;
    if (Target* entry = lists->find(target)) {
        if (Timer* timer = entry->find(key)) {
            if (timer->repeating && repeat > 0) {
                replaced = std::exchange(timer->callback, std::move(callback));
                timer->interval = interval;
                timer->callsLeft = repeat;
                lists->clocks[timer->slot].wait = wait;
                lists->clocks[timer->slot].paused = paused;
                return;
            }
            replaced = lists->removeTimer(timer);
        }
    }
    if (ref) ref->wasScheduled = true;
    Timer* timer = new Timer{target,     ref,    key, std::move(callback), interval,
                             repeat > 0, repeat, 0,   lists->clocks.size()};
    lists->clocks.push_back({0, wait, paused, false, 0, timer});
    lists->targets[target].timers.push_back(timer);
}

void Scheduler::unscheduleTimer(const void* target, const std::string& key) {
    assert(isMainThread());
    Target* entry = lists->find(target);
    if (Timer* timer = entry ? entry->find(key) : nullptr) lists->removeTimer(timer);
}

bool Scheduler::hasTimer(const void* target, const std::string& key) const {
    assert(isMainThread());
    Target* entry = lists->find(target);
    return entry && entry->find(key);
}

void Scheduler::unscheduleAllFor(const void* target) {
    assert(isMainThread());
    std::vector<Callback> dropped;
    while (Target* entry = lists->find(target)) {
        dropped.push_back(entry->update ? lists->removeUpdate(entry->update)
                                        : lists->removeTimer(entry->timers.back()));
    }
}

void Scheduler::setPaused(const void* target, bool paused) {
    assert(isMainThread());
    Target* entry = lists->find(target);
    if (!entry) return;
    for (Timer* timer : entry->timers) {
        TimerClock& clock = lists->clocks[timer->slot];
        if (clock.paused && !paused && lists->inPass) clock.wokenIn = lists->pass;
        clock.paused = paused;
    }
    if (entry->update) entry->update->paused = paused;
}

}  // namespace engine

/*
 * Picks the program's frame rate and sets it as the director's animation interval. The setters
 * store the limits and call reconfigureScheduler, which either applies a fixed rate or schedules
 * update and the two inspectors. From then on update takes the fastest registered rate within the
 * limits, and delays a fall by means of pending and hold.
 */
#include "libs/Quorvane/View/FrameRate/FrameRateManager.h"

#include "libs/Quorvane/View/FrameRate/FrameRateActionManager.h"
#include "libs/Quorvane/View/FrameRate/FrameRateNodeManager.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <set>

namespace Quorvane {
namespace {

bool dynamicForTest = false;

}  // namespace

class FrameRateManager::Private {
public:
    void reconfigureScheduler();
    void update(float seconds);

    std::set<FrameRate*> registry;
    // Both start at the director's present interval, so the rate counts as fixed until a setter
    // moves them apart.
    FrameRate minimum = FrameRate::current(), maximum = minimum;

private:
    void apply(const FrameRate& rate);

    FrameRate pending;  // a lower rate that waits
    float hold = 0;     // so many seconds more
    engine::RefPtr<FrameRateActionManager> actions;
    std::unique_ptr<FrameRateNodeManager> nodes;
};

void FrameRateManager::Private::reconfigureScheduler() {
    // Not built in the constructor: both inspectors call getInstance while they are built, and the
    // single instance must be complete by then.
    if (!actions) {
        actions = engine::RefPtr<FrameRateActionManager>::adopt(new FrameRateActionManager);
        nodes = std::make_unique<FrameRateNodeManager>();
    }
    auto* director = engine::Director::getInstance();
    director->setActionManager(actions);
    // A minimum at or above the maximum leaves no room to float. An invalid minimum counts as the
    // fastest and so ends up here too.
    const bool fixed = minimum >= maximum;
    if (fixed) {
        apply(maximum);
        pending.setInvalid();
        hold = 0;
        director->getScheduler()->unscheduleUpdate(this);
    } else {
        director->getScheduler()->scheduleUpdate(this, 0, false);
    }
    actions->enableFrameRateAdjustments(!fixed);
    nodes->enableFrameRateAdjustments(!fixed);
}

// The inspectors come later in a frame: their rates are those of the frame before.
void FrameRateManager::Private::update(float seconds) {
    FrameRate needed = minimum;
    for (const FrameRate* rate : registry) needed.increaseTo(*rate);
    needed.decreaseTo(maximum);
    if (needed < FrameRate::current()) {
        // From frames of 0.02 s to a needed 0.05 s, hold is 0.03, then 0.01, then -0.01, and the
        // third frame applies the rate. A faster need that is still below the current rate
        // replaces pending and restarts the wait; a slower one leaves pending alone while the wait
        // runs on.
        if (pending.isInvalid() || needed > pending) {
            pending = needed;
            hold = needed.getFrameDuration() - seconds;
        } else {
            hold -= seconds;
        }
        if (hold > 0) return;
        apply(pending);
    } else {
        apply(needed);
    }
    pending.setInvalid();
    hold = 0;
}

void FrameRateManager::Private::apply(const FrameRate& rate) {
    if (rate == FrameRate::current() || rate.isInvalid()) return;
    engine::Director::getInstance()->setAnimationInterval(rate.getFrameDuration());
}

FrameRateManager::FrameRateManager() : state(std::make_unique<Private>()) {}
FrameRateManager::~FrameRateManager() = default;

// Never destroyed: rates in static storage go after main has returned.
FrameRateManager* FrameRateManager::getInstance() {
    static auto* only = new FrameRateManager;
    return only;
}

bool FrameRateManager::isDynamicFrameRateSupported() {
    return dynamicForTest;
}

void FrameRateManager::supportDynamicFrameRateForTest(bool on) {
    dynamicForTest = on;
}

FrameRate FrameRateManager::getMinimumFrameRate() const {
    return state->minimum;
}

FrameRate FrameRateManager::getMaximumFrameRate() const {
    return state->maximum;
}

void FrameRateManager::setMinimumFrameRate(const FrameRate& rate) {
    if (isDynamicFrameRateSupported()) state->minimum = rate;
    state->reconfigureScheduler();
}

void FrameRateManager::setMaximumFrameRate(const FrameRate& rate) {
    state->maximum = rate;
    // Without this the minimum could stay below a raised maximum, and the rate would float.
    if (!isDynamicFrameRateSupported()) state->minimum = rate;
    state->reconfigureScheduler();
}

void FrameRateManager::setFixedFrameRate(const FrameRate& rate) {
    state->minimum = state->maximum = rate;
    state->reconfigureScheduler();
}

void FrameRateManager::add(FrameRate* rate) {
    // The flag makes the rate's destructor call remove, so the set keeps no pointer to a dead
    // object.
    rate->registered = true;
    state->registry.insert(rate);
}

void FrameRateManager::remove(FrameRate* rate) {
    rate->registered = false;
    state->registry.erase(rate);
}

}  // namespace Quorvane

/*
 * Turns real time into recovered points with two scheduled callbacks per timer. The slower one
 * compares the player's count with its maximum and switches the faster one on or off; the faster
 * one adds whole seconds to the elapsed figure and trades each full interval for a point. The
 * figures stay in the player model and are read anew through member pointers; only the last clock
 * reading is kept here.
 */
#include "Classes/models/Player/RecoveryTimer.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "platform/engine/base/Clock.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <limits>

using engine::Scheduler;

namespace {

Scheduler* scheduler() {
    return engine::Director::getInstance()->getScheduler();
}

}  // namespace

void RecoveryTimer::start() {
    if (scheduler()->isScheduled(this, &RecoveryTimer::monitor)) return;
    scheduler()->schedule(this, &RecoveryTimer::monitor, 0.2f, Scheduler::forever, 0);
}

bool RecoveryTimer::isRunning() const {
    return scheduler()->isScheduled(this, Scheduler::memberKey(&RecoveryTimer::tick));
}

void RecoveryTimer::startTimer() {
    if (isRunning()) return;
    // Time before this moment is not credited. The check above matters because monitor calls this
    // five times a second: a new reference each time would keep a whole second from passing.
    reference = engine::systemTime();
    scheduler()->schedule(this, &RecoveryTimer::tick, 0.1f, Scheduler::forever, 0);
}

void RecoveryTimer::stopTimer() {
    scheduler()->unschedule(this, &RecoveryTimer::tick);
}

void RecoveryTimer::monitor(float) {
    PlayerModel* player = My::player();
    if ((player->*fields.count)() >= (player->*fields.maximum)() || (player->*fields.interval)() < 1) {
        stopTimer();
        (player->*fields.setElapsed)(0);
    } else {
        startTimer();
    }
}

void RecoveryTimer::tick(float) {
    std::int64_t now = engine::systemTime(), seconds = (now - reference) / 1000000;
    // Leaving the reference alone lets fractions add up over several ticks: 0.4 s stays pending
    // until a full second is reached.
    if (now >= reference && seconds < 1) return;
    reference = now;
    if (seconds < 1) return;  // the clock was set back: count from here

    PlayerModel* player = My::player();
    std::int64_t room = std::numeric_limits<int>::max() - std::max(0, (player->*fields.elapsed)());
    (player->*fields.addElapsed)(static_cast<int>(std::min(seconds, room)));
    int interval = (player->*fields.interval)();
    if (interval < 1) return;
    // With interval 300, count 3 and 650 elapsed, a maximum of 10 gives count 5 and leaves 50; a
    // maximum of 4 gives one point, then 350 % 300 leaves 50.
    while ((player->*fields.elapsed)() >= interval) {
        int count = (player->*fields.count)(), maximum = (player->*fields.maximum)();
        if (count >= maximum) {
            // However long the player was away, the rest goes at once.
            (player->*fields.setElapsed)((player->*fields.elapsed)() % interval);
            break;
        }
        (player->*fields.setElapsed)((player->*fields.elapsed)() - interval);
        (player->*fields.setCount)(count + 1);
    }
}

// The order must follow Fields: maximum, interval and elapsed share one type, as do the setters,
// so a swap would still compile.
EnergyTimer::EnergyTimer()
    : RecoveryTimer({&PlayerModel::getEnergy, &PlayerModel::setEnergy, &PlayerModel::getEnergyMax,
                     &PlayerModel::getEnergyTimerMax, &PlayerModel::getEnergyTimerElapsed,
                     &PlayerModel::setEnergyTimerElapsed, &PlayerModel::addEnergyTimerElapsed}) {}

EnergyTimer* EnergyTimer::getInstance() {
    static auto* timer = new EnergyTimer;
    return timer;
}

RaidTicketTimer::RaidTicketTimer()
    : RecoveryTimer({&PlayerModel::getRaidQuestTickets, &PlayerModel::setRaidQuestTickets,
                     &PlayerModel::getRaidQuestTicketsMax, &PlayerModel::getRaidQuestTicketsRecoveryTime,
                     &PlayerModel::getRaidQuestTicketTimerElapsed,
                     &PlayerModel::setRaidQuestTicketTimerElapsed,
                     &PlayerModel::addRaidQuestTicketTimerElapsed}) {}

RaidTicketTimer* RaidTicketTimer::getInstance() {
    static auto* timer = new RaidTicketTimer;
    return timer;
}

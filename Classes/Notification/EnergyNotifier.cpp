/*
 * Schedules a local notification for the moment the player's energy will be full, and cancels it
 * when the energy is full already or the switch is turned off. One fixed id lets scheduling and
 * cancelling speak of the same notice.
 */
#include "Classes/Notification/EnergyNotifier.h"

#include "Classes/Notification/NotificationSwitch.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Notification/LocalNotificationWrapper.h"
#include "libs/Quorvane/Text/Localized.h"

#include <cmath>

using Quorvane::LocalNotificationWrapper;

namespace {

constexpr int kId = 100;
constexpr NotificationSwitch kSwitch("ENERGY_PUSH_ENABLED");

}  // namespace

bool EnergyNotifier::isEnabled() {
    return kSwitch.isOn();
}

void EnergyNotifier::setEnabled(bool enabled) {
    // The switch is stored first, since subscribe reads it and would otherwise return at once.
    kSwitch.set(enabled);
    enabled ? subscribe() : unsubscribe();
}

void EnergyNotifier::subscribe() {
    if (!isEnabled()) return;
    const PlayerModel* player = My::player();
    int missing = player->getEnergyMax() - player->getEnergy();
    if (missing <= 0) return unsubscribe();
    int interval = player->getEnergyTimerMax();
    // The running interval counts only for what is left of it. With 3 points missing, 180 seconds
    // for each and 60 elapsed, this is 2 x 180 + 120 = 480.
    int seconds = (missing - 1) * interval + (interval - player->getEnergyTimerElapsed());
    // A resource update interrupts the game anyway.
    auto update = Quorvane::MyBase::application()->getResourceUpdateSchedule();
    if (seconds > std::fabs(update.getTimeSpanIn(Quorvane::TimeUnits::Seconds))) return;
    LocalNotificationWrapper::send(Quorvane::Localized::textOf("EnergyNotifier", "MESSAGE"), seconds, kId);
}

void EnergyNotifier::unsubscribe() {
    LocalNotificationWrapper::cancel(kId);
}

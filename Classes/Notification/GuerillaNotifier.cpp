/*
 * Schedules a local notification for the start of each available quest's current and next window,
 * and can cancel them again. No ids are kept: unsubscribe works them out anew from the dates of
 * the quests available then.
 */
#include "Classes/Notification/GuerillaNotifier.h"

#include "Classes/Notification/NotificationSwitch.h"
#include "Classes/Notification/Openings.h"
#include "Classes/models/Quest/Area/GuerillaAreaModel.h"
#include "libs/Quorvane/Notification/LocalNotificationWrapper.h"
#include "libs/Quorvane/Text/Localized.h"

using Quorvane::DateTime;
using Quorvane::LocalNotificationWrapper;

namespace {

constexpr NotificationSwitch kSwitch("GUERILLA_PUSH_ENABLED");

}  // namespace

bool GuerillaNotifier::isEnabled() {
    return kSwitch.isOn();
}

void GuerillaNotifier::setEnabled(bool enabled) {
    // Stored before subscribe, which does nothing while the switch is off.
    kSwitch.set(enabled);
    enabled ? subscribe() : unsubscribe();
}

void GuerillaNotifier::subscribe() {
    if (!isEnabled()) return;
    std::string message = Quorvane::Localized::textOf("GuerillaNotifier", "MESSAGE");
    for (const auto& [id, date] : Openings::byId(getStartDateTimes())) {
        LocalNotificationWrapper::send(message, date, id);
    }
}

void GuerillaNotifier::unsubscribe() {
    for (const DateTime& date : getStartDateTimes()) LocalNotificationWrapper::cancel(createId(date));
}

std::vector<DateTime> GuerillaNotifier::getStartDateTimes() {
    return getStartDateTimes(GuerillaAreaModel::getAvailableAreas());
}

std::vector<DateTime> GuerillaNotifier::getStartDateTimes(const Areas& areas) {
    std::vector<DateTime> dates;
    for (GuerillaAreaModel* area : areas) {
        dates.push_back(area->getStart());
        // One minute past the end lies outside the current window, so asking from there yields the
        // following one. For a window that ends at 12:00 the question is put for 12:01.
        dates.push_back(area->getStart(area->getEnd().addMinutes(1)));
    }
    return dates;
}

int GuerillaNotifier::createId(const DateTime& date) {
    return Openings::createId(date);
}

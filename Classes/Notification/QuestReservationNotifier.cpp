/*
 * Schedules one notice for each opening time of the reminded quests, and cancels them again.
 * Openings reduces the dates to one for each id; the message then names the quest if the date has
 * just one, or gives their number. The switch holds back sending only, while cancelling works
 * whether it is on or off. Ids are computed from the date both times, so none are stored.
 */
#include "Classes/Notification/QuestReservationNotifier.h"

#include "Classes/Notification/NotificationSwitch.h"
#include "Classes/Notification/Openings.h"
#include "libs/Quorvane/Notification/LocalNotificationWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"

using Quorvane::DateTime;
using Quorvane::Localized;
using Quorvane::LocalNotificationWrapper;

namespace {

constexpr const char* kSection = "QuestReservationNotifier";
constexpr int kFirstId = 100000000;  // beyond the ids of quests with short windows
constexpr int kAllQuests = -1;
constexpr NotificationSwitch kSwitch("QUEST_RESERVATION_PUSH_ENABLED");

}  // namespace

bool QuestReservationNotifier::isEnabled() {
    return kSwitch.isOn();
}

void QuestReservationNotifier::setEnabled(bool enabled) {
    // Written before subscribe, which checks the switch and would otherwise do nothing.
    kSwitch.set(enabled);
    enabled ? subscribe(kAllQuests) : unsubscribe(kAllQuests);
}

void QuestReservationNotifier::subscribe(int areaId) {
    subscribe(PushNotificationQuestScheduleModel::getAllQuestSchedulesByDate(areaId));
}

void QuestReservationNotifier::subscribe(const Schedules& schedules) {
    if (!isEnabled()) return;
    std::vector<DateTime> dates;
    for (const auto& [date, quests] : schedules) {
        // A date without quests could otherwise win a shared id from one that has some, and be
        // announced with a count of 0.
        if (!quests.empty()) dates.push_back(date);
    }
    for (const auto& [id, date] : Openings::byId(dates)) {
        // byId hands back only dates it was given, and those are keys of schedules, so the lookup
        // finds its entry.
        const auto& quests = schedules.at(date);
        std::string message = quests.size() == 1
                                  ? Quorvane::String::format(quests.front()->getQuestName(),
                                                             Localized::textOf(kSection, "MESSAGE_SINGLE"))
                                  : Quorvane::Number::format(static_cast<int>(quests.size()),
                                                             Localized::textOf(kSection, "MESSAGE_MULTI"));
        LocalNotificationWrapper::send(message, date, createId(date));
    }
}

void QuestReservationNotifier::unsubscribe(int areaId) {
    unsubscribe(areaId, PushNotificationQuestScheduleModel::getAllQuestSchedulesByDate(areaId));
}

void QuestReservationNotifier::unsubscribe(int areaId, const Schedules& schedules) {
    for (const auto& [date, quests] : schedules) {
        // An id below 1, such as kAllQuests, matches each date; otherwise one of the date's quests
        // must bear the id.
        bool isConcerned =
            areaId < 1 || std::any_of(quests.begin(), quests.end(),
                                      [areaId](const auto* quest) { return quest->getQuestId() == areaId; });
        if (isConcerned) LocalNotificationWrapper::cancel(createId(date));
    }
}

int QuestReservationNotifier::createId(const DateTime& date) {
    // The 5th at 12:00:00 gives 105120000. The highest, the 31st at 23:59:59, gives 131235959 and
    // still fits an int.
    return kFirstId + Openings::createId(date);
}

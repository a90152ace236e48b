#pragma once

#include "Classes/models/Quest/PushNotificationQuestScheduleModel.h"

// Tells the player when quests open that they asked to be reminded of.
class QuestReservationNotifier {
public:
    using Schedules = PushNotificationQuestScheduleModel::SchedulesByDate;

    static bool isEnabled();
    static void setEnabled(bool enabled);

    // Of every reminder, whatever the quest.
    static void subscribe(int areaId);
    static void subscribe(const Schedules& schedules);
    // Of the quest's reminder as it is stored; below 1, of all.
    static void unsubscribe(int areaId);
    static void unsubscribe(int areaId, const Schedules& schedules);

    static int createId(const Quorvane::DateTime& date);
};

#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Vector.h"

#include <map>
#include <string>

// The player's wish to be told when a quest opens.
class PushNotificationQuestScheduleModel : public Quorvane::ModelBase {
public:
    using SchedulesByDate = std::map<Quorvane::DateTime, engine::Vector<PushNotificationQuestScheduleModel*>>;

    static PushNotificationQuestScheduleModel* create();
    // All of them by the openings they stand for, whatever the quest.
    static SchedulesByDate getAllQuestSchedulesByDate(int) { return {}; }

    int getQuestId() const { return questId; }
    void setQuestId(int id) { questId = id; }
    const std::string& getQuestName() const { return questName; }
    void setQuestName(const std::string& name) { questName = name; }

private:
    int questId = 0;
    std::string questName;
};

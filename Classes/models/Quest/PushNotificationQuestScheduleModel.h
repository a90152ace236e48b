#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Vector.h"

#include <map>
#include <string>
#include <vector>

// Of which openings the player wants to be told.
enum class QuestPushStatus { NotSet, Next, Repeat };

// The player's wish to be told when a quest opens. Kept on this device, with the opening that it stands for.
class PushNotificationQuestScheduleModel : public Quorvane::ModelBase {
public:
    using SchedulesByDate = std::map<Quorvane::DateTime, engine::Vector<PushNotificationQuestScheduleModel*>>;

    static PushNotificationQuestScheduleModel* create();
    // As it is stored, brought up to date; else `NotSet`.
    static PushNotificationQuestScheduleModel* create(int questId);
    static engine::Vector<PushNotificationQuestScheduleModel*> getAllQuestSchedules();  // by quest
    // All of them by the openings they stand for, whatever the quest.
    static SchedulesByDate getAllQuestSchedulesByDate(int questId);

    bool load();
    bool save();
    bool deleteData();
    static bool deleteFromDB();  // all of them

    // ---- When the quest opens and closes; 1970 for what has no such times ----
    Quorvane::DateTime getStartDate() const;  // of what runs, else of the next time
    Quorvane::DateTime getRecentStartDate() const;
    Quorvane::DateTime getEndDate() const;
    static std::vector<Quorvane::DateTime> getStartDateTimes(int questId);
    // What was asked for one opening ends with it.
    bool updateSchedule();

    static QuestPushStatus toStatus(int value);

    int getQuestId() const { return questId; }
    void setQuestId(int id) { questId = id; }
    const std::string& getQuestName() const { return questName; }
    void setQuestName(const std::string& name) { questName = name; }
    QuestPushStatus getQuestPushStatus() const { return status; }
    void setQuestPushStatus(QuestPushStatus value) { status = value; }
    int getQuestSession() const { return session; }  // 1: that opening has come
    void setQuestSession(int value) { session = value; }
    Quorvane::DateTime getUpdateDate() const { return updateDate; }
    void setUpdateDate(const Quorvane::DateTime& date) { updateDate = date; }

private:
    int questId = 0;
    std::string questName;
    QuestPushStatus status = QuestPushStatus::NotSet;
    int session = 0;
    Quorvane::DateTime updateDate = Quorvane::DateTime::min();
};

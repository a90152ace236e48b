#pragma once

#include "Classes/models/Mission/MissionCriteria.h"
#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/Vector.h"

#include <set>
#include <string>
#include <vector>

class GiftItemModel;
class MissionTable;
namespace Quorvane {
class SQLiteManager;
}

enum class MissionType { Normal = 0, Daily = 2, Weekly = 3 };
enum class MissionState { Upcoming, New, Checked, Completed, Received, Expired };

// A task with a reward, and how far the player is with it. The server decides on progress and completion.
//
// `MissionTable` knows the tables. Missions of a kind are numbered apart from those of another.
class MissionModel : public Quorvane::ModelBase {
public:
    class Category;  // a page of missions: MissionCategory.h

    static MissionModel* create();
    // The player's, by the number of his record. Null when there is none.
    static MissionModel* create(int playerMissionId);
    // As it stands in the master data, without progress. Null when there is none.
    static MissionModel* createFromId(int missionId);
    // The player's normal missions, and all there are with his progress; of one category, or with -1 of all.
    static engine::Vector<MissionModel*> getMissions(int categoryId);
    static engine::Vector<MissionModel*> getAllStateMissions(int categoryId);
    // Deletes the player's records that aren't to be kept.
    static void cleanup(const std::set<int>& keep);

    bool save();
    virtual bool replaceValues(Quorvane::SQLiteManager* db);

    int getMissionId() const { return missionId; }
    void setMissionId(int value) { missionId = value; }
    int getPlayerMissionId() const { return playerMissionId; }  // -1: not the player's
    void setPlayerMissionId(int value) { playerMissionId = value; }
    MissionType getType() const { return type; }
    void setType(MissionType value) { type = value; }
    int getPriority() const { return priority; }  // the lowest comes first
    void setPriority(int value) { priority = value; }

    int getCategoryId() const { return categoryId; }
    void setCategoryId(int value) { categoryId = value; }
    // Read at the first question. Null when the master data lack it.
    Category* getCategory();
    void setCategory(Category* value);

    const std::string& getTitle() const { return title; }
    void setTitle(const std::string& text) { title = text; }
    const std::string& getDescription() const { return description; }
    void setDescription(const std::string& text) { description = text; }
    const std::string& getMessage() const { return message.empty() ? description : message; }
    void setMessage(const std::string& text) { message = text; }
    // Pictures of its dialog, before and after.
    const std::string& getDialogFilename() const { return dialogFilename; }
    void setDialogFilename(const std::string& text) { dialogFilename = text; }
    const std::string& getCompleteDialogFilename() const { return completeDialogFilename; }
    void setCompleteDialogFilename(const std::string& text) { completeDialogFilename = text; }

    UnlockCriterionType getUnlockCriterionType() const { return unlockCriterionType; }
    void setUnlockCriterionType(UnlockCriterionType value) { unlockCriterionType = value; }
    const std::string& getUnlockCriterionValue() const { return unlockCriterionValue; }
    void setUnlockCriterionValue(const std::string& text) { unlockCriterionValue = text; }
    AchievementCriterionType getAchievementCriterionType() const { return achievementCriterionType; }
    void setAchievementCriterionType(AchievementCriterionType value) { achievementCriterionType = value; }
    const std::string& getAchievementCriterionValue() const { return achievementCriterionValue; }
    void setAchievementCriterionValue(const std::string& text) { achievementCriterionValue = text; }
    int getNextId() const { return nextId; }
    void setNextId(int value) { nextId = value; }

    long long getProgress() const { return progress; }
    void setProgress(long long value) { progress = value; }
    long long getProgressMax() const { return progressMax; }
    void setProgressMax(long long value) { progressMax = value; }

    // By its dates and the server's clock.
    MissionState getStatus() const;
    bool isActive() const;  // there is still something to do
    // Unlimited: not yet, or without end.
    const Quorvane::DateTime& getBeginDate() const { return beginDate; }
    void setBeginDate(const Quorvane::DateTime& date) { beginDate = date; }
    const Quorvane::DateTime& getExpiredDate() const { return expiredDate; }
    void setExpiredDate(const Quorvane::DateTime& date) { expiredDate = date; }
    const Quorvane::DateTime& getCheckedDate() const { return checkedDate; }
    void setCheckedDate(const Quorvane::DateTime& date) { checkedDate = date; }
    const Quorvane::DateTime& getCompletedDate() const { return completedDate; }
    void setCompletedDate(const Quorvane::DateTime& date) { completedDate = date; }
    const Quorvane::DateTime& getReceivedDate() const { return receivedDate; }
    void setReceivedDate(const Quorvane::DateTime& date) { receivedDate = date; }
    const Quorvane::DateTime& getReceiveExpiredDate() const { return receiveExpiredDate; }
    void setReceiveExpiredDate(const Quorvane::DateTime& date) { receiveExpiredDate = date; }

    // The rewards, read at the first question; and the picture for them all that daily missions have.
    engine::Vector<GiftItemModel*>& getAchievements();
    std::string getAchievementIcon();
    void setAchievementIcon(const std::string& text) { achievementIcon = text; }
    virtual bool loadAchievements();  // false when the master data have none

    static UnlockCriterionType toUnlockCriterionType(const std::string& text);
    static AchievementCriterionType toAchievementCriterionType(const std::string& text);
    // From a row as `MissionTable` reads them, of 24 columns.
    static void copyValues(const std::vector<std::string>& row, MissionModel* mission);

protected:
    MissionModel();
    ~MissionModel() override;
    virtual const MissionTable& table() const;

private:
    int missionId = 0, playerMissionId = -1, categoryId = 0, priority = 0, nextId = 0;
    engine::RefPtr<Category> category;
    MissionType type = MissionType::Normal;
    std::string title, description, message, dialogFilename, completeDialogFilename;
    UnlockCriterionType unlockCriterionType = UnlockCriterionType::None;
    AchievementCriterionType achievementCriterionType = AchievementCriterionType::None;
    std::string unlockCriterionValue, achievementCriterionId, achievementCriterionValue;
    engine::Vector<GiftItemModel*> achievements;
    std::string achievementIcon;
    long long progress = 0, progressMax = 0;
    Quorvane::DateTime beginDate = Quorvane::DateTime::unlimited();
    Quorvane::DateTime expiredDate = Quorvane::DateTime::unlimited();
    Quorvane::DateTime checkedDate = Quorvane::DateTime::unlimited();
    Quorvane::DateTime completedDate = Quorvane::DateTime::unlimited();
    Quorvane::DateTime receivedDate = Quorvane::DateTime::unlimited();
    Quorvane::DateTime receiveExpiredDate = Quorvane::DateTime::unlimited();
};

/*
 * Holds one mission with the player's progress in it, and derives its state from its dates. The
 * lookups go to the normal MissionTable, while saving and the rewards go through table(), which
 * names the storage for the mission's kind. Rows become models in copyValues; category and rewards
 * are fetched when first asked for and then kept. No state is stored: getStatus compares the dates
 * with the clock at each call, so the answer can change without the model being touched.
 */
#include "Classes/models/Mission/MissionModel.h"

#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Mission/MissionCategory.h"
#include "Classes/models/Mission/MissionTable.h"
#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/String.h"

using Quorvane::DateTime;

MissionModel::MissionModel() = default;
MissionModel::~MissionModel() = default;

const MissionTable& MissionModel::table() const {
    return MissionTable::normal();
}

MissionModel* MissionModel::create() {
    auto* model = new MissionModel;
    model->autorelease();
    return model;
}

MissionModel* MissionModel::create(int playerMissionId) {
    return MissionTable::normal().findRecord(playerMissionId);
}

MissionModel* MissionModel::createFromId(int missionId) {
    return MissionTable::normal().findMission(missionId);
}

engine::Vector<MissionModel*> MissionModel::getMissions(int categoryId) {
    return MissionTable::normal().records(categoryId);
}

engine::Vector<MissionModel*> MissionModel::getAllStateMissions(int categoryId) {
    return MissionTable::normal().missions(categoryId);
}

void MissionModel::cleanup(const std::set<int>& keep) {
    MissionTable::normal().cleanup(keep);
}

// The cells are read in turn, so this order must match the columns of the query that delivers the
// row. A read left out or added shifts all that follow.
void MissionModel::copyValues(const std::vector<std::string>& values, MissionModel* mission) {
    RowReader row(values);
    // Stands for what hasn't happened or has no limit. Being later than the present, it fails the
    // `<= now` tests in getStatus, and isDone compares with it to learn whether a mission was
    // completed.
    const DateTime never = DateTime::unlimited();
    mission->playerMissionId = row.number();
    mission->missionId = row.number();
    mission->beginDate = row.date(never);
    mission->expiredDate = row.date(never);
    mission->completedDate = row.date(never);
    mission->checkedDate = row.date(never);
    mission->receivedDate = row.date(never);
    mission->receiveExpiredDate = row.date(never);
    mission->progress = row.wholeReal();
    mission->progressMax = row.wholeReal();
    const std::string& type = row.text();
    // A word other than these two, an empty one included, makes a normal mission.
    mission->type = type == "daily"    ? MissionType::Daily
                    : type == "weekly" ? MissionType::Weekly
                                       : MissionType::Normal;
    mission->priority = row.number();
    mission->categoryId = row.number();
    mission->unlockCriterionType = toUnlockCriterionType(row.text());
    mission->unlockCriterionValue = row.text();
    mission->achievementCriterionId = row.text();
    mission->achievementCriterionType = toAchievementCriterionType(row.text());
    mission->achievementCriterionValue = row.text();
    mission->nextId = row.number();
    mission->title = row.text();
    mission->description = row.text();
    mission->message = row.text();
    mission->dialogFilename = row.text();
    mission->completeDialogFilename = row.text();
}

bool MissionModel::save() {
    return replaceValues(Quorvane::SQLiteManager::getInstance());
}

bool MissionModel::replaceValues(Quorvane::SQLiteManager* db) {
    return table().save(db, this);
}

// Kept after the first successful lookup; if there is no such category, each call looks again. A
// category given to setCategory takes precedence over the lookup.
MissionModel::Category* MissionModel::getCategory() {
    if (!category) category = Category::createFromId(categoryId);
    return category;
}

void MissionModel::setCategory(Category* value) {
    category = value;
}

// The order of the tests decides, as several dates may have passed. Take a mission completed at
// 10:00 that expired at 12:00, with its reward on offer until 20:00. At 13:00 it is Completed,
// because completion is tested before expiredDate; at 21:00 it is Expired, because
// receiveExpiredDate comes before both. Once received it stays Received, whatever runs out later.
MissionState MissionModel::getStatus() const {
    auto now = DateTime::now(true);
    if (beginDate > now) return MissionState::Upcoming;
    if (receivedDate <= now) return MissionState::Received;
    if (receiveExpiredDate <= now) return MissionState::Expired;
    if (completedDate <= now) return MissionState::Completed;
    if (expiredDate <= now) return MissionState::Expired;
    return checkedDate <= now ? MissionState::Checked : MissionState::New;
}

bool MissionModel::isActive() const {
    const MissionState state = getStatus();
    return state == MissionState::New || state == MissionState::Checked;
}

// A mission without rewards is looked up again at each call, as an empty list also means not
// loaded yet.
engine::Vector<GiftItemModel*>& MissionModel::getAchievements() {
    if (achievements.empty()) loadAchievements();
    return achievements;
}

std::string MissionModel::getAchievementIcon() {
    if (achievements.empty()) loadAchievements();
    return achievementIcon;
}

// False means that the table has no reward rows; the list and the icon are then left as they were.
// True doesn't promise a reward, since rows of an unknown type are passed over.
bool MissionModel::loadAchievements() {
    const auto rows = table().rewardsOf(missionId);
    if (rows.empty()) return false;
    achievements.clear();
    for (const auto& values : rows) {
        RowReader row(values);
        const std::string& kind = row.text();
        GiftItemModel::Numbers numbers;
        // The numbers are filled in the order of the columns, so this list mustn't be sorted
        // otherwise.
        for (int* number : {&numbers.value, &numbers.count, &numbers.level, &numbers.hpPlus,
                            &numbers.attackPlus, &numbers.defensePlus, &numbers.healPlus, &numbers.skillLevel,
                            &numbers.bug, &numbers.potentialPoints})
            *number = row.number();
        GiftItemModel* reward = GiftItemModel::create();
        reward->initItem(kind, numbers);
        if (reward->getType() != GiftType::None) achievements.pushBack(reward);
        const std::string& group = row.text();
        // Each row with a group sets the icon anew, so the last such row decides, even if its
        // reward was passed over.
        if (!group.empty()) achievementIcon = Quorvane::String::format(group, "mission_ico_%s.png");
    }
    return true;
}

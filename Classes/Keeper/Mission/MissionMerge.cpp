#include "Classes/Keeper/Mission/MissionMerge.h"

#include "Classes/models/Mission/DailyMissionModel.h"
#include "Classes/models/Mission/MissionCategory.h"
#include "Classes/models/Mission/WeeklyMissionModel.h"
#include "libs/Quorvane/Storage/Transaction.h"

#include <algorithm>
#include <map>

using Quorvane::DateTime;
using Quorvane::Fields;

namespace {

struct Kind {
    const char* name;
    MissionModel* (*create)(int playerMissionId);
    MissionModel* (*createFromId)(int missionId);
    void (*cleanup)(const std::set<int>& keep);
};
constexpr Kind kKinds[] = {
    {"normal", MissionModel::create, MissionModel::createFromId, MissionModel::cleanup},
    {"daily", DailyMissionModel::create, DailyMissionModel::createFromId, DailyMissionModel::cleanup},
    {"weekly", WeeklyMissionModel::create, WeeklyMissionModel::createFromId, WeeklyMissionModel::cleanup},
};

void update(MissionModel* mission, const Fields& entry) {
    auto date = [&](const char* name) { return DateTime::fromString(entry.text(name)); };
    mission->setPlayerMissionId(entry.number("player_mission_id"));
    mission->setBeginDate(date("begin_date"));
    mission->setExpiredDate(date("expired_date"));
    // It may have been seen here, or on another device.
    mission->setCheckedDate(std::min(mission->getCheckedDate(), date("checked_date")));
    mission->setCompletedDate(date("completed_date"));
    mission->setReceivedDate(date("received_date"));
    mission->setReceiveExpiredDate(date("receive_expired_date"));
    mission->setProgress(entry.bigNumber("conditions"));
    mission->setProgressMax(entry.bigNumber("required_count"));
}

bool isGuideMission(MissionModel* mission) {
    const MissionModel::Category* category = mission->getCategory();
    return category && category->getType() == MissionCategoryType::Guide;
}

// All at one query: hundreds of missions share a few.
using Categories = std::map<int, engine::RefPtr<MissionModel::Category>>;

Categories loadCategories() {
    Categories categories;
    for (auto* category : MissionModel::Category::getCategories(-1, MissionCategoryType::None))
        categories[category->getId()] = category;
    return categories;
}

void merge(const Kind& kind, const Fields& entry, bool canReview, const Categories& categories,
           MissionMerge& merged) {
    MissionModel* mission = kind.create(entry.number("player_mission_id"));
    const bool isKnown = mission;
    if (!isKnown) mission = kind.createFromId(entry.number("mission_id"));
    if (!mission || mission->getAchievements().empty()) return;

    if (const auto found = categories.find(mission->getCategoryId()); found != categories.end())
        mission->setCategory(found->second);
    const bool wasCompleted = mission->getStatus() == MissionState::Completed;
    const long long oldProgress = mission->getProgress();
    update(mission, entry);
    mission->save();
    if (mission->getAchievementCriterionType() == AchievementCriterionType::ReviewCompleted && !canReview)
        return;
    merged.missions.pushBack(mission);

    if (!isKnown) return;
    const bool isCompleted = !wasCompleted && mission->getStatus() == MissionState::Completed;
    const bool hasAdvanced =
        mission->getType() == MissionType::Normal && mission->getProgress() != oldProgress;
    if (!isCompleted && !hasAdvanced) return;
    const bool isGuide = isGuideMission(mission);
    if (hasAdvanced && isGuide)
        merged.advancedGuideMissions.pushBack(mission);
    else if (isCompleted && !(isGuide && mission->getType() != MissionType::Normal))
        merged.completed.pushBack(mission);
}

}  // namespace

MissionMerge mergeMissions(const Fields& answer, bool canReview) {
    MissionMerge merged;
    const Categories categories = loadCategories();
    Quorvane::Transaction writes;
    for (const Kind& kind : kKinds) {
        if (!answer.isMap(kind.name)) continue;
        std::set<int> seen;
        for (const auto& [name, list] : answer.members(kind.name)) {
            for (const Fields& entry : list.list()) {
                seen.insert(entry.number("player_mission_id"));
                merge(kind, entry, canReview, categories, merged);
            }
        }
        kind.cleanup(seen);
    }
    writes.commit();
    return merged;
}

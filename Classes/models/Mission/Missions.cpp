/*
 * Filters the player's missions by type, state, criterion or category, and walks through the guide
 * missions level by level. The filters read `missions` and return new lists, while the guide
 * methods load theirs from the guide categories and don't look at `missions`.
 * `ofGuideMissionsSortedByLevel` fills `levels` once, and the methods that walk the levels call it
 * first. Until `clearCache` they go on using the same models, though each call asks these for
 * their status again.
 */
#include "Classes/models/Mission/Missions.h"

#include "Classes/models/Quest/Stage/StageModel.h"
#include "platform/engine/base/SortByKey.h"

#include <algorithm>
#include <cstdlib>

using List = engine::Vector<MissionModel*>;

namespace {

// Keeps the order of the list and skips null entries, so the tests can use the pointer unchecked.
// The models are shared with the source, not copied.
template <class Test>
List those(const List& missions, Test test) {
    List found;
    for (MissionModel* mission : missions) {
        if (mission && test(mission)) found.pushBack(mission);
    }
    return found;
}

bool isDone(const MissionModel* mission) {
    const MissionState state = mission->getStatus();
    return state == MissionState::Completed || state == MissionState::Received;
}

// Unlike `isDone` this leaves out Received: an exam whose reward has been taken is closed.
bool isOpenExam(const MissionModel* mission) {
    return mission->isActive() || mission->getStatus() == MissionState::Completed;
}

}  // namespace

List Missions::of(MissionType type) const {
    return those(missions, [&](const MissionModel* mission) { return mission->getType() == type; });
}

List Missions::of(MissionState state) const {
    return those(missions, [&](const MissionModel* mission) { return mission->getStatus() == state; });
}

List Missions::of(MissionType type, MissionState state) const {
    return those(of(type), [&](const MissionModel* mission) { return mission->getStatus() == state; });
}

List Missions::of(AchievementCriterionType type, const std::string& value) const {
    return those(missions, [&](const MissionModel* mission) {
        return mission->getAchievementCriterionType() == type &&
               mission->getAchievementCriterionValue() == value;
    });
}

List Missions::of(MissionCategoryType type) const {
    // Missions share their categories, so that each is looked up once.
    std::map<int, MissionModel::Category*> categories;
    // The first mission of a category looks it up, and later ones are given the result. A category
    // that is lacking is remembered as null, and its missions are left out.
    return those(missions, [&](MissionModel* mission) {
        const auto found = categories.find(mission->getCategoryId());
        if (found != categories.end())
            mission->setCategory(found->second);
        else
            categories[mission->getCategoryId()] = mission->getCategory();
        MissionModel::Category* category = categories[mission->getCategoryId()];
        return category && category->getType() == type;
    });
}

List Missions::of(MissionCategoryType type, MissionState state) const {
    return those(of(type), [&](const MissionModel* mission) { return mission->getStatus() == state; });
}

List Missions::of(MissionCategoryType type, AchievementCriterionType criterion) const {
    return those(of(type), [&](const MissionModel* mission) {
        return mission->getAchievementCriterionType() == criterion;
    });
}

bool Missions::hasActiveGuideMission() {
    for (auto* category : MissionModel::Category::createCategoriesFromType(MissionCategoryType::Guide)) {
        for (const MissionModel* mission : category->getMissions()) {
            // The first mission in another state than Received settles the answer. Without guide
            // categories it is false.
            if (mission->getStatus() != MissionState::Received) return true;
        }
    }
    return false;
}

Missions::Levels Missions::ofGuideMissionsSortedByLevel() {
    // An empty result doesn't count as cached, so without guide categories each call reads the
    // tables again.
    if (!levels.empty()) return levels;
    // The categories come the other way round: the last level has the highest priority.
    const auto categories = MissionModel::Category::createCategoriesFromType(MissionCategoryType::Guide);
    // Counted down: of three categories the first becomes level 3 and the last level 1. A category
    // without missions still takes up its number.
    int level = static_cast<int>(categories.size());
    for (auto* category : categories) {
        List list = category->getAllStateMissions();
        engine::sortByKey(list, [](const MissionModel* mission) { return mission->getPriority(); });
        levels[level--] = std::move(list);
    }
    return levels;
}

bool Missions::isFirstGuideMissionDone() {
    const Levels all = ofGuideMissionsSortedByLevel();
    const auto first = all.find(1);
    if (first == all.end() || first->second.empty()) return true;
    const MissionModel* mission = first->second.front();
    // A mission that expired after it was completed counts as done too; its completion date tells
    // it from one that was never finished.
    return isDone(mission) ||
           (mission->getStatus() == MissionState::Expired && !mission->getCompletedDate().isUnlimited());
}

MissionModel* Missions::nextGuideMission() {
    ofGuideMissionsSortedByLevel();
    // The map runs from the lowest level up. Before the last mission of a level only active ones
    // count; the last one also counts when it is completed and its reward not yet received.
    for (const auto& [level, list] : levels) {
        for (MissionModel* mission : list) {
            if (mission->isActive() || (mission == list.back() && isOpenExam(mission))) return mission;
        }
    }
    return nullptr;
}

MissionModel* Missions::openedLastGuideMission() {
    ofGuideMissionsSortedByLevel();
    for (const auto& [level, list] : levels) {
        if (list.empty()) continue;
        // The range stops before the exam. In a level with the exam alone it is empty and the test
        // holds. A level with an undone mission ends the search, so later levels can't open before
        // it.
        if (!std::all_of(list.begin(), list.end() - 1, isDone)) return nullptr;
        if (isOpenExam(list.back())) return list.back();
    }
    return nullptr;
}

int Missions::getGuideMissionLevelFromExamStage(StageModel* stage) {
    ofGuideMissionsSortedByLevel();
    for (const auto& [level, list] : levels) {
        if (list.empty()) continue;
        // "quest-stage", or the stage alone
        const std::string& exam = list.back()->getAchievementCriterionValue();
        // In "12-345" the dash is at 2, so reading starts at 3 and gives stage 345.
        if (std::atoi(exam.c_str() + exam.find('-') + 1) == stage->getStageId()) return level;
    }
    return -1;
}

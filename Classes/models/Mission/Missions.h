#pragma once

#include "Classes/models/Mission/MissionCategory.h"

#include <map>

class StageModel;

// The signed-in player's missions, as the server last told them, and the guide missions that lead a newcomer
// from level to level. Main thread.
class Missions {
public:
    using Levels = std::map<int, engine::Vector<MissionModel*>>;  // from 1

    // The list itself. After a change of its missions, or of their records, clear the cache.
    engine::Vector<MissionModel*>& all() { return missions; }
    void clearCache() { levels.clear(); }

    engine::Vector<MissionModel*> of(MissionType type) const;
    engine::Vector<MissionModel*> of(MissionState state) const;
    engine::Vector<MissionModel*> of(MissionType type, MissionState state) const;
    engine::Vector<MissionModel*> of(AchievementCriterionType type, const std::string& value) const;
    engine::Vector<MissionModel*> of(MissionCategoryType type) const;
    engine::Vector<MissionModel*> of(MissionCategoryType type, MissionState state) const;
    engine::Vector<MissionModel*> of(MissionCategoryType type, AchievementCriterionType criterion) const;

    // Whether a guide mission still has a reward to give.
    static bool hasActiveGuideMission();
    // Each level has the missions of one guide category, by priority. The last one is its exam. A level can
    // be without missions.
    Levels ofGuideMissionsSortedByLevel();
    // Where there are no guide missions, nobody has to do any.
    bool isFirstGuideMissionDone();
    // What to do next: an open mission, or an exam whose reward waits. Null when there is none.
    MissionModel* nextGuideMission();
    // The exam that is open because all others of its level are done. Null when there is none.
    MissionModel* openedLastGuideMission();  // nobody calls it yet
    // The level whose exam this stage is, else -1.
    int getGuideMissionLevelFromExamStage(StageModel* stage);

private:
    engine::Vector<MissionModel*> missions;
    Levels levels;
};

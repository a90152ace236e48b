#pragma once

#include "Classes/models/Mission/MissionModel.h"

#include <map>

// The signed-in player's missions.
class Missions {
public:
    using Levels = std::map<int, engine::Vector<MissionModel*>>;

    engine::Vector<MissionModel*>& all() { return missions; }
    // Whether a guide mission still has a reward to give.
    static bool hasActiveGuideMission() { return false; }
    // The one that the player should do next, or null.
    static MissionModel* nextGuideMission() { return nullptr; }
    // The guide missions, from level 1.
    Levels ofGuideMissionsSortedByLevel() { return levels; }

private:
    engine::Vector<MissionModel*> missions;
    Levels levels;
};

#pragma once

#include "Classes/models/Mission/PanelMissionModel.h"

// How far the player is with a quest's missions.
struct MissionCount {
    int achieved = 0;   // of those that run now
    int claimable = 0;  // with a reward that waits
    int total = 0;

    static MissionCount of(const Vector<MissionModel*>& missions);
    // The last mission of a panel counts once the others there are done, and opens the next panel.
    static MissionCount of(const PanelMissionModel::Levels& panels);

private:
    void add(const MissionModel* mission);
};

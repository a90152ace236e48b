#pragma once

#include "Classes/models/Mission/MissionModel.h"

#include <map>

// A board of missions, panel by panel.
//
// Stand-in: the master data aren't read yet, so there is none.
class PanelMissionModel : public Quorvane::ModelBase {
public:
    using Levels = std::map<int, engine::Vector<MissionModel*>>;  // from 1; the last one of each opens the next

    static PanelMissionModel* getAvailablePanelMission() { return nullptr; }
    Levels getPanelMissionSortedByLevel() { return {}; }
};

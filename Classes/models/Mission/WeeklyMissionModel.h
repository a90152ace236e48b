#pragma once

#include "Classes/models/Mission/MissionModel.h"

// A mission that is offered anew every week, whenever a schedule of one of its groups runs.
class WeeklyMissionModel : public MissionModel {
public:
    static WeeklyMissionModel* create();
    static MissionModel* create(int playerMissionId);
    static MissionModel* createFromId(int missionId);
    static engine::Vector<MissionModel*> getMissions(int categoryId);
    static engine::Vector<MissionModel*> getAllStateMissions(int categoryId);
    static void cleanup(const std::set<int>& keep);

protected:
    WeeklyMissionModel() { setType(MissionType::Weekly); }
    const MissionTable& table() const override;
};

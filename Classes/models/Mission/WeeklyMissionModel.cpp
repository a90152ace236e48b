/*
 * Ties the mission lookups to the weekly tables by passing each call on to
 * `MissionTable::weekly()`, which in turn makes its models with the `create()` here.
 */
#include "Classes/models/Mission/WeeklyMissionModel.h"

#include "Classes/models/Mission/MissionTable.h"

WeeklyMissionModel* WeeklyMissionModel::create() {
    auto* model = new WeeklyMissionModel;
    model->autorelease();
    return model;
}

const MissionTable& WeeklyMissionModel::table() const {
    return MissionTable::weekly();
}

// Static methods aren't virtual: this one hides that of `MissionModel`, so a caller reaches the
// weekly records only by naming this class.
MissionModel* WeeklyMissionModel::create(int playerMissionId) {
    return MissionTable::weekly().findRecord(playerMissionId);
}

MissionModel* WeeklyMissionModel::createFromId(int missionId) {
    return MissionTable::weekly().findMission(missionId);
}

engine::Vector<MissionModel*> WeeklyMissionModel::getMissions(int categoryId) {
    return MissionTable::weekly().records(categoryId);
}

engine::Vector<MissionModel*> WeeklyMissionModel::getAllStateMissions(int categoryId) {
    return MissionTable::weekly().missions(categoryId);
}

void WeeklyMissionModel::cleanup(const std::set<int>& keep) {
    MissionTable::weekly().cleanup(keep);
}

/*
 * Gives the daily missions the same entry points as MissionModel, each passed on to
 * MissionTable::daily().
 */
#include "Classes/models/Mission/DailyMissionModel.h"

#include "Classes/models/Mission/MissionTable.h"

DailyMissionModel* DailyMissionModel::create() {
    auto* model = new DailyMissionModel;
    model->autorelease();
    return model;
}

// The counterpart of MissionModel::table(), which replaceValues and loadAchievements there ask for
// their storage.
const MissionTable& DailyMissionModel::table() const {
    return MissionTable::daily();
}

// Takes the id of the player's record, whereas createFromId takes that of the mission itself; the
// two can't be exchanged.
MissionModel* DailyMissionModel::create(int playerMissionId) {
    return MissionTable::daily().findRecord(playerMissionId);
}

MissionModel* DailyMissionModel::createFromId(int missionId) {
    return MissionTable::daily().findMission(missionId);
}

engine::Vector<MissionModel*> DailyMissionModel::getMissions(int categoryId) {
    return MissionTable::daily().records(categoryId);
}

engine::Vector<MissionModel*> DailyMissionModel::getAllStateMissions(int categoryId) {
    return MissionTable::daily().missions(categoryId);
}

void DailyMissionModel::cleanup(const std::set<int>& keep) {
    MissionTable::daily().cleanup(keep);
}

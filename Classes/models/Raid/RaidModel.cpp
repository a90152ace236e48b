#include "Classes/models/Raid/RaidModel.h"

#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"

RaidModel::RaidModel() = default;
RaidModel::~RaidModel() = default;

RaidModel* RaidModel::create() {
    auto* model = new RaidModel;
    model->autorelease();
    return model;
}

// Stand-in: the master data's row isn't read yet.
RaidModel* RaidModel::createFromId(int, int, int, int, UnitColor) {
    return create();
}

bool RaidModel::selectValues(Quorvane::SQLiteManager*, int, int, int, int, UnitColor) {
    return false;
}

bool RaidModel::isMy() const {
    return hostId == My::player()->getId();
}

void RaidModel::setPlayer(PlayerModel* model) {
    player = model;
}

void RaidModel::setTeam(TeamModel* model) {
    team = model;
}

void RaidModel::setHelper(FriendModel* model) {
    helper = model;
}

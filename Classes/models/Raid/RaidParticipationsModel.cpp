#include "Classes/models/Raid/RaidParticipationsModel.h"

#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"

RaidParticipationsModel::RaidParticipationsModel() = default;
RaidParticipationsModel::~RaidParticipationsModel() = default;

RaidParticipationsModel* RaidParticipationsModel::create() {
    auto* model = new RaidParticipationsModel;
    model->autorelease();
    return model;
}

void RaidParticipationsModel::setPlayer(PlayerModel* model) {
    player = model;
}

void RaidParticipationsModel::setTeam(TeamModel* model) {
    team = model;
}

void RaidParticipationsModel::setHelper(FriendModel* model) {
    helper = model;
}

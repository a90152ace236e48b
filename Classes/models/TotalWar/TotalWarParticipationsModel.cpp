#include "Classes/models/TotalWar/TotalWarParticipationsModel.h"

#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"

TotalWarParticipationsModel::TotalWarParticipationsModel() = default;
TotalWarParticipationsModel::~TotalWarParticipationsModel() = default;

TotalWarParticipationsModel* TotalWarParticipationsModel::create() {
    auto* model = new TotalWarParticipationsModel;
    model->autorelease();
    return model;
}

void TotalWarParticipationsModel::setPlayer(PlayerModel* model) {
    player = model;
}

void TotalWarParticipationsModel::setTeam(TeamModel* model) {
    team = model;
}

void TotalWarParticipationsModel::setHelper(FriendModel* model) {
    helper = model;
}

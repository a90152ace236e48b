/*
 * Constructor, destructor and setters stand here because the counted pointers need the full types
 * of player, team and helper, which the header only declares.
 */
#include "Classes/models/Ranking/RankingModel.h"

#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"

RankingModel::RankingModel() = default;
RankingModel::~RankingModel() = default;

RankingModel* RankingModel::create() {
    auto* model = new RankingModel;
    model->autorelease();
    return model;
}

void RankingModel::setPlayer(PlayerModel* model) {
    player = model;
}

void RankingModel::setTeam(TeamModel* model) {
    team = model;
}

void RankingModel::setHelper(FriendModel* model) {
    helper = model;
}

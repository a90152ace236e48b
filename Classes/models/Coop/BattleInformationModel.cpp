#include "Classes/models/Coop/BattleInformationModel.h"

#include "Classes/models/Coop/BattleGifts.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Coop/CoopUnitModel.h"
#include "Classes/models/Enemy/EnemyModel.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/TotalWarStageModel.h"
#include "Classes/models/Ranking/RankingModel.h"
#include "Classes/models/Ranking/StageEvaluationModel.h"
#include "Classes/models/Team/TeamModel.h"

bool BattleInformationModel::m_bMultiDisabled = false;
std::string BattleInformationModel::m_strMultiDisabledMessage;
int BattleInformationModel::m_iMultiPlayCount = 0;

BattleInformationModel::BattleInformationModel() = default;
BattleInformationModel::~BattleInformationModel() = default;

BattleInformationModel* BattleInformationModel::create() {
    auto* model = new BattleInformationModel;
    model->autorelease();
    return model;
}

void BattleInformationModel::setArea(AreaModel* model) {
    area = model;
}

void BattleInformationModel::setStage(StageModel* model) {
    stage = model;
}

void BattleInformationModel::setTeam(TeamModel* model) {
    team = model;
}

void BattleInformationModel::setHelper(FriendModel* model) {
    helper = model;
}

void BattleInformationModel::setEvaluation(StageEvaluationModel* model) {
    evaluation = model;
}

void BattleInformationModel::setMyOwnModel(CoopPlayerModel* player) {
    own = player;
}

void BattleInformationModel::setRoom(CoopPlayerModel* player) {
    room = player;
}

TotalWarModel* BattleInformationModel::getTotalWarModel() const {
    auto* enemy = dynamic_cast<TotalWarStageModel*>(stage.get());
    return enemy ? enemy->getTotalWarModel() : nullptr;
}

CoopPlayerModel* BattleInformationModel::getHostModel() const {
    for (CoopPlayerModel* player : coopPlayers) {
        if (player->getPlayerIndex() == 0) return player;
    }
    return nullptr;
}

BattleInformationModel::EvaluationBonus::EvaluationBonus() = default;
BattleInformationModel::EvaluationBonus::~EvaluationBonus() = default;

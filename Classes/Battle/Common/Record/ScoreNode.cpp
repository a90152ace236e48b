#include "Classes/Battle/Common/Record/ScoreNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/models/Ranking/RankingParamsModel.h"
#include "Classes/models/Ranking/ScoreAttackParamsModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"

#include <algorithm>

namespace Battle {
namespace {

template <class Params>
ScoreParamsModel* paramsOf(const AreaNode& area, int floor) {
    Params* params = Params::create(area.getAreaId(), area.getStageId(), floor);
    return params ? params : Params::create();
}

}  // namespace

ScoreNode::ScoreNode() : NodeBase(kTypeName) {}

ScoreNode::~ScoreNode() = default;

bool ScoreNode::isReachedFloorAttackScoreLimit() const {
    const auto& settings = Quorvane::MyBase::application()->getConstants();
    const engine::Value& limit = engine::lookup(settings, "RANKING_QUEST_DAMAGE_LIMIT");
    return !limit.isNull() && getFloorAttackPoint() >= limit.asLong();
}

const ScoreParamsModel& ScoreNode::initParams() {
    if (params) return *params;
    const BattleNode* battle = BattleNode::getInstance();
    const AreaNode* area = battle ? battle->getAreaNode() : nullptr;
    if (area && area->getQuestType() == AreaNode::Ranking) {
        params = paramsOf<RankingParamsModel>(*area, getFloorNo());
    } else if (area && area->getStageType() == AreaNode::ScoreAttack) {
        params = paramsOf<ScoreAttackParamsModel>(*area, getFloorNo());
    } else {
        params = ScoreParamsModel::create();
    }
    return *params;
}

long long ScoreNode::getFloorClearTurnScore() {
    return Arithmetic::truncate(initParams().computeClearTurnScore(getFloorClearTurn()));
}

int ScoreNode::getFloorClearTurnPenalty() {
    return Arithmetic::truncate<int>(initParams().computeClearTurnScore(getFloorClearTurn()));
}

long long ScoreNode::getFloorAttackScore() {
    return Arithmetic::truncate(initParams().computeAttackScore(getFloorAttackPoint()));
}

long long ScoreNode::getFloorDamageScore() {
    const PartyNode* party = PartyNode::ofBattle();
    return Arithmetic::truncate(
        initParams().computeDamageScore(getFloorDamagePoint(), party ? party->getRootHp() : 0));
}

long long ScoreNode::getFloorRecoverScore() {
    return Arithmetic::truncate(initParams().computeRecoverScore(getFloorRecoverPoint()));
}

int ScoreNode::getStageClearBonus() {
    return initParams().getClearBonus();
}

long long ScoreNode::getFloorRankingTotalScore() {
    return noteTotal(getFloorClearTurnScore() + getFloorAttackScore() + getFloorDamageScore());
}

long long ScoreNode::getFloorScoreAttackTotalScore() {
    return noteTotal(getFloorClearTurnPenalty() + getFloorAttackScore() + getFloorRecoverScore());
}

long long ScoreNode::noteTotal(long long sum) {
    const auto total = static_cast<double>(std::max(0LL, sum));
    GetModel()->SetValue("floor_score_total", total);
    return Arithmetic::round(total);
}

}  // namespace Battle

#pragma once

#include "Classes/models/Ranking/ScoreParamsModel.h"

// The points of a ranking quest's floor: for attacks, for few turns, and for little damage taken.
class RankingParamsModel : public ScoreParamsModel {
public:
    static RankingParamsModel* create();
    static RankingParamsModel* create(int questId, int stageId, int floorId);  // null if a rule is missing

    double computeAttackScore(long long damageDealt) const override { return scoreOf(attack, damageDealt); }
    double computeDamageScore(long long damageReceived, long long partyHp) const override;
    double computeClearTurnScore(long long turns) const override { return scoreOf(clearTurn, turns); }

private:
    bool loadParamsForAttack(int questId, int stageId, int floorId);
    bool loadParamsForDamage(int questId, int stageId, int floorId);
    bool loadParamsForClearTurn(int questId, int stageId, int floorId);
    bool loadClearBonus(int questId, int stageId);

    Params attack, damage, clearTurn;
};

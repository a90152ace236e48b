#pragma once

#include "Classes/models/Ranking/ScoreParamsModel.h"

// The points of a score-attack floor: for attacks and healing, up to a limit each, less what each turn beyond
// a number of them costs.
class ScoreAttackParamsModel : public ScoreParamsModel {
public:
    static ScoreAttackParamsModel* create();
    static ScoreAttackParamsModel* create(int questId, int stageId,
                                          int floorId);  // null if a rule is missing

    double computeAttackScore(long long damageDealt) const override;
    double computeRecoverScore(long long healed) const override;
    double computeClearTurnScore(long long turns) const override;

private:
    bool loadParamsForAttack(int questId, int stageId, int floorId);
    bool loadParamsForRecover(int questId, int stageId, int floorId);
    bool loadOtherParams(int questId, int stageId, int floorId);

    Params attack, recover;
    long long attackLimit = 0, recoverLimit = 0;
    int freeTurns = 0, scorePerTurn = 0;  // below 0: a penalty
};

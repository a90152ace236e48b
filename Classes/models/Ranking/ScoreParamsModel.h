#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <string>
#include <vector>

// How the figures of one floor become points. Without rules every score is 0.
class ScoreParamsModel : public Quorvane::ModelBase {
public:
    // A stretch of a score's curve: from x on it's a * value + b.
    struct Param {
        double x, a, b;
    };
    using Params = std::vector<Param>;  // by ascending x

    static ScoreParamsModel* create();

    virtual double computeAttackScore(long long damageDealt) const { return 0; }
    virtual double computeDamageScore(long long damageReceived, long long partyHp) const { return 0; }
    virtual double computeRecoverScore(long long healed) const { return 0; }
    virtual double computeClearTurnScore(long long turns) const { return 0; }
    int getClearBonus() const { return clearBonus; }  // once for the stage

    // Rounded to so many decimals; for values from 0 on.
    static double getSignificantFigure(int digits, double value);

protected:
    // The curve that the floor's row names in `codeColumn`. False without one: then the list stays as it was.
    static bool loadParams(Params& params, const std::string& curves, const std::string& floors,
                           const std::string& codeColumn, int questId, int stageId, int floorId);
    // The last stretch for which `reaches` is true; below all of them the first one goes on to the left.
    template <class Reaches>
    static const Param* find(const Params& params, Reaches reaches) {
        for (auto param = params.rbegin(); param != params.rend(); ++param) {
            if (reaches(*param)) return &*param;
        }
        return params.empty() ? nullptr : &params.front();
    }
    static double scoreOf(const Params& params, long long value);

    int clearBonus = 0;
};

#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

// What a battle counts. Below it are the points of each floor (ScoreModel) and the log (BattleLogModel).
//
// "attack", "heal" and "damage" each have a total, an average, a maximum, a count, and the sums of this turn
// and of the one before.
class StatisticModel : public Model {
public:
    static constexpr const char* kTypeName = "StatisticModel";
    StatisticModel() : Model(kTypeName) {}
    void InitModelParams() override;
};

}  // namespace Battle

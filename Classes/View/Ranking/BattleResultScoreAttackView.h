#pragma once

#include "Classes/View/Ranking/BattleResultRankingView.h"

// The same for a stage whose battles are scored: there the units add to the score, and nobody is passed.
class BattleResultScoreAttackView : public BattleResultRankingView {
public:
    static BattleResultScoreAttackView* create(BattleResultKeeper* keeper) {
        return engine::make<BattleResultScoreAttackView>(keeper);
    }
    bool init(BattleResultKeeper* keeper);
    std::string getViewId() const override { return "BattleResultScoreAttackView"; }
};

#pragma once

#include "Classes/Battle/Common/Turn/BattleResult.h"
#include "Classes/View/Result/BattleResultSummaryView.h"
#include "Classes/models/Coop/BattleInformationModel.h"

// The score of a battle on a scored stage, and its reward.
//
// Stand-in: the summary takes its place, and a lost battle has none: null.
class BattleResultScoreAttackView {
public:
    static BattleResultSummaryView* create(BattleResultKeeper* keeper) {
        const bool isCleared = keeper->getBattleInformationModel()->getResult() == Battle::Cleared;
        return isCleared ? BattleResultSummaryView::create(keeper) : nullptr;
    }
};

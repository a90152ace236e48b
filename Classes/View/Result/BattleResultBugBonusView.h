#pragma once

#include "Classes/View/Result/BattleResultSummaryView.h"

// The roll for the bonuses of a battle, and then what else it has brought.
//
// Stand-in: the summary follows at once.
class BattleResultBugBonusView {
public:
    static BattleResultSummaryView* create(BattleResultKeeper* keeper) {
        return BattleResultSummaryView::create(keeper);
    }
};

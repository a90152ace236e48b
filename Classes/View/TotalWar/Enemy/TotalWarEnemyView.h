#pragma once

#include "Classes/Keeper/TotalWar/TotalWarEnemyKeeper.h"
#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. An enemy of the total war, and what the last battle against it has brought.
class TotalWarEnemyView : public StandInView {
public:
    // `returnFromBattle`: the screen comes with what the battle has brought.
    static TotalWarEnemyView* create(TotalWarEnemyKeeper* keeper, bool returnFromBattle) {
        auto* view = engine::make<TotalWarEnemyView>();
        view->keeper = keeper;
        return view;
    }
    std::string getViewId() const override { return "TotalWarEnemyView"; }

private:
    RefPtr<TotalWarEnemyKeeper> keeper;
};

#pragma once

#include "Classes/View/Main/StandInView.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/TotalWar/TotalWarCollectModel.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. An enemy of the total war, and what the last battle against it has brought.
class TotalWarEnemyView : public StandInView {
public:
    // `collect`: null after a battle that wasn't won, and before any.
    static TotalWarEnemyView* create(BattleInformationModel* battle, TotalWarCollectModel* collect) {
        auto* view = engine::make<TotalWarEnemyView>();
        view->battle = battle;
        view->collect = collect;
        return view;
    }
    std::string getViewId() const override { return "TotalWarEnemyView"; }

private:
    RefPtr<BattleInformationModel> battle;
    RefPtr<TotalWarCollectModel> collect;
};

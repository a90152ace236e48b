#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class BattleInformationModel;
class TotalWarCorpsGetKeeper;

// Stand-in: shows only its name. Copies another corps into that at `target`.
class TotalWarCorpsCopyView : public StandInView {
public:
    static TotalWarCorpsCopyView* create(BattleInformationModel* battle, TotalWarCorpsGetKeeper* keeper,
                                         int target) {
        return engine::make<TotalWarCorpsCopyView>();
    }
    std::string getViewId() const override { return "TotalWarCorpsCopyView"; }
};

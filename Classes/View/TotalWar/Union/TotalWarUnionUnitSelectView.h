#pragma once

#include "Classes/View/Main/StandInView.h"
#include "Classes/models/TotalWar/UsedIdInfo.h"
#include "platform/engine/base/Make.h"

#include <functional>

class StageModel;
class TotalWarTeamModel;

// Stand-in: shows only its name. Chooses a unit for a place of a union unit.
class TotalWarUnionUnitSelectView : public StandInView {
public:
    // Hears once of a choice: the place, the unit, 0 for nobody, and where in the corps that stood.
    using Decided = std::function<void(TotalWarUnionSlotType slot, int unitSeq, UsedIdInfo* before)>;

    static TotalWarUnionUnitSelectView* create(int unionIndex, TotalWarUnionSlotType slot,
                                               TotalWarCorpsModel* corps, TotalWarTeamModel* team,
                                               StageModel* stage, const Decided& decided) {
        return engine::make<TotalWarUnionUnitSelectView>();
    }
    std::string getViewId() const override { return "TotalWarUnionUnitSelectView"; }
};

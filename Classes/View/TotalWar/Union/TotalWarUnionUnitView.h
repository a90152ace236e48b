#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class StageModel;
class TotalWarCorpsModel;
class TotalWarTeamModel;

// Stand-in: shows only its name. One union unit of a corps, and who stands in its places.
class TotalWarUnionUnitView : public StandInView {
public:
    // The index counts the team's union units. The stage for which the corps is formed may be null.
    static TotalWarUnionUnitView* create(TotalWarCorpsModel* corps, TotalWarTeamModel* team, int unionIndex,
                                         StageModel* stage) {
        return engine::make<TotalWarUnionUnitView>();
    }
    std::string getViewId() const override { return "TotalWarUnionUnitView"; }
};

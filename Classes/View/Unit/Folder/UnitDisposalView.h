#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class UnitDisposalKeeper;

// Stand-in: shows only its name. Sells units.
class UnitDisposalView : public StandInView {
public:
    static UnitDisposalView* create(UnitDisposalKeeper* keeper) { return engine::make<UnitDisposalView>(); }
    std::string getViewId() const override { return "UnitDisposalView"; }
};

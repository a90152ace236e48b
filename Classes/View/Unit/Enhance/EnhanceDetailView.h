#pragma once

#include "Classes/View/Main/StandInView.h"
#include "Classes/View/Unit/Enhance/UnitEnhanceView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. One unit, what is spent on it, and what comes out of it.
class UnitEnhanceView::EnhanceDetailView : public StandInView {
public:
    // The controller has the unit.
    static EnhanceDetailView* create(UnitEnhanceKeeper* keeper) { return engine::make<EnhanceDetailView>(); }
    std::string getViewId() const override { return "UnitEnhanceView::EnhanceDetailView"; }
};

#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. Strengthens units with others.
class UnitEnhanceView : public StandInView {
public:
    static UnitEnhanceView* create() { return engine::make<UnitEnhanceView>(); }
    std::string getViewId() const override { return "UnitEnhanceView"; }
};

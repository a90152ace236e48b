#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. Awakens units.
class UnitAwakeningView : public StandInView {
public:
    static UnitAwakeningView* create() { return engine::make<UnitAwakeningView>(); }
    std::string getViewId() const override { return "UnitAwakeningView"; }
};

#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. The menu of the units.
class UnitView : public StandInView {
public:
    static UnitView* create() { return engine::make<UnitView>(); }
    std::string getViewId() const override { return "UnitView"; }

protected:
    bool endsTutorial() const override { return true; }
};

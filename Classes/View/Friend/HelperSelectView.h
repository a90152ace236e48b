#pragma once

#include "Classes/View/Main/StandInView.h"
#include "Classes/models/Unit/UnitColor.h"
#include "platform/engine/base/Make.h"

class HelperSelectKeeper;

// Stand-in: shows only its name. Which of the player's units help others.
class HelperSelectView : public StandInView {
public:
    static HelperSelectView* create(HelperSelectKeeper* keeper, UnitColor color) {
        return engine::make<HelperSelectView>();
    }
    std::string getViewId() const override { return "HelperSelectView"; }
};

#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. The effects that units with all their bugs bring.
class BugmaxEffectView : public StandInView {
public:
    static BugmaxEffectView* create() { return engine::make<BugmaxEffectView>(); }
    std::string getViewId() const override { return "BugmaxEffectView"; }
};

#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. The missions that guide a newcomer, level by level.
class GuideMissionView : public StandInView {
public:
    static GuideMissionView* create() { return engine::make<GuideMissionView>(); }
    std::string getViewId() const override { return "GuideMissionView"; }
};

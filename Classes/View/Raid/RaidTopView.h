#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class AreaListKeeper;

// Stand-in: shows only its name. The top of the raid.
class RaidTopView : public StandInView {
public:
    static RaidTopView* create(AreaListKeeper* keeper) { return engine::make<RaidTopView>(); }
    std::string getViewId() const override { return "RaidTopView"; }
};

#pragma once

#include "Classes/View/Main/StandInView.h"
#include "Classes/models/Mission/MissionModel.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. The missions of one kind.
class MissionView : public StandInView {
public:
    static MissionView* create(MissionModel::Category* category) { return engine::make<MissionView>(); }
    std::string getViewId() const override { return "MissionView"; }
};

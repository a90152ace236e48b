#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. The kinds of missions.
class MissionCategoryView : public StandInView {
public:
    static MissionCategoryView* create() { return engine::make<MissionCategoryView>(); }
    std::string getViewId() const override { return "MissionCategoryView"; }
};

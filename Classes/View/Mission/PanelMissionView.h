#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class PanelMissionModel;

// Stand-in: shows only its name. The missions on a board of panels.
class PanelMissionView : public StandInView {
public:
    static PanelMissionView* create(PanelMissionModel* panel) { return engine::make<PanelMissionView>(); }
    std::string getViewId() const override { return "PanelMissionView"; }
};

#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class StageModel;

// Stand-in: shows only its name. One team of a corps a page. `teamIndex`: the first shown.
class TotalWarTeamFormView : public StandInView {
public:
    static TotalWarTeamFormView* create(int corpsNo, int teamIndex, StageModel* stage) {
        return engine::make<TotalWarTeamFormView>();
    }
    std::string getViewId() const override { return "TotalWarTeamFormView"; }
};

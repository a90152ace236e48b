#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class StageModel;
class TotalWarCorpsModel;

// Stand-in: shows only its name. Shares the folder's strength out among a corps' union units. The stage may
// be null.
class TotalWarStatusAssignView : public StandInView {
public:
    static TotalWarStatusAssignView* create(TotalWarCorpsModel* corps, StageModel* stage) {
        return engine::make<TotalWarStatusAssignView>();
    }
    std::string getViewId() const override { return "TotalWarStatusAssignView"; }
};

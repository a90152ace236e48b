#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class StageModel;
class TraversalKeeper;

// Stand-in: shows only its name. A traversal's board. `completed`: the stage that was just cleared, or null.
class TraversalTopView : public StandInView {
public:
    static TraversalTopView* create(TraversalKeeper* keeper, StageModel* completed) {
        return engine::make<TraversalTopView>();
    }
    std::string getViewId() const override { return "TraversalTopView"; }
};

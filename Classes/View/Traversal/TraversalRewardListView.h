#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class TraversalKeeper;

// Stand-in: shows only its name. What the lines of the controller's board bring.
class TraversalRewardListView : public StandInView {
public:
    static TraversalRewardListView* create(TraversalKeeper*) {
        return engine::make<TraversalRewardListView>();
    }
    std::string getViewId() const override { return "TraversalRewardListView"; }
};

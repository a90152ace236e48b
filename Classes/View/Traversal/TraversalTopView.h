#pragma once

#include "Classes/View/Main/StandInView.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/Vector.h"

#include <map>

class StageModel;
class TraversalKeeper;

// Stand-in: shows only its name. A traversal's board. `completed`: the stage that was just cleared, or null.
class TraversalTopView : public StandInView {
public:
    static TraversalTopView* create(TraversalKeeper* keeper, StageModel* completed) {
        return engine::make<TraversalTopView>();
    }
    std::string getViewId() const override { return "TraversalTopView"; }
    std::map<int, engine::Vector<GiftItemModel*>>& getTraversalRewards() { return rewards; }  // by line

private:
    std::map<int, engine::Vector<GiftItemModel*>> rewards;
};

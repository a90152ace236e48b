#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class TraversalKeeper;

// Stand-in: shows only its name. The difficulties of a traversal.
class TraversalDifficultySelectView : public StandInView {
public:
    static TraversalDifficultySelectView* create(TraversalKeeper* keeper) {
        return engine::make<TraversalDifficultySelectView>();
    }
    std::string getViewId() const override { return "TraversalDifficultySelectView"; }
};

#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class BattleInformationModel;
class TraversalKeeper;

// Stand-in: shows only its name. The team for a stage on a traversal's board.
class TraversalTeamFormationView : public StandInView {
public:
    static TraversalTeamFormationView* create(BattleInformationModel* battle, TraversalKeeper* keeper) {
        return engine::make<TraversalTeamFormationView>();
    }
    std::string getViewId() const override { return "TraversalTeamFormationView"; }
};

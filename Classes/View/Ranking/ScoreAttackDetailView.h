#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class ScoreAttackDetailKeeper;

// Stand-in: shows only its name. A stage whose battles are scored, and the player's results there.
class ScoreAttackDetailView : public StandInView {
public:
    static ScoreAttackDetailView* create(ScoreAttackDetailKeeper* keeper) {
        return engine::make<ScoreAttackDetailView>();
    }
    std::string getViewId() const override { return "ScoreAttackDetailView"; }
};

#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class BattleResultKeeper;

// What all battles of a loop have brought together.
//
// Stand-in: shows only its name, and no battle is added up yet.
class BattleResultAutoPlaySummaryView : public StandInView {
public:
    static BattleResultAutoPlaySummaryView* create(BattleResultKeeper* keeper) {
        return engine::make<BattleResultAutoPlaySummaryView>();
    }
    std::string getViewId() const override { return "BattleResultAutoPlaySummaryView"; }
    void setAutoPlay(bool value) {}
};

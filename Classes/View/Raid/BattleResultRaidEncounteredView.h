#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class BattleResultKeeper;

// The raid boss that a battle has called.
//
// Stand-in: shows only its name.
class BattleResultRaidEncounteredView : public StandInView {
public:
    static BattleResultRaidEncounteredView* create(BattleResultKeeper* keeper) {
        return engine::make<BattleResultRaidEncounteredView>();
    }
    std::string getViewId() const override { return "BattleResultRaidEncounteredView"; }
    void setAutoPlay(bool value) {}
};

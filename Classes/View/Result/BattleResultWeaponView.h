#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class BattleResultKeeper;

// Gives the weapons that a battle has left to the party's leader.
//
// Stand-in: shows only its name, so nobody is led here: weapons stay without an owner.
class BattleResultWeaponView : public StandInView {
public:
    static bool isNeeded() { return false; }  // while a weapon has no owner
    static BattleResultWeaponView* create(BattleResultKeeper* keeper) {
        return engine::make<BattleResultWeaponView>();
    }
    std::string getViewId() const override { return "BattleResultWeaponView"; }
};

#pragma once

#include "Classes/Keeper/Coop/CoopRoomKeeperBase.h"
#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. The room in which up to four players gather for a common battle.
class CoopRoomView : public StandInView {
public:
    static CoopRoomView* create(CoopRoomKeeperBase* keeper) { return engine::make<CoopRoomView>(); }
    std::string getViewId() const override { return "CoopRoomView"; }
};

#pragma once

#include "Classes/Keeper/Coop/CoopRoomListKeeper.h"
#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. The rooms that a guest can enter.
class CoopRoomListView : public StandInView {
public:
    static CoopRoomListView* create(CoopRoomListKeeper* keeper) { return engine::make<CoopRoomListView>(); }
    std::string getViewId() const override { return "CoopRoomListView"; }
};

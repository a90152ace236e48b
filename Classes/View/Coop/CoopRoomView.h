#pragma once

#include "Classes/Keeper/Coop/CoopRoomKeeperBase.h"
#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. The room in which up to four players gather for a common battle.
class CoopRoomView : public StandInView {
public:
    static CoopRoomView* create(CoopRoomKeeperBase* keeper) {
        auto* view = engine::make<CoopRoomView>();
        view->keeper = keeper;
        return view;
    }
    CoopRoomKeeperBase* getKeeper() const { return keeper; }
    // What the players bring isn't what it was before the last battle.
    void setTeamChanged(bool value) { teamChanged = value; }
    bool isTeamChanged() const { return teamChanged; }
    std::string getViewId() const override { return "CoopRoomView"; }

private:
    RefPtr<CoopRoomKeeperBase> keeper;
    bool teamChanged = false;
};

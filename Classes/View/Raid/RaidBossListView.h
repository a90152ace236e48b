#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class RaidBossListKeeper;

// Stand-in: shows only its name. The raid bosses that the player has met.
class RaidBossListView : public StandInView {
public:
    enum TabType { TAB_ACTIVE, TAB_CLOSED };

    static RaidBossListView* create(RaidBossListKeeper* keeper, TabType tab) {
        return engine::make<RaidBossListView>();
    }
    std::string getViewId() const override { return "RaidBossListView"; }
};

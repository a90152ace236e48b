#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class RaidBossKeeper;

// Stand-in: shows only its name. A raid's boss, and who fights it.
class RaidBossView : public StandInView {
public:
    static RaidBossView* create(RaidBossKeeper* keeper) { return engine::make<RaidBossView>(); }
    std::string getViewId() const override { return "RaidBossView"; }
};

#pragma once

#include "Classes/View/Quest/Stage/EventStageListView.h"

// The stages on which raid bosses are met.
//
// Stand-in: they look like any others.
class RaidEncountStageListView : public EventStageListView {
public:
    static RaidEncountStageListView* create(StageListKeeper* keeper) {
        return engine::make<RaidEncountStageListView>(keeper);
    }
    std::string getViewId() const override { return "RaidEncountStageListView"; }
};

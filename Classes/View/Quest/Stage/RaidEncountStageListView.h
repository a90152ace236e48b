#pragma once

#include "Classes/View/Quest/Stage/EventStageListView.h"

// Stand-in: shows only its name. The stages on which raid bosses are met.
class RaidEncountStageListView : public EventStageListView {
public:
    static RaidEncountStageListView* create(StageListKeeper* keeper) {
        return engine::make<RaidEncountStageListView>();
    }
    std::string getViewId() const override { return "RaidEncountStageListView"; }
};

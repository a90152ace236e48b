#pragma once

#include "Classes/View/Quest/Stage/EventStageListView.h"

// The stages on which raid bosses are met. A tap leads to the boss.
class RaidEncountStageListView : public EventStageListView {
public:
    static RaidEncountStageListView* create(StageListKeeper* keeper) {
        return engine::make<RaidEncountStageListView>(keeper);
    }
    std::string getViewId() const override { return "RaidEncountStageListView"; }
    void onEnter() override;
    void successSelect() override;
    void failSelect(int code) override;

protected:
    void resetContents() override;
};

#pragma once

#include "Classes/View/Main/StandInView.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"

// Stand-in: shows only its name. All that a unit says in a battle, to hear it again.
class UnitDetailView::VoiceReplayView : public StandInView {
public:
    static VoiceReplayView* create(UnitModel*) { return engine::make<VoiceReplayView>(); }
    std::string getViewId() const override { return "UnitDetailView::VoiceReplayView"; }
};

#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class StageListKeeper;

// Stand-in: shows only its name. The stages of a quest.
class StageListView : public StandInView {
public:
    static StageListView* create(StageListKeeper* keeper) { return engine::make<StageListView>(); }
    std::string getViewId() const override { return "StageListView"; }
};

#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class AreaListKeeper;

// Stand-in: shows only its name. The top of the ranking event.
class RankingView : public StandInView {
public:
    static RankingView* create(AreaListKeeper* keeper) { return engine::make<RankingView>(); }
    std::string getViewId() const override { return "RankingView"; }
};

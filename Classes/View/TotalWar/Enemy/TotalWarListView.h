#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class StageListKeeper;

// Stand-in: shows only its name. The enemies of the total war.
class TotalWarListView : public StandInView {
public:
    // `returnFromBattle`: an enemy's screen lies above, and the list waits with its question until that is
    // gone.
    static TotalWarListView* create(StageListKeeper* keeper, bool returnFromBattle) {
        return engine::make<TotalWarListView>();
    }
    std::string getViewId() const override { return "TotalWarListView"; }
};

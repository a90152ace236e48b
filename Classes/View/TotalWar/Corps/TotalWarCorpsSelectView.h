#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class BattleInformationModel;
class TotalWarCorpsGetKeeper;

// Stand-in: shows only its name. The player's corps, one a page.
class TotalWarCorpsSelectView : public StandInView {
public:
    static TotalWarCorpsSelectView* create(BattleInformationModel* battle, TotalWarCorpsGetKeeper* keeper) {
        return engine::make<TotalWarCorpsSelectView>();
    }
    std::string getViewId() const override { return "TotalWarCorpsSelectView"; }
};

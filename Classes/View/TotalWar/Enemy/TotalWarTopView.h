#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class AreaListKeeper;

// Stand-in: shows only its name. The top of the total war.
class TotalWarTopView : public StandInView {
public:
    static TotalWarTopView* create(AreaListKeeper* keeper) { return engine::make<TotalWarTopView>(); }
    std::string getViewId() const override { return "TotalWarTopView"; }
};

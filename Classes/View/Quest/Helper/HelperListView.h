#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class HelperListKeeper;

// Stand-in: shows only its name. Whose unit helps in the battle.
class HelperListView : public StandInView {
public:
    static HelperListView* create(HelperListKeeper* keeper) { return engine::make<HelperListView>(); }
    std::string getViewId() const override { return "HelperListView"; }
};

#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class UnitSkinKeeper;

// Stand-in: shows only its name. Chooses what a unit wears.
class UnitSkinView : public StandInView {
public:
    class UnitSkinListView;

    static UnitSkinView* create(UnitSkinKeeper* keeper) { return engine::make<UnitSkinView>(); }
    std::string getViewId() const override { return "UnitSkinView"; }
};

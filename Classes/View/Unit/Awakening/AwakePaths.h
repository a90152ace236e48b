#pragma once

#include "Classes/View/Main/StandInView.h"
#include "Classes/View/Unit/Awakening/UnitAwakeningView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. A unit's ways, to choose from.
class UnitAwakeningView::AwakeSelectView : public StandInView {
public:
    static AwakeSelectView* create(UnitAwakeningKeeper* keeper) { return engine::make<AwakeSelectView>(); }
    std::string getViewId() const override { return "UnitAwakeningView::AwakeSelectView"; }
};

// Stand-in: shows only its name. A page for each way; the controller's comes first.
class UnitAwakeningView::AwakePagerView : public StandInView {
public:
    static AwakePagerView* create(UnitAwakeningKeeper* keeper) { return engine::make<AwakePagerView>(); }
    std::string getViewId() const override { return "UnitAwakeningView::AwakePagerView"; }
};

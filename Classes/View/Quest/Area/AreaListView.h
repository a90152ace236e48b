#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class AreaListKeeper;

// Stand-in: shows only its name. The quests of one kind.
class AreaListView : public StandInView {
public:
    static AreaListView* create(AreaListKeeper* keeper) { return engine::make<AreaListView>(); }
    std::string getViewId() const override { return "AreaListView"; }
};

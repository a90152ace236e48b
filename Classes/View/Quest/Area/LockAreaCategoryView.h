#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class AreaListKeeper;

// Stand-in: shows only its name. The kinds of quests that keys open.
class LockAreaCategoryView : public StandInView {
public:
    static LockAreaCategoryView* create(AreaListKeeper* keeper) {
        return engine::make<LockAreaCategoryView>();
    }
    std::string getViewId() const override { return "LockAreaCategoryView"; }
};

#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class DefragEventKeeper;

// Stand-in: shows only its name. The event in which everybody fills one gauge.
class DefragEventDetailView : public StandInView {
public:
    static DefragEventDetailView* create(DefragEventKeeper* keeper) {
        return engine::make<DefragEventDetailView>();
    }
    std::string getViewId() const override { return "DefragEventDetailView"; }
};

#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class ReduceLimitbreaksKeeper;

// Stand-in: shows only its name. Exchanges a unit's plus values.
class ReduceLimitbreaksView : public StandInView {
public:
    static ReduceLimitbreaksView* create(ReduceLimitbreaksKeeper* keeper) {
        return engine::make<ReduceLimitbreaksView>();
    }
    std::string getViewId() const override { return "ReduceLimitbreaksView"; }
};

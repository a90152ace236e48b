#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class CoopConnectionModeKeeper;

// Stand-in: shows only its name. How partners are found.
class CoopConnectionModeView : public StandInView {
public:
    static CoopConnectionModeView* create(CoopConnectionModeKeeper* keeper) {
        return engine::make<CoopConnectionModeView>();
    }
    std::string getViewId() const override { return "CoopConnectionModeView"; }
};

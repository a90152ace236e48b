#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class CoopRoleSelectionKeeper;

// Stand-in: shows only its name. Alone or together?
class CoopRoleSelectionView : public StandInView {
public:
    static CoopRoleSelectionView* create(CoopRoleSelectionKeeper* keeper) {
        return engine::make<CoopRoleSelectionView>();
    }
    std::string getViewId() const override { return "CoopRoleSelectionView"; }
};

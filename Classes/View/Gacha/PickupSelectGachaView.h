#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

#include <functional>

class GachaModel;

// Stand-in: shows only its name. Chooses the unit that a gacha gives more often.
class PickupSelectGachaView : public StandInView {
public:
    static PickupSelectGachaView* create(GachaModel* gacha, std::function<void()> completion) {
        return engine::make<PickupSelectGachaView>();
    }
    std::string getViewId() const override { return "PickupSelectGachaView"; }
};

#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

#include <functional>

class GachaModel;

// Stand-in: shows only its name. A gacha whose units the player names.
class NominateGachaView : public StandInView {
public:
    static NominateGachaView* create(GachaModel* gacha, std::function<void()> completion) {
        return engine::make<NominateGachaView>();
    }
    std::string getViewId() const override { return "NominateGachaView"; }
};

#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

#include <functional>

class GachaModel;

// Stand-in: shows only its name. One gacha.
class GachaView : public StandInView {
public:
    static GachaView* create(GachaModel* gacha, std::function<void()> completion) {
        return engine::make<GachaView>();
    }
    std::string getViewId() const override { return "GachaView"; }
};

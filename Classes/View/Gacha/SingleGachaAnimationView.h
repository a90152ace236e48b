#pragma once

#include "Classes/View/Gacha/HumptyGachaAnimationView.h"

// Stand-in: looks like the eggs. Brings one unit that links have drawn.
class GachaView::SingleGachaAnimationView : public HumptyGachaAnimationView {
public:
    static SingleGachaAnimationView* create(GachaKeeper* keeper) {
        return engine::make<SingleGachaAnimationView>(keeper);
    }
    std::string getViewId() const override { return "SingleGachaAnimationView"; }
};

#pragma once

#include "Classes/View/Gacha/HumptyGachaAnimationView.h"

// Stand-in: looks like the eggs. Brings several units at once that links have drawn.
class GachaView::MultipleGachaAnimationView : public HumptyGachaAnimationView {
public:
    static MultipleGachaAnimationView* create(GachaKeeper* keeper) {
        return engine::make<MultipleGachaAnimationView>(keeper);
    }
    std::string getViewId() const override { return "MultipleGachaAnimationView"; }
};

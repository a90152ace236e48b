#pragma once

#include "Classes/View/Unit/Enhance/EnhanceDetailView.h"
#include "Classes/View/Unit/Enhance/LimitbreakEnhanceView.h"

// Stand-in: shows only its name. Plus values and their limit rise, by what raises them.
class LimitbreakEnhanceView::LimitbreakEnhanceDetailView : public EnhanceDetailView {
public:
    static LimitbreakEnhanceDetailView* create(UnitEnhanceKeeper* keeper) {
        return engine::make<LimitbreakEnhanceDetailView>();
    }
    std::string getViewId() const override { return "LimitbreakEnhanceView::LimitbreakEnhanceDetailView"; }
};

#pragma once

#include "Classes/View/Unit/Enhance/EnhanceDetailView.h"
#include "Classes/View/Unit/Enhance/SkillEnhanceView.h"

// Stand-in: shows only its name. The skill alone rises, by what raises it.
class SkillEnhanceView::SkillEnhanceDetailView : public EnhanceDetailView {
public:
    static SkillEnhanceDetailView* create(UnitEnhanceKeeper* keeper) {
        return engine::make<SkillEnhanceDetailView>();
    }
    std::string getViewId() const override { return "SkillEnhanceView::SkillEnhanceDetailView"; }
};

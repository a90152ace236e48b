/*
 * Declares the skill variants of the detail and of the material list. Both keep the flow of their
 * base classes and step in through overridden methods alone.
 */
#pragma once

#include "Classes/View/Unit/Enhance/EnhanceDetailView.h"
#include "Classes/View/Unit/Enhance/SelectMaterialView.h"
#include "Classes/View/Unit/Enhance/SkillEnhanceView.h"
#include "platform/engine/base/Make.h"

// The skill alone rises, by what raises it.
class SkillEnhanceView::SkillEnhanceDetailView : public EnhanceDetailView {
public:
    static SkillEnhanceDetailView* create(UnitEnhanceKeeper* keeper) {
        return engine::make<SkillEnhanceDetailView>(keeper);
    }
    bool init(UnitEnhanceKeeper* keeper) override;
    std::string getViewId() const override { return "SkillEnhanceView::SkillEnhanceDetailView"; }

protected:
    Node* createMaterialList() override;
};

// What raises skills.
class SkillEnhanceView::SelectSkillMaterialView : public SelectMaterialView {
public:
    static SelectSkillMaterialView* create(UnitEnhanceKeeper* keeper) {
        return engine::make<SelectSkillMaterialView>(keeper);
    }
    // The base class stores filter and order under this name, so the skill list keeps its own.
    std::string getViewId() const override { return "SkillEnhanceView::SelectSkillMaterialView"; }

protected:
    // The base class offers everyone; here the limit break target decides.
    bool isOffered(const UnitModel* unit) const override;
};

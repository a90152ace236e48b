/*
 * Reuses the unit choice of UnitEnhanceView and changes who is listed, which detail a tap opens
 * and what unlocks it.
 */
#pragma once

#include "Classes/View/Unit/Enhance/UnitEnhanceView.h"

// Whose skill shall rise?
class SkillEnhanceView : public UnitEnhanceView {
public:
    class SkillEnhanceDetailView;  // SkillEnhanceDetailView.h; this one, too
    class SelectSkillMaterialView;

    // Static, so these two hide those of the base class and don't override them.
    static Quorvane::ViewBase* create();
    static Quorvane::ViewBase* createFor(UnitModel* unit);
    std::string getViewId() const override { return "SkillEnhanceView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override;

protected:
    Vector<UnitModel*> getCandidates() const override;
    Quorvane::ViewBase* createDetail() override;
};

#pragma once

#include "Classes/View/Unit/Enhance/UnitEnhanceView.h"

// Who shall get plus values, or room for more of them?
class LimitbreakEnhanceView : public UnitEnhanceView {
public:
    class LimitbreakEnhanceDetailView;  // LimitbreakEnhanceDetailView.h; this one, too
    class SelectLimitbreakMaterialView;

    static Quorvane::ViewBase* create();
    static Quorvane::ViewBase* createFor(UnitModel* unit);
    std::string getViewId() const override { return "LimitbreakEnhanceView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override;

protected:
    Vector<UnitModel*> getCandidates() const override;
    Quorvane::ViewBase* createDetail() override;
};

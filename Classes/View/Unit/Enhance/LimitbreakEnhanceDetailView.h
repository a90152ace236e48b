#pragma once

#include "Classes/View/Unit/Enhance/EnhanceDetailView.h"
#include "Classes/View/Unit/Enhance/LimitbreakEnhanceView.h"
#include "Classes/View/Unit/Enhance/SelectMaterialView.h"
#include "platform/engine/base/Make.h"

// Plus values and their limit rise, by what raises them.
class LimitbreakEnhanceView::LimitbreakEnhanceDetailView : public EnhanceDetailView {
public:
    static LimitbreakEnhanceDetailView* create(UnitEnhanceKeeper* keeper) {
        return engine::make<LimitbreakEnhanceDetailView>(keeper);
    }
    bool init(UnitEnhanceKeeper* keeper) override;
    std::string getViewId() const override { return "LimitbreakEnhanceView::LimitbreakEnhanceDetailView"; }

protected:
    Node* createMaterialList() override;
};

// What raises plus values and their limit.
class LimitbreakEnhanceView::SelectLimitbreakMaterialView : public SelectMaterialView {
public:
    static SelectLimitbreakMaterialView* create(UnitEnhanceKeeper* keeper) {
        return engine::make<SelectLimitbreakMaterialView>(keeper);
    }
    std::string getViewId() const override { return "LimitbreakEnhanceView::SelectLimitbreakMaterialView"; }

protected:
    bool isOffered(const UnitModel* unit) const override;
};

#include "Classes/View/Unit/Enhance/LimitbreakEnhanceDetailView.h"

#include "Classes/View/Widget/Panel/MaterialUnitPanel10.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/framework/UI/UILayer.h"

bool LimitbreakEnhanceView::LimitbreakEnhanceDetailView::init(UnitEnhanceKeeper* given) {
    if (!EnhanceDetailView::init(given)) return false;
    panel->setUsable({SelectMaterialType::Attack, SelectMaterialType::Hp, SelectMaterialType::Heal,
                      SelectMaterialType::Rainbow});
    layout->setShown("btn_custom_enhance", false);
    layout->setShown("btn_custom_enhance_disabled", true);
    return true;
}

Node* LimitbreakEnhanceView::LimitbreakEnhanceDetailView::createMaterialList() {
    return SelectLimitbreakMaterialView::create(keeper);
}

bool LimitbreakEnhanceView::SelectLimitbreakMaterialView::isOffered(const UnitModel* unit) const {
    const LimitbreakTargetStatus target = unit->getLimitbreakTarget();
    return target != LimitbreakTargetStatus::None && target != LimitbreakTargetStatus::Skill;
}

/*
 * Narrows the enhancement detail and its material list to units whose limit break target is the
 * skill; the detail hands its own controller to the list.
 */
#include "Classes/View/Unit/Enhance/SkillEnhanceDetailView.h"

#include "Classes/View/Widget/Panel/MaterialUnitPanel10.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/framework/UI/UILayer.h"

bool SkillEnhanceView::SkillEnhanceDetailView::init(UnitEnhanceKeeper* given) {
    // The panel and the layout are used unchecked from here on, so the base class has to succeed
    // first.
    if (!EnhanceDetailView::init(given)) return false;
    panel->setUsable({SelectMaterialType::Skill});
    layout->setShown("btn_custom_enhance", false);
    layout->setShown("btn_custom_enhance_disabled", true);
    return true;
}

Node* SkillEnhanceView::SkillEnhanceDetailView::createMaterialList() {
    return SelectSkillMaterialView::create(keeper);
}

bool SkillEnhanceView::SelectSkillMaterialView::isOffered(const UnitModel* unit) const {
    return unit->getLimitbreakTarget() == LimitbreakTargetStatus::Skill;
}

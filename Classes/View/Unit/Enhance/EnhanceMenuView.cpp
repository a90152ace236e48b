#include "Classes/View/Unit/Enhance/EnhanceMenuView.h"

#include "Classes/View/Unit/Awakening/UnitAwakeningView.h"
#include "Classes/View/Unit/Awakening/UnitExAwakeningView.h"
#include "Classes/View/Unit/Enhance/LimitbreakEnhanceView.h"
#include "Classes/View/Unit/Enhance/ReduceLimitbreaksView.h"
#include "Classes/View/Unit/Enhance/SkillEnhanceView.h"
#include "Classes/View/Unit/Enhance/UnitEnhanceView.h"
#include "Classes/View/Unit/Weapon/UnitEquipWeaponView.h"
#include "Classes/models/Player/ConfigModel.h"
#include "Classes/models/Player/My.h"

void EnhanceMenuView::addRows() {
    using Function = UnlockContentsModel::Function;
    // While a campaign runs, enhancements succeed beyond measure more often.
    const ConfigModel* campaign = My::configOf(ConfigType::EnhanceSuperSuccessBonus);
    const float bonus = campaign ? campaign->getValue() : 0;
    const struct {
        const char *prefix, *icon;
        Function function;
        float bonus;
        std::function<void()> open;
    } rows[] = {
        {"ENHANCE", "06_Unit/ico_UnitPowerup.png", Function::UnitEnhance, bonus,
         opening(UnitEnhanceView::create)},
        {"AWAKENING", "06_Unit/ico_UnitArousal.png", Function::UnitAwake, 0,
         opening(UnitAwakeningView::create)},
        {"SKILL_ENHANCE", "06_Unit/ico_SkllUp.png", Function::UnitEnhanceSkill, bonus,
         opening(SkillEnhanceView::create)},
        {"LIMITBREAK_ENHANCE", "06_Unit/ico_BreakLimit.png", Function::UnitEnhanceLimitbreak, bonus,
         opening(LimitbreakEnhanceView::create)},
        {"REDUCE_LIMITBREAKS", "06_Unit/ico_AppleExchange.png", Function::UnitEnhanceLimitbreak, 0,
         opening([] { return ReduceLimitbreaksView::create(ReduceLimitbreaksKeeper::create()); })},
        {"EQUIP_WEAPON", "06_Unit/ico_Accessor.png", Function::Accessor, 0,
         opening([] { return UnitEquipWeaponView::create(nullptr); })},
        {"EX_AWAKENING", "06_Unit/ico_UnitEX.png", Function::UnitExAwake, 0,
         opening(UnitExAwakeningView::create)},
    };
    for (const auto& row : rows) {
        BasicMenuList::BasicMenuListItem* item = add(row.prefix, row.icon, row.open);
        item->unlockFunction = row.function;
        item->bonusRate = row.bonus;
    }
}

Bars EnhanceMenuView::getBars() const {
    return {Footer::Unit, "UNITS", text("CAPTION")};
}

#include "Classes/View/TotalWar/Union/SlotText.h"

#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/Skill/CrashSkillModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"

using Slot = TotalWarUnionSlotType;

SlotText slotTextOf(UnitModel* unit, Slot slot) {
    if (!unit) return {};
    if (slot == Slot::SKILL) {
        SkillModel* skill = unit->getSkill();
        if (!skill) return {};
        return {skill->getName(), skill->getDescription(),
                Quorvane::Number::format(skill->getLevel(), skill->getCostCalculate(),
                                         Quorvane::Localized::textOf("TotalWar", "SKILL_TURN_LEVEL_FORMAT"))};
    }
    if (slot == Slot::CSKILL) {
        CrashSkillModel* skill = unit->getCrashSkill();
        return skill ? SlotText{skill->getName(), skill->getDescription(), ""} : SlotText{};
    }
    if (slot < Slot::ABILITY1 || slot > Slot::ABILITY6) return {};
    const auto abilities = unit->getValidAbilities();
    const auto index = static_cast<std::size_t>(slot) - static_cast<std::size_t>(Slot::ABILITY1);
    if (index >= abilities.size()) return {};
    return {abilities[index]->getName(), abilities[index]->getDescription(), ""};
}

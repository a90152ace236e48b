#include "Classes/View/TotalWar/Union/SlotText.h"

#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/Skill/CrashSkillModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"

using Quorvane::Localized;
using Slot = TotalWarUnionSlotType;

std::string skillTurnsOf(int level, int turns) {
    return Quorvane::Number::format(level, turns, Localized::textOf("TotalWar", "SKILL_TURN_LEVEL_FORMAT"));
}

SlotText slotTextOf(UnitModel* unit, Slot slot) {
    if (!unit) return {};
    if (slot == Slot::SKILL) {
        SkillModel* skill = unit->getSkill();
        if (!skill) return {};
        return {skill->getName(), skill->getDescription(),
                skillTurnsOf(skill->getLevel(), skill->getCostCalculate())};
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

std::string nameOf(Slot slot) {
    if (slot == Slot::MAIN) return Localized::textOf("TotalWar", "TITLE_MAIN");
    if (slot == Slot::SKILL) return Localized::textOf("UnitDetailView", "SKILL");
    if (slot == Slot::CSKILL) return Localized::textOf("UnitDetailView", "CRASH_SKILL");
    if (slot == Slot::ACCESSOR) return Localized::textOf("TotalWar", "TITLE_ACCESSOR");
    if (slot < Slot::ABILITY1 || slot > Slot::ABILITY6) return "";
    const int number = static_cast<int>(slot) - static_cast<int>(Slot::ABILITY1) + 1;
    return Localized::textOf("UnitDetailView", "ABILITY" + std::to_string(number));
}

std::string tribesOf(const UnitModel& unit) {
    if (unit.getSubTribe() == "none") return unit.getTribeName();
    return unit.getTribeName() + Localized::textOf("UnitDetailView", "TRIBE_DELIMITER") +
           unit.getSubTribeName();
}

/*
 * Reads the level and the saved turns from the unit's main skill once, on construction; later
 * changes to that skill don't show.
 */
#include "Classes/models/Unit/Skill/SkillTurns.h"

#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"

#include <iterator>

SkillTurns::SkillTurns(UnitModel* unit) {
    const SkillModel* skill = unit->getSkill();
    if (!skill) return;
    level = skill->getLevel() >= skill->getLevelMax() ? "MAX" : std::to_string(skill->getLevel());
    if (skill->getLevelupType() == SkillLevelupType::CostDown) saved = skill->getLevelupValue();
}

// With 2 turns saved, a skill of cost 8 takes 6.
int SkillTurns::of(const SkillModel* skill) const {
    return skill->getCost() - saved;
}

// Stage 0 and stages above 4 give an empty text.
std::string SkillTurns::stageName(std::size_t stage) {
    static constexpr const char* kNames[] = {"", "I", "II", "III", "IV"};
    return stage < std::size(kNames) ? kNames[stage] : "";
}

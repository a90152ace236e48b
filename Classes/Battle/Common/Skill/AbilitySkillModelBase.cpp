#include "Classes/Battle/Common/Skill/AbilitySkillModelBase.h"

namespace Battle {

void AbilitySkillModelBase::InitModelParams() {
    SkillModelBase::InitModelParams();
    AddParams({
        {Int, "active_in_turn", 0},     // 1 while the conditions hold
        {Int, "bugmax_effect_id", -1},  // that grants the ability
        {Int, "bugmax_effect_level", 0},
        {Int, "ignore_ability_lock", 0},
        {Int, "weapon_id", 0},  // that grants the ability
        {Int, "ability_levelup_pattern_id", 0},
        {Int, "level", 0},
    });
}

}  // namespace Battle

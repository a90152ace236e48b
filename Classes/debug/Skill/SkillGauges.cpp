/*
 * Fills a unit's skill gauges by reading each maximum from its own model and setting the gauge to
 * it, for one unit or the whole party.
 */
#include "Classes/debug/Skill/SkillGauges.h"

#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

namespace Battle {

void fillSkillGauges(UnitNode& unit) {
    auto most = [&](const std::string& name) { return unit.GetModel()->GetValue<int>(name.c_str()); };
    // Skills and stages count from 1, as the number is part of the key: max_skill_point_multiple_1
    // to _4, then max_skill_point_1 to _5.
    for (int skill = 1; skill <= 4; ++skill)
        unit.setSkillPointMultiple(most("max_skill_point_multiple_" + std::to_string(skill)), skill, true);
    for (int stage = 1; stage <= 5; ++stage)
        unit.setSkillPointChargeGrowth(most("max_skill_point_" + std::to_string(stage)), stage, true);
    unit.setSkillPoint(most("max_skill_point"), false);
}

void fillPartySkillGauges() {
    for (UnitNode* unit : PartyNode::ofBattle()->getUnitList()) fillSkillGauges(*unit);
}

}  // namespace Battle

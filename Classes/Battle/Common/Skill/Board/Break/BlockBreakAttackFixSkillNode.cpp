/*
 * Replaces the formula and the wording of BlockBreakAttackSkillNode; targets, damage and messages
 * stay as inherited.
 */
#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakAttackFixSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "libs/Quorvane/Text/Number.h"

namespace Battle {

long long BlockBreakAttackFixSkillNode::onCalcSkillAttackValue(CharacterNode*, int count) {
    // The performer's attack does not count: 3 panels with a "val" of 50 and a "lowest_val" of 200
    // give 350.
    return Arithmetic::truncate(count * preciseReal("val") + preciseReal("lowest_val"));
}

std::string BlockBreakAttackFixSkillNode::describeDamage(const std::string& panels) const {
    using Quorvane::Number;
    // "lowest_val" is shown as the base damage and "val" as the gain for each panel.
    return SkillDescriptionEncode::encodeEnemyTarget(text("target")) + "に" +
           Number::toString(real("lowest_val"), "%g") + "ダメージ(" + panels + "を吸収し効果" +
           Number::toString(real("val"), "%g") + "UP)";
}

}  // namespace Battle

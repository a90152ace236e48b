/*
 * Hits the whole other side once. The work is done by strikeOtherSide, which turns Reach::All into
 * "unit_all" for an enemy performer and "enemy_all" for a unit.
 */
#include "Classes/Battle/Common/Skill/Attack/SpreadAttackSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"

namespace Battle {

void SpreadAttackSkillNode::onExecuteDamageFixed(CharacterNode* performer, Targets, AttackFunction attack) {
    // The targets are ignored, as onSearchAttackTarget of the base returns none.
    strikeOtherSide(performer, attack, Reach::All, 1, isColorless());
}

SpreadAttackSkillNode::Parameters SpreadAttackSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(FloatParameter("val", true, 0), SelectableParameter("color", false, {"none"}));
}

std::string SpreadAttackSkillNode::getDescription(SkillCategory category) const {
    // Just enemy skills may carry this effect; the text is the same with or without a colour.
    SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
    return "全体攻撃";
}

}  // namespace Battle

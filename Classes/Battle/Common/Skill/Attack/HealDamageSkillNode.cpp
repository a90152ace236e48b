#include "Classes/Battle/Common/Skill/Attack/HealDamageSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

namespace Battle {

AttackSkillBaseNode::Targets HealDamageSkillNode::onSearchAttackTarget(CharacterNode* performer) {
    return strikesParty(performer) ? Targets() : findTargetList(true);
}

long long HealDamageSkillNode::onCalcSkillAttackValue(CharacterNode* performer) {
    auto* unit = dynamic_cast<UnitNode*>(performer);
    return unit ? Arithmetic::skillAttack(unit->getHeal(), real("val"), getLevelupValue()) : 0;
}

void HealDamageSkillNode::onExecuteDamageFixed(CharacterNode* performer, Targets targets,
                                               AttackFunction attack) {
    if (strikesParty(performer)) return;
    AttackSkillBaseNode::onExecuteDamageFixed(performer, std::move(targets), std::move(attack));
}

}  // namespace Battle

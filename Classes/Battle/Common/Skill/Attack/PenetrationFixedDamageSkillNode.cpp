#include "Classes/Battle/Common/Skill/Attack/PenetrationFixedDamageSkillNode.h"

#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

namespace Battle {

bool PenetrationFixedDamageSkillNode::strikesParty(CharacterNode* performer) const {
    return !dynamic_cast<UnitNode*>(performer);
}

void PenetrationFixedDamageSkillNode::onExecuteDamageFixed(CharacterNode* performer, Targets targets,
                                                           AttackFunction attack) {
    strike(performer, damageController().doMinusZero(performer, std::move(targets), std::move(attack),
                                                     findAttackColor(performer)));
}

}  // namespace Battle

#include "Classes/Battle/Common/Skill/Attack/AbsoluteFixedDamageSkillNode.h"

#include "Classes/Battle/Common/Damage/DamageController.h"

namespace Battle {

AttackSkillBaseNode::Targets AbsoluteFixedDamageSkillNode::onSearchAttackTarget(CharacterNode* performer) {
    return findCharacters(performer, true, false);
}

void AbsoluteFixedDamageSkillNode::onExecuteDamageFixed(CharacterNode* performer, Targets targets,
                                                        AttackFunction attack) {
    const int color = has("color") ? findAttribute() : colorOf(performer);
    if (color == 0) return;
    strike(performer, damageController().doAbsolute(performer, std::move(targets), std::move(attack), color),
           true);
}

}  // namespace Battle

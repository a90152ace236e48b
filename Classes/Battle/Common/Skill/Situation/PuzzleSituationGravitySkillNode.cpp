/*
 * Deals damage as a rate of the targets' hit points instead of from the performer's attack, so the
 * ordinary attack function passed in goes unused.
 */
#include "Classes/Battle/Common/Skill/Situation/PuzzleSituationGravitySkillNode.h"

#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Skill/Attack/Gravity.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"

namespace Battle {

std::vector<CharacterNode*> PuzzleSituationGravitySkillNode::onSearchAttackTarget(CharacterNode* invoker) {
    return Gravity::findTargets(invoker, text("target"));
}

// The order matters: the records are worked out first, then applied, then shown, and the units'
// counters come last, after the damage they answer. The rate is "val" times the sum of the shares,
// so 0.3 with shares of 0.5 and 0.25 is 0.225.
void PuzzleSituationGravitySkillNode::onExecuteDamageFixed(CharacterNode* invoker, AttackFunction) {
    DamageController& damage = *BattleManager::getInstance()->getDamageController();
    std::vector<DamageInfo> records = damage.doGravityTargetHp(
        invoker, onSearchAttackTarget(invoker), SituationPanels::findRate(shares, real("val")));
    Gravity::apply(damage, invoker, records);
    playSkillEffectAnimation(invoker, records, text("target"));
    damage.invokeUnitCounter();
}

}  // namespace Battle

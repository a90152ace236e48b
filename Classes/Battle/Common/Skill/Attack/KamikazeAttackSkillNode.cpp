/*
 * Strikes the whole other side and then deals the performer a deadly blow of its own. The targets
 * found beforehand are ignored, because the first step reaches everyone and the second only the
 * performer.
 */
#include "Classes/Battle/Common/Skill/Attack/KamikazeAttackSkillNode.h"

#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"

namespace Battle {

void KamikazeAttackSkillNode::onExecuteDamageFixed(CharacterNode* performer, Targets, AttackFunction attack) {
    if (!performer) return;
    // The attack comes first, so it is dealt before the performer takes its own deadly blow.
    publishAttack(performer, attack);
    publishSuicide(performer);
}

void KamikazeAttackSkillNode::publishAttack(CharacterNode* performer, AttackFunction attack) {
    strikeOtherSide(performer, attack, Reach::All, 1, false);
}

void KamikazeAttackSkillNode::publishSuicide(CharacterNode* performer) {
    constexpr long long kDeadly = 99'999'999;  // the performer's barriers may still save it
    DamageController& damage = damageController();
    // The performer is both attacker and sole target.
    DamageList records = damage.doMinusZero(
        performer, {performer}, [](CharacterNode*, CharacterNode*) { return kDeadly; }, 0);
    // The sides look swapped because the damage falls on the performer's own: one that strikes the
    // party is itself among the enemies.
    if (strikesParty(performer)) {
        damage.AddSkillDamageToEnemy(records, false, true, true);
    } else {
        damage.AddSkillDamageToParty(records, false, true, true, "normal", false);
    }
}

KamikazeAttackSkillNode::Parameters KamikazeAttackSkillNode::getParameters() const {
    return SkillDescription::parameters(SkillDescription::FloatParameter("val", true, 0));
}

std::string KamikazeAttackSkillNode::getDescription(SkillCategory category) const {
    SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
    return "自爆攻撃";
}

}  // namespace Battle

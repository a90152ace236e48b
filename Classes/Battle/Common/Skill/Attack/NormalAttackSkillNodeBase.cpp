/*
 * Carries out the plain-style hits for the effects derived from this class. The type of the
 * performer decides which side is hit: DamageController first makes the records, then adds them to
 * that side, and the animation is played from the same records.
 */
#include "Classes/Battle/Common/Skill/Attack/NormalAttackSkillNodeBase.h"

#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

#include <algorithm>

namespace Battle {

void NormalAttackSkillNodeBase::strikeOtherSide(CharacterNode* performer, const AttackFunction& attack,
                                                Reach reach, int hits, bool isColorless) {
    // A count of 150 is cut to 100 before any record is made.
    hits = std::min(hits, kMostHits);
    DamageController& damage = damageController();
    DamageList records;
    std::string target;
    if (auto* enemy = dynamic_cast<EnemyNode*>(performer)) {
        target = reach == Reach::All ? "unit_all" : "unit_one";
        // For an enemy the attack function is called once, here, with the enemy as both arguments,
        // so all its hits start from one value. A unit's function is handed on uncalled.
        records = damage.getSkillNormalAttackToParty(enemy, target, hits, attack(enemy, enemy), isColorless);
        damage.AddSkillDamageToParty(records, true, true, true, "normal", false);
    } else if (auto* unit = dynamic_cast<UnitNode*>(performer)) {
        target = reach == Reach::All ? "enemy_all" : "enemy_one";
        records = damage.getNormalAttackToEnemy(unit, target, hits, attack);
        damage.AddSkillDamageToEnemy(records, true, true, true);
    } else {
        // A null performer also ends here, without damage or animation.
        return;
    }
    playSkillEffectAnimation(performer, records, target);
}

}  // namespace Battle

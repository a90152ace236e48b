/*
 * Answers an attacker with a blow from the status's owner, if the attacker's colour fits. The
 * records made by strike are dealt to the side opposite the owner and then shown.
 */
#include "Classes/Battle/Common/Status/Counter/CounterStatusNode.h"

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"

namespace Battle {

int CounterStatusNode::getTargetAttribute() const {
    static constexpr const char* kTargets[] = {"enemy_red", "enemy_green", "enemy_blue", "enemy_yellow"};
    const std::string target = getTargetStr();
    for (int i = 0; i < 4; ++i) {
        // Colours count from 1 in the table's order, so "enemy_blue" gives 3; other texts give 0.
        if (target == kTargets[i]) return i + 1;
    }
    return 0;
}

void CounterStatusNode::invokeCounter(CharacterNode* owner, CharacterNode* attacker) {
    if (!PartyNode::ofBattle()->isAlive()) return;
    const int color = getTargetAttribute();
    if (color != 0 && static_cast<int>(attacker->getAttribute()) != color) return;
    DamageList records = strike(owner, {attacker}, "");
    // The same status works on both sides: an enemy's answer goes to the party, a unit's to the
    // enemies.
    if (dynamic_cast<EnemyNode*>(owner)) {
        dealToParty(records);
    } else {
        dealToEnemies(records);
    }
    show(records);
}

}  // namespace Battle

/*
 * Lets the party's unit at "index" strike back, whichever owner is passed in. One target search
 * decides whether this attacker is answered, and a second one whom the blow hits, so an attack by
 * one enemy can be answered against others. An empty list of records means no counter.
 */
#include "Classes/Battle/Common/Status/Counter/NewCounterStatusNode.h"

#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

#include <algorithm>

namespace Battle {

NewCounterStatusNode::DamageList NewCounterStatusNode::getCounterDamages(CharacterNode* performer,
                                                                         CharacterNode* attacker) const {
    const auto answered =
        TargetingStrategy::findSkillTargets(performer, text("invoke_condition"), false, true, true);
    // An attacker outside "invoke_condition" ends it here, before any damage is worked out.
    if (std::find(answered.begin(), answered.end(), attacker) == answered.end()) return {};
    std::vector<CharacterNode*> targets;
    // "attacker" is handled here and not by the targeting search, which isn't given the attacker.
    if (text("counter_target") == "attacker") {
        targets.push_back(attacker);
    } else {
        for (NodeBase* node :
             TargetingStrategy::findSkillTargets(performer, text("counter_target"), false, false, false)) {
            if (auto* character = dynamic_cast<CharacterNode*>(node)) targets.push_back(character);
        }
    }
    return strike(performer, targets, text("animation"));
}

void NewCounterStatusNode::invokeCounter(CharacterNode*, CharacterNode* attacker) {
    const PartyNode* party = PartyNode::ofBattle();
    UnitNode* performer = party->getUnitAtIndex(number("index"));
    // An index without a unit gives no counter, and neither does a defeated party.
    if (!party->isAlive() || !performer) return;
    DamageList records = getCounterDamages(performer, attacker);
    if (records.empty()) return;
    dealToEnemies(records);
    // The records are also handed to the controller as the player's counter damage, after they
    // have been dealt.
    BattleManager::getInstance()->getDamageController()->addPlayerCounterDamage(records);
}

}  // namespace Battle

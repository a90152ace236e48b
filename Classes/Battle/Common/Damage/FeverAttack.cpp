/*
 * Hands what a tap broke on the fever board to the party's units, and pays it out when the fever
 * ends. All fever skills are invoked before the first unit strikes, then each unit attacks in view
 * order, and the healing of all units is added up into one sum. The hits use the same rounding
 * switch as the normal party attack, so it is read from the battle's model first and written back
 * last.
 */
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Status/Enhance/DamageUpStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>

namespace Battle {

void DamageController::entryFeverBurstInfo(FeverBurstInfo info) {
    for (UnitNode* unit : PartyNode::ofBattle()->getUnitList()) unit->entryFeverBurstInfo(info);
}

void DamageController::beginFeverAttack() {
    partyAttackDamages.clear();
    BattleNode* battle = BattleNode::getInstance();
    roundsUp = battle->GetModel()->GetValue<int>("round_up") != 0;  // a resumed battle goes on with it
    // The order matters: each hit flips roundsUp, so another order would round other units' damage
    // up.
    const std::vector<UnitNode*> units = getUnitsByView();
    for (UnitNode* unit : units) {
        const int panels = unit->getTotalFeverSkillBlockCount();
        if (panels <= 0) continue;
        const auto ownUnits = std::count_if(units.begin(), units.end(), [unit](const UnitNode* other) {
            return other->getOwnerPeerId() == unit->getOwnerPeerId();
        });
        unit->invokeFeverSkill(panels, playerCount, static_cast<int>(ownUnits));
    }
    for (UnitNode* unit : units) attackInFever(unit);
    sendEffectDamageInfo(partyAttackDamages, MessageType::FeverAttackSequence);

    long long heal = 0;
    for (UnitNode* unit : units) heal += unit->getTotalFeverHealPoint(playerCount);
    // With nothing to heal, neither the party nor the message queue hears of it.
    if (heal != 0) {
        PartyNode::ofBattle()->setHealHp(heal);
        auto* message = new Message(MessageType::AttackHeal);
        message->SetValue(MessageParameter::Heal, heal);
        manager->PostMessage(message);
    }
    manager->goToNextStateAfter(0.1f);
    StatusConditionManager::getInstance()->onUnitAttackEnd();
    StatusConditionManager::getInstance()->updateStatusConditions();

    battle->GetModel()->SetValue("round_up", roundsUp ? 1 : 0);
    battle->setFeverLevel(0);
    // Points waiting in feverPoint are handed over after the level is back at 0, then cleared so
    // that they count once.
    if (feverPoint > 0) {
        battle->setFeverPoint(feverPoint, true);
        feverPoint = 0;
    }
}

// One hit with all that the fever gave, against the enemy's whole defence.
void DamageController::attackInFever(UnitNode* unit) {
    // Built anew for each unit, because a hit wears the map down. Against a defence of 300, two
    // units with 500 points each deal 200; with a shared map the second would deal 500.
    DefenseMap defenses = createEnemyDefenseMap();
    auto hit = [&](CharacterNode*, CharacterNode* enemy) {
        DamageInfo info;
        info.invoker = unit;
        info.target = enemy;
        const float rate = getDamageUpRate(unit, &DamageUpStatusNode::isFeverAttackTarget, 1, info.isKiller);
        info.value = getDefaultUnitToEnemyDamage(unit, static_cast<EnemyNode*>(enemy),
                                                 unit->getTotalFeverAttackPoint(playerCount), rate, defenses);
        info.attribute = static_cast<int>(unit->getAttribute());
        info.damageType = DamageInfo::Fever;
        return info;
    };
    for (DamageInfo& record : getPlayerAttackDamage(unit, hit, 1)) {
        // Changes the value in place, so the enemy's loss and the record sent on agree.
        checkAttackBoosterDamage(record.value);
        static_cast<EnemyNode*>(record.target)->damaged(record.value, false);
        record.attackCount = unit->getTotalFeverAttackCount();
        if (record.attackCount > 0) addEnemyCounterTarget(record.target, record.invoker);
        partyAttackDamages.push_back(std::move(record));
    }
}

}  // namespace Battle

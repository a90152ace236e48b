/*
 * Builds the records of skill hits and deals them to the enemies. getNormalAttackToEnemy only
 * fills in records, with the value after defence and the rate from statuses; no enemy loses HP
 * there. AddSkillDamageToEnemy then applies barriers, rate and booster, and writes the damage
 * dealt back into the same records. Which statuses and barriers count depends on the state that
 * the battle manager is in at the time of the call, so the same record can come out differently in
 * another state.
 */
#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/Battle/Common/Status/Barrier/AttackSkillBarrierBaseStatusNode.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Status/Enhance/ExtraDamageStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/FieldDamageUpStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

#include <algorithm>

namespace Battle {
namespace {

bool isSkillState(const StateSnapshot& state) {
    return state.isState(StateId::Skill) || state.isState(StateId::AbilitySkillDamage);
}

bool isCrashState(const StateSnapshot& state) {
    return state.isState(StateId::PartyAttack) || state.isState(StateId::FeverAttack);
}

bool isCounterState(const StateSnapshot& state) {
    return state.isState(StateId::EnemyAttack) || state.isState(StateId::EnemySkill) ||
           state.isState(StateId::EnemyChangeFormSkill);
}

// What an enemy's barriers leave of a skill's hit
struct BarrierEffect {
    double factor = 1;
    bool isStopped = false;  // not even a single point comes through
    bool isReflected = false;
};

// Guards multiply: 0.25 and 0.5 leave 0.75 * 0.5 = 0.375. A single barrier is tried as guard, then
// as one that invalidates, then as one that reflects, and the first match decides. The loop goes
// on after a stop, so a later barrier can still reflect.
BarrierEffect effectOfBarriers(const DamageInfo& record) {
    BarrierEffect effect;
    for (auto* barrier : activeStatuses<AttackSkillBarrierBaseStatusNode>(record.target)) {
        if (barrier->canGuard(record.invoker, record.attribute)) {
            effect.factor *= static_cast<double>(1.0f - barrier->getValue());
            continue;
        }
        const bool isInvalidated = barrier->canInvalid(record.invoker, record.attribute);
        if (!isInvalidated && !barrier->canReflect(record.invoker, record.attribute)) continue;
        effect.factor = 0;
        effect.isStopped = true;
        effect.isReflected |= !isInvalidated;
    }
    return effect;
}

}  // namespace

void DamageController::AddSkillDamageToEnemy(DamageList& records, bool counter, bool barrier, bool useRate) {
    // Outside the skill states, as for crash skills in a party attack, barriers are not asked at
    // all.
    const bool meetsBarriers = barrier && isSkillState(manager->getCurrentState());
    for (DamageInfo& record : records) {
        auto* enemy = dynamic_cast<EnemyNode*>(record.target);
        if (!enemy) continue;
        const BarrierEffect effect = meetsBarriers ? effectOfBarriers(record) : BarrierEffect();
        // A guarded hit still deals at least 1, while a stopped one may fall to 0.
        const long long least = effect.isStopped ? 0 : 1;
        long long extra = 0;
        // Tested by flag, because the lower limit would otherwise give every hit 1 point of extra
        // damage.
        if (record.hasExtraDamage) {
            extra = std::max(least,
                             Arithmetic::truncate(static_cast<double>(record.extraDamage) * effect.factor));
        }
        // Only the main damage gets the rate and the booster; extra damage meets the barriers
        // alone. With a factor of 0.375 and a rate of 2, a value of 1000 becomes 750 and an extra
        // of 100 becomes 37, so 787 without a booster.
        const double factor = useRate ? effect.factor * record.damageUpRate : effect.factor;
        long long damage = std::max(least, Arithmetic::truncate(static_cast<double>(record.value) * factor));
        checkAttackBoosterDamage(damage);
        const bool isOwnSide = dynamic_cast<EnemyNode*>(record.invoker);
        enemy->damaged(extra + damage, isOwnSide);  // what enemies do to themselves is none of the party's
        if (counter) addEnemyCounterTarget(enemy, record.invoker);
        if (effect.isReflected) addEnemyReflectTarget(enemy, record);  // as it came in
        // Written back only now, since the reflect target above needs the values from before the
        // barriers.
        record.value = damage;
        record.extraDamage = extra;
    }
    PartyNode* party = PartyNode::ofBattle();
    // A cleared floor comes first: the reflect message is then not posted, even if reflects has
    // entries.
    if (party && party->isAlive() && isFloorCleared()) {
        manager->PostMessage(new Message(MessageType::EnemyDead));
    } else if (!reflects.empty()) {
        manager->PostMessage(new Message(MessageType::ReflectSkillDamage));
    }
    StatusConditionManager::getInstance()->onUnitAttackEnd();
}

DamageController::DamageList DamageController::getNormalAttackToEnemy(UnitNode* unit,
                                                                      std::string targetKeyword, int count,
                                                                      DamageFunction attack) {
    const BlockAttribute color = unit->getAttribute();
    DamageList records;
    for (int i = 0; i < count; ++i) {
        // Targets are looked up again in each round. With the same three enemies found, a count of
        // 2 gives six records; a count of 0 gives none.
        for (EnemyNode* enemy : TargetingStrategy::findTargetEnemyNodes(targetKeyword, true)) {
            if (isGone(enemy)) continue;
            DamageInfo record;
            record.invoker = unit;
            record.target = enemy;
            record.attribute = static_cast<int>(color);
            // Comes after invoker, target and attribute, as reducedByDefense is handed the record
            // too.
            record.value = reducedByDefense(record, attack(unit, enemy));
            calcSkillAttackDamageUpStatusRatio(unit, record);
            records.push_back(std::move(record));
        }
    }
    return records;
}

void DamageController::calcSkillAttackDamageUpStatusRatio(CharacterNode* attacker, DamageInfo& record) {
    const StateSnapshot state = manager->getCurrentState();
    const bool isUnit = dynamic_cast<UnitNode*>(attacker);
    // Set back to 1, so that a second call does not multiply the rates twice. The rate is only
    // stored here; it takes effect when AddSkillDamageToEnemy is called with useRate.
    record.damageUpRate = 1;
    auto apply = [&](const DamageUpStatusNode& status, bool countersNow) {
        // A status that fits in several ways still multiplies once. Enemies have their own states,
        // and crash skills do not count for them.
        const bool counts = isUnit ? (status.isSkillTarget() && isSkillState(state)) ||
                                         (status.isCrashSkillTarget() && isCrashState(state)) ||
                                         (status.isCounterTarget() && countersNow)
                                   : (status.isSkillTarget() && state.isState(StateId::EnemySkill)) ||
                                         (status.isCounterTarget() && state.isState(StateId::EnemyCounter));
        if (!counts) return;
        record.damageUpRate *= status.getDamageRate();
        if (isUnit) record.isKiller |= status.isKiller();
    };
    const bool isCounter = isCounterState(state);
    for (auto* status : activeStatuses<DamageUpStatusNode>(attacker)) {
        // This further state lets a unit's own counter statuses count, but not those of the field.
        apply(*status, isCounter || state.isState(StateId::TotalWarEnemyChangeFormSkill));
    }
    for (auto* status : activeStatuses<FieldDamageUpStatusNode>(battleField())) {
        if (status->isTarget(attacker)) apply(*status, isCounter);
    }
}

void DamageController::calcSkillAttackExtraDamage(CharacterNode* attacker, DamageInfo& record) {
    // Enemies get no extra damage, and their record stays untouched.
    if (!dynamic_cast<UnitNode*>(attacker)) return;
    const StateSnapshot state = manager->getCurrentState();
    long long sum = 0;
    for (auto* status : activeStatuses<ExtraDamageStatusNode>(attacker)) {
        // Amounts are added, not multiplied: 100 and 50 give 150. Unlike the rate, extra damage
        // for crash skills counts in the party attack but not in the fever's.
        const bool counts = (status->isSkillTarget() && state.isState(StateId::Skill)) ||
                            (status->isCrashSkillTarget() && state.isState(StateId::PartyAttack)) ||
                            (status->isAbilitySKillTarget() && state.isState(StateId::AbilitySkillDamage));
        if (counts) sum += status->getDamageValue();
    }
    record.extraDamage = sum;
    // The flag is only set, never cleared. A sum of 0 leaves it alone, so no extra point is dealt
    // for it.
    if (sum > 0) record.hasExtraDamage = true;
}

}  // namespace Battle

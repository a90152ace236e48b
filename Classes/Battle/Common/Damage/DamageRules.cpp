/*
 * Works out what a skill's blow does to its targets and hands back records, without taking hit
 * points from anyone. Most rules go through hitEach, which skips targets that are gone, tells the
 * status conditions, lets the rule fill in the value and then has complete add what the attacker's
 * statuses give. The rules differ in what reduces the value: barriers, colours, defence, or a
 * share of hit points in its place. The damageUpRate of a record isn't part of its value yet;
 * whoever applies the record multiplies by it.
 */
#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Status/Barrier/AttributeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Barrier/FieldAttributeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Barrier/FieldOstrelAttributeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

#include <algorithm>

namespace Battle {
namespace {

using DamageList = DamageController::DamageList;

long long reduce(long long damage, float rate) {
    const float value = static_cast<float>(damage);
    return Arithmetic::truncate(value - std::floor(value * rate));
}

// The first barrier against the attacker; those that skills made come first.
const AttributeBarrierStatusNode* ownBarrier(CharacterNode* target, CharacterNode* attacker) {
    // Only a candidate: a skill's barrier found later among the children still goes before it. The
    // active condition is asked of abilities' barriers only. Null when nothing fits, and then the
    // target's own side reduces nothing.
    const AttributeBarrierStatusNode* ofAbility = nullptr;
    for (NodeBase* child : target->children()) {
        auto* barrier = dynamic_cast<AttributeBarrierStatusNode*>(child);
        if (!barrier || !barrier->isBarrierTarget(attacker)) continue;
        if (barrier->getSkillKindType() == StatusNodeBase::Skill) return barrier;
        if (!ofAbility && barrier->isAbility() && barrier->isConditionActive()) ofAbility = barrier;
    }
    return ofAbility;
}

// All of the field's barriers of that class act, one after the other.
template <class Barrier>
long long reduceByField(CharacterNode* target, long long damage, CharacterNode* attacker) {
    // Rates act on what the previous barrier left and aren't added up: two of 0.5 turn 1000 into
    // 500 and then 250, not 0.
    for (auto* barrier : activeStatuses<Barrier>(battleField())) {
        if (barrier->isBarrierTarget(attacker) && barrier->isTarget(target)) {
            damage = reduce(damage, barrier->getReductionRate());
        }
    }
    // Only a negative result is raised to 1. A zero stays zero, so callers that need at least 1
    // see to it themselves.
    return damage < 0 ? 1 : damage;
}

// What all rules have in common around the hit itself: the attacker's statuses add to it.
void complete(DamageController& controller, DamageInfo& record) {
    // The record needs its invoker and target before it comes here, as both are used below.
    record.isLastHit = true;
    controller.calcSkillAttackDamageUpStatusRatio(record.invoker, record);
    controller.calcSkillAttackExtraDamage(record.invoker, record);
    const long long extra = controller.getBarrieredDamage(record.target, record.extraDamage, record.invoker);
    // Extra damage meets barriers and defence on its own, without the colours: 300 against a
    // defence of 120 with no barrier leaves 180. The lower limit holds even when the statuses
    // added nothing, so an extraDamage of 1 doesn't prove that there was any.
    record.extraDamage = std::max(1LL, extra - record.target->getDefense());
}

// A record for each target that is still there; `hit` fills in its value.
template <class Hit>
DamageList hitEach(DamageController& controller, CharacterNode* attacker,
                   const std::vector<CharacterNode*>& targets, int color, Hit hit) {
    DamageList records;
    for (CharacterNode* target : targets) {
        // Skipped targets leave no gap, so a record's place in the result can't be used as an
        // index into the targets.
        if (isGone(target)) continue;
        // Comes before the value is worked out, so the hit is reckoned with whatever the
        // conditions have changed by then.
        StatusConditionManager::getInstance()->onAttackToTarget(attacker, target);
        DamageInfo record;
        record.invoker = attacker;
        record.target = target;
        record.attribute = color;
        hit(record);
        complete(controller, record);
        records.push_back(std::move(record));
    }
    return records;
}

double affinityOf(const DamageInfo& record) {
    return Arithmetic::affinity(static_cast<BlockAttribute>(record.attribute), record.target->getAttribute());
}

// Never less than 1, so even a tiny share of few hit points counts: 999 at 0.5 gives 499, and 1 at
// 0.25 gives 1.
long long shareOf(long long hitPoints, double rate) {
    return std::max(1LL, Arithmetic::truncate(static_cast<double>(hitPoints) * rate));
}

}  // namespace

// The order matters: barriers first, then the colours' factor, and defence comes off last,
// unscaled. With a barrier of 0.25, a factor of 2 and a defence of 300, a blow of 1000 becomes
// 750, 1500 and finally 1200. The record's value isn't read, so it may still be empty.
long long DamageController::reducedByDefense(const DamageInfo& record, long long damage) {
    damage = getBarrieredDamage(record.target, damage, record.invoker);
    return std::max(1LL, Arithmetic::multiplySubtract(static_cast<double>(damage), affinityOf(record),
                                                      static_cast<double>(record.target->getDefense())));
}

long long DamageController::getBarrieredDamage(CharacterNode* target, long long damage,
                                               CharacterNode* attacker) {
    // At most one of the target's own barriers acts, however many it carries; the field's then
    // work on what is left.
    if (const auto* barrier = ownBarrier(target, attacker))
        damage = reduce(damage, barrier->getReductionRate());
    return reduceByField<FieldAttributeBarrierStatusNode>(target, damage, attacker);
}

// The target's own barriers aren't asked here.
long long DamageController::getAbsoluteBarrieredDamage(CharacterNode* target, long long damage,
                                                       CharacterNode* attacker) {
    return reduceByField<FieldOstrelAttributeBarrierStatusNode>(target, damage, attacker);
}

DamageList DamageController::doMinusTargetDefense(CharacterNode* attacker,
                                                  std::vector<CharacterNode*> targets, DamageFunction damage,
                                                  int color) {
    return hitEach(*this, attacker, targets, color, [&](DamageInfo& record) {
        record.value = reducedByDefense(record, damage(attacker, record.target));
    });
}

// Barriers and colours count, but defence doesn't.
DamageList DamageController::doMinusZero(CharacterNode* attacker, std::vector<CharacterNode*> targets,
                                         DamageFunction damage, int color) {
    return hitEach(*this, attacker, targets, color, [&](DamageInfo& record) {
        const long long value = getBarrieredDamage(record.target, damage(attacker, record.target), attacker);
        record.value = std::max(1LL, Arithmetic::truncate(static_cast<double>(value) * affinityOf(record)));
    });
}

DamageList DamageController::doAntiTarget(CharacterNode* attacker, std::vector<CharacterNode*> targets,
                                          AntiFunction damage, int color) {
    return hitEach(*this, attacker, targets, color, [&](DamageInfo& record) {
        long long used = 0, other = 0;
        // The callback gives both values whatever it answers; on false they change places, so that
        // `used` is the one that hits. With 500 and 200, a strong skill hits with 500 and another
        // with 200.
        if (!damage(attacker, record.target, used, other)) std::swap(used, other);
        record.value = reducedByDefense(record, used);
        // Compares the values and doesn't repeat the callback's answer: a strong skill whose two
        // values are equal isn't marked.
        record.isAnti = used > other;
    });
}

DamageList DamageController::doAbsorbTargetDamage(CharacterNode* attacker,
                                                  std::vector<CharacterNode*> targets, DamageFunction damage,
                                                  int color, double absorbRate, long long& absorbed) {
    DamageList records = doMinusTargetDefense(attacker, std::move(targets), std::move(damage), color);
    // The detour through float keeps the rate at float precision: 0.7 becomes about 0.69999999,
    // which can shift a truncated result by one.
    const double rate = static_cast<float>(absorbRate);
    for (const DamageInfo& record : records) {
        const long long dealt = Arithmetic::truncate(static_cast<float>(record.value) * record.damageUpRate);
        // Adds to what the caller passed in, so that has to be set beforehand. The records aren't
        // applied yet, hence the rate above: a value of 1000 with a damageUpRate of 1.5 and an
        // absorbRate of 0.5 adds 750. Extra damage isn't absorbed.
        absorbed += std::max(0LL, Arithmetic::truncate(static_cast<double>(dealt) * rate));
    }
    checkAttackBoosterDamage(absorbed);
    return records;
}

// Neither colours nor defence touch this value, and no lower limit is set: a callback's 0 stays 0.
DamageList DamageController::doAbsolute(CharacterNode* attacker, std::vector<CharacterNode*> targets,
                                        DamageFunction damage, int color) {
    return hitEach(*this, attacker, targets, color, [&](DamageInfo& record) {
        record.value = getAbsoluteBarrieredDamage(record.target, damage(attacker, record.target), attacker);
    });
}

DamageList DamageController::doGravityTargetHp(CharacterNode* attacker, std::vector<CharacterNode*> targets,
                                               double rate) {
    DamageList records;
    bool partyWasTold = false;
    auto* conditions = StatusConditionManager::getInstance();
    for (CharacterNode* target : targets) {
        DamageInfo record;
        if (auto* enemy = dynamic_cast<EnemyNode*>(target)) {
            if (isGone(enemy)) continue;
            conditions->onAttackToTarget(attacker, enemy);
            // A share of what the enemy has left now, with no barrier, colour or defence taken
            // into account.
            record.value = enemy->isGravityDamageCut() ? 1 : shareOf(enemy->getHp(), rate);
        } else if (dynamic_cast<UnitNode*>(target)) {
            // The hit is on the one pool of all units.
            PartyNode* party = PartyNode::ofBattle();
            // The whole party is told, not just the targets, and once for the call, however many
            // units are hit.
            if (!partyWasTold) {
                for (UnitNode* unit : party->getUnitList()) conditions->onAttackToTarget(attacker, unit);
            }
            partyWasTold = true;
            // Nothing is taken off between records, so units get equal shares: three of them at a
            // rate of 0.1 with 1000 in the pool make three records of 100.
            record.value = shareOf(party->getCurrentHp(), rate);
        } else {
            continue;
        }
        record.invoker = attacker;
        record.target = target;
        // With any other attacker the colour stays 0. It has to be set before complete, which
        // passes the record on to the status rules.
        if (dynamic_cast<EnemyNode*>(attacker)) record.attribute = static_cast<int>(attacker->getAttribute());
        complete(*this, record);
        records.push_back(std::move(record));
    }
    return records;
}

DamageList DamageController::doGravityTargetHpToParty(CharacterNode* attacker,
                                                      std::vector<CharacterNode*> targets, double rate) {
    // Also drops null entries, since the cast fails on them. What remains goes through hitEach, so
    // here each target is told for itself.
    targets.erase(std::remove_if(targets.begin(), targets.end(),
                                 [](CharacterNode* target) { return !dynamic_cast<UnitNode*>(target); }),
                  targets.end());
    return hitEach(*this, attacker, targets, 0, [&](DamageInfo& record) {
        record.value = shareOf(PartyNode::ofBattle()->getCurrentHp(), rate);
    });
}

}  // namespace Battle

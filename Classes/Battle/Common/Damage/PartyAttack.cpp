/*
 * Carries out the party's attack once the taps are recorded. beginPartyAttack comes first: it
 * takes the net panel damage from the party and invokes the crash skills, unless the panels have
 * beaten the party. onPartyAttack then waits for a unit attack message, settles damage and healing
 * again, and lets each attacker strike once per tap record. All these hits share one defence map
 * and the roundsUp switch, so the order of units, taps and hits changes the numbers. The helpers
 * for rates, defence and the booster also serve the fever attack, and the booster serves skills
 * too.
 */
#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageCalculator.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Skill/BombSkillNodeBase.h"
#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"
#include "Classes/Battle/Common/Status/Attack/EnhanceAllAttackCommandStatusNode.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Status/Enhance/FieldDamageUpStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/HackingStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/SleepStatusNode.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/base/Log.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace Battle {
namespace {

// How strongly a unit attacks, and how that looks.
struct AttackRate {
    float rate = 1;
    std::string animationId;
};

template <class Status>
AttackRate rateOf(const Status& status) {
    return {status.getDamageRate(), status.getAttackAnimationId()};
}

// The unit in front is never weakened by a command. Of abilities the strongest counts.
AttackRate frontRate(const UnitNode& unit) {
    // A command from a skill shuts the abilities out even when it is weak: a skill at 0.8 beside
    // an ability at 1.5 gives the plain rate 1 with no animation.
    const auto bySkill = unit.getStatusListByType<EnhanceAllAttackCommandStatusNode>(StatusNodeBase::Skill);
    if (!bySkill.empty())
        return bySkill.front()->getDamageRate() > 1 ? rateOf(*bySkill.front()) : AttackRate();
    // Starts at 1, so an ability at 1 or below is never chosen, and of two equal ones the earlier
    // stays.
    AttackRate best;
    for (auto* status :
         unit.getStatusListByType<EnhanceAllAttackCommandStatusNode>(StatusNodeBase::Ability)) {
        if (status->isConditionActive() && status->getDamageRate() > best.rate) best = rateOf(*status);
    }
    return best;
}

// Those who join in do so by the first command.
AttackRate followerRate(const UnitNode& unit) {
    // Unlike the unit in front, a follower can be weakened: a skill's rate of 0.5 is used as it
    // is. Among abilities the first active one wins, even if a later one is stronger.
    const auto bySkill = unit.getStatusListByType<AllAttackCommandStatusNode>(StatusNodeBase::Skill);
    if (!bySkill.empty()) return rateOf(*bySkill.front());
    for (auto* status : unit.getStatusListByType<AllAttackCommandStatusNode>(StatusNodeBase::Ability)) {
        if (status->isConditionActive()) return rateOf(*status);
    }
    return {};
}

// Asks only whether such a child is there, not whether its condition is active. Subclasses of
// Status count too.
template <class Status>
bool hasStatus(const UnitNode& unit) {
    const auto& children = unit.children();
    return std::any_of(children.begin(), children.end(),
                       [](NodeBase* child) { return dynamic_cast<Status*>(child) != nullptr; });
}

bool joinsAttack(const UnitNode& unit, const UnitNode* front) {
    // Looked at before the front test, so these two statuses give false for the unit in front as
    // well.
    if (hasStatus<SleepStatusNode>(unit) || hasStatus<HackingStatusNode>(unit)) return false;
    return &unit == front || hasActiveStatus<AllAttackCommandStatusNode>(&unit);
}

// Shares a tap's attack points out over its hits. The last one gets what truncation has left over.
class HitPoints {
public:
    // 10 points over 3 hits give 3, 3 and 4: each share is 10 / 3 cut to 3, and the last adds the
    // 1 that is missing from 9. The object must live through all hits of a tap, since it counts
    // them itself.
    explicit HitPoints(UnitAttackPointData points) : points(points) {}
    long long next() {
        const long long share = Arithmetic::truncate(points.attackPoint / static_cast<float>(points.count));
        dealt += share;
        if (++hits != points.count) return share;
        return Arithmetic::truncate(static_cast<float>(share) +
                                    (points.attackPoint - static_cast<float>(dealt)));
    }

private:
    UnitAttackPointData points;
    long long dealt = 0;
    int hits = 0;
};

// Only the first bomb skill decides. The test for an empty list must come before front().
bool putsStatusesOn(const UnitNode& unit) {
    const auto skills = unit.GetChildren<BombSkillNodeBase>();
    return !skills.empty() && !skills.front()->GetChildren<EnchantSkillNodeBase>().empty();
}

}  // namespace

void DamageController::addCrashSkillInvoker(UnitNode* unit, int count) {
    // The table is asked only for counts from 1 up; anything lower gets the rate 0.
    const float rate = count < 1 ? 0 : DamageCalculator::blockBreakRow(count)[DamageCalculator::kCrashRate];
    crashInvokers.push_back({unit, count, rate});
}

// Units whose bomb skill has an enchant skill go first, and both groups keep their own order: of
// A, B, C and D, with enchants on B and D, the result is B, D, A, C. The list is taken by value,
// so the caller's stays as it was.
std::vector<DamageController::CrashSkillUserInfo> DamageController::sortCrashSkillInvoker(
    std::vector<CrashSkillUserInfo> invokers) {
    std::stable_partition(invokers.begin(), invokers.end(),
                          [](const CrashSkillUserInfo& invoker) { return putsStatusesOn(*invoker.unit); });
    return invokers;
}

void DamageController::collectCrashInvokers() {
    // Emptied first, so that collecting again does not list an invoker twice. A unit is entered
    // once for each of its bombs that has the crash flag.
    crashInvokers.clear();
    PartyNode* party = PartyNode::ofBattle();
    for (const auto& bursts : breakInfoGroup) {
        for (const BurstBlockInfo& burst : bursts) {
            if (burst.blockType != BlockType::Bomb) continue;
            UnitNode* unit = party->getUnitAtIndex(burst.unitIndex);
            if (!unit) {
                // A bomb whose index leads to no unit is logged and passed over; the others still
                // count.
                engine::log(engine::LogPriority::error, "battle", "%s function:%s line:%d", __FILE__,
                            __func__, __LINE__);
            } else if (burst.has(BurstBlockInfo::CrashSkill)) {
                addCrashSkillInvoker(unit, Arithmetic::truncate<int>(burst.value));
            }
        }
    }
}

void DamageController::invokeCrashSkills() {
    const auto invokers = sortCrashSkillInvoker(crashInvokers);
    for (const CrashSkillUserInfo& invoker : invokers) invoker.unit->invokeCrashSkill(invoker.count);
    if (!invokers.empty()) {
        // Sums hits over taps and units: if two units each gain from a tap of 3 and a tap of 2,
        // the total is 10.
        int totalCounts = 0;
        for (const auto& tap : tapRecords) {
            for (const auto& [unit, points] : tap.unitAttackPoints) totalCounts += points.count;
        }
        auto* message = new Message(MessageType::PartyAttackSequence);
        message->SetValue(MessageParameter::InvokerList, invokers);
        message->SetValue(MessageParameter::TotalCounts, totalCounts);
        manager->PostMessage(message);
        crashInvokers.clear();
    }
    // Told even when no crash skill was invoked.
    StatusConditionManager::getInstance()->onUnitAttackEnd();
}

void DamageController::postStatusPanelEffects() {
    for (const auto& [status, groups] : getStatusPanelTargetList()) {
        // One message goes out for each value of a status, with all its targets together. If two
        // units share one value and a third has another, that makes two messages, with two records
        // and one.
        for (const auto& [value, targets] : groups) {
            DamageList records;
            for (const auto& [target, record] : targets) records.push_back(record);
            auto* message = new Message(MessageType::PartyAttackReady);
            message->SetValue(MessageParameter::Effect, "enhance");
            message->SetValue(MessageParameter::Status, status);
            message->SetValue(MessageParameter::DamageInfos, std::move(records));
            message->SetValue(MessageParameter::NoEffectMessage, "");
            manager->PostMessage(message);
        }
    }
}

void DamageController::beginPartyAttack() {
    // Every party attack begins with a hit that is rounded down. The model gets the same value, so
    // it does not keep the one from the last attack.
    roundsUp = false;
    BattleNode::getInstance()->GetModel()->SetValue("round_up", 0);
    recalculateDamageAndHeal();
    // Stays 0 when healing covers the damage or the party is beaten, as onPartyAttack passes it on
    // in either case.
    appliedDamage = 0;
    PartyNode* party = PartyNode::ofBattle();
    // With 500 damage, 200 healing and 1000 HP, the party loses 300 here. Negative net changes no
    // HP yet. HP equal to net counts as beaten, so no crash skill runs.
    const long long net = currentDamagePoint - currentHealPoint;
    if (party->getCurrentHp() > net) {  // else the panels have beaten it: see onPartyAttack
        if (net > 0) {
            appliedDamage = net;
            party->damaged(net);
        }
        deleteInfoLists();
        collectCrashInvokers();
        postStatusPanelEffects();
        invokeCrashSkills();
    }
    manager->PostMessage(new Message(MessageType::PartyAttackBegin));
    if (!party->getCurrent()) manager->goToNextState();  // nobody is there to answer
}

void DamageController::onPartyAttack(Message* message) {
    if (message->GetType() != MessageType::UnitAttack &&
        message->GetType() != MessageType::UnitAttackEffect) {
        return;
    }
    // Crash skills may have run since beginPartyAttack, so the totals are worked out afresh. live
    // is off for this one calculation only.
    live = false;
    recalculateDamageAndHeal();
    live = true;
    // appliedDamage tells it what beginPartyAttack has already taken from the party.
    setPartyAttackHeal(currentHealPoint, currentDamagePoint, appliedDamage);
    PartyNode* party = PartyNode::ofBattle();
    if (!party->isAlive()) {
        judgeParty();
        manager->goToNextState();
        resetTapInfo();
        return;
    }

    // One map for the whole attack: what one unit wears down helps all who strike after it.
    DefenseMap defenses = createEnemyDefenseMap();
    std::vector<UnitNode*> attacked;
    for (UnitNode* attacker = party->getCurrent(); attacker; attacker = getNextAttacker(attacked)) {
        for (int tap = 0; tap < static_cast<int>(tapRecords.size()); ++tap) attack(attacker, tap, defenses);
        // Without this entry getNextAttacker would return the same unit again and the loop would
        // not end.
        attacked.push_back(attacker);
    }
    BattleNode::getInstance()->GetModel()->SetValue("round_up", roundsUp ? 1 : 0);  // for a fever's attack
    sendEffectDamageInfo(partyAttackDamages, MessageType::SimplePartyAttack);
    StatusConditionManager::getInstance()->onUnitAttackEnd();
    StatusConditionManager::getInstance()->updateStatusConditions();
    resetTapInfo();
    manager->goToNextState();
}

void DamageController::attack(UnitNode* attacker, int tapIndex, DefenseMap& defenses) {
    // Only the number of hits is taken here. The points from this call are dropped, since they are
    // worked out again at the first hit.
    const int count = createNewFormulaUnitAttackPointData(attacker, tapIndex).second.count;
    const AttackRate attackRate =
        attacker == PartyNode::currentUnit() ? frontRate(*attacker) : followerRate(*attacker);
    // Kept outside the lambda so that all hits of this tap draw on the same points.
    std::optional<HitPoints> hitPoints;
    auto hit = [&](CharacterNode*, CharacterNode* enemy) {
        // Only now is it known whom the tap meets: some abilities strengthen the attack on certain enemies.
        if (!hitPoints) hitPoints.emplace(createNewFormulaUnitAttackPointData(attacker, tapIndex).second);
        DamageInfo info;
        info.invoker = attacker;
        info.target = enemy;
        const float rate =
            getDamageUpRate(attacker, &DamageUpStatusNode::isAttackTarget, attackRate.rate, info.isKiller);
        info.value = getDefaultUnitToEnemyDamage(attacker, static_cast<EnemyNode*>(enemy), hitPoints->next(),
                                                 rate, defenses);
        info.attribute = static_cast<int>(attacker->getAttribute());
        return info;
    };
    for (DamageInfo& record : getPlayerAttackDamage(attacker, hit, count)) {
        // Must come before damaged, so that the enemy loses the same amount as the record shows.
        checkAttackBoosterDamage(record.value);
        static_cast<EnemyNode*>(record.target)->damaged(record.value, false);
        addEnemyCounterTarget(record.target, record.invoker);
        record.animationId = attackRate.animationId;
        partyAttackDamages.push_back(std::move(record));
    }
}

// Multiplies the given rate by every active status that isTarget accepts: a start of 1.5, a unit's
// status of 1.2 and a field's of 2 make 3.6. isTarget picks the kind of attack. isKiller is only
// ever switched on, so the caller must start it at false.
float DamageController::getDamageUpRate(UnitNode* unit, bool (DamageUpStatusNode::*isTarget)() const,
                                        float rate, bool& isKiller) {
    auto apply = [&](DamageUpStatusNode& status) {
        rate *= status.getDamageRate();
        isKiller = isKiller || status.isKiller();
    };
    for (NodeBase* child : unit->children()) {
        auto* status = dynamic_cast<DamageUpStatusNode*>(child);
        if (status && status->isConditionActive() && (status->*isTarget)()) apply(*status);
    }
    const FieldNode* field = battleField();
    if (!field) return rate;
    for (NodeBase* child : field->children()) {
        auto* status = dynamic_cast<FieldDamageUpStatusNode*>(child);
        // A field's status must also name this unit as its target; a unit's own status needs no
        // such test.
        if (status && status->isConditionActive() && status->isTarget(unit) && (status->*isTarget)()) {
            apply(*status);
        }
    }
    return rate;
}

DamageController::DefenseMap DamageController::createEnemyDefenseMap() {
    DefenseMap defenses;
    for (EnemyNode* enemy : currentEnemies()) {
        // A dead enemy stays in the map with no defence.
        defenses[enemy->getIndex()] = enemy->isAlive() ? enemy->getDefense() : 0;
    }
    return defenses;
}

// Barrier and affinity come first, then rounding, defence and at last the rate. As the rate comes
// after the defence, a stronger rate does not wear the defence down faster.
long long DamageController::getDefaultUnitToEnemyDamage(UnitNode* unit, EnemyNode* enemy, long long attack,
                                                        float rate, DefenseMap& defenses) {
    const double scaled = static_cast<double>(getBarrieredDamage(enemy, attack, unit)) *
                          Arithmetic::affinity(unit->getAttribute(), enemy->getAttribute());
    // Every second hit rounds up, whoever deals it.
    const long long points = Arithmetic::truncate(roundsUp ? std::ceil(scaled) : scaled);
    roundsUp = !roundsUp;
    long long& defense = defenses[enemy->getIndex()];
    // Say scaled is 151.5, the defence 100 and the rate 1.2. A hit rounded down has 151 points,
    // deals 51 * 1.2 = 61 and leaves no defence. The next is rounded up to 152 and deals 182.
    // Points below the defence still deal 1 before the rate.
    const long long damage = std::max(1LL, points - defense);
    defense = std::max(0LL, defense - points);  // a hit wears it down
    return std::max(1LL, Arithmetic::truncate(static_cast<double>(damage) * rate));
}

void DamageController::checkAttackBoosterDamage(long long& damage) {
    const BattleNode* battle = BattleNode::getInstance();
    if (!battle || !battle->isAttackBooster()) return;
    constexpr double kThousandth = 0.001f;  // single precision, as on every device
    // The rate is in thousandths: 1500 turns 1000 into 1500. There is no lower limit here, so at
    // 500 a damage of 1 becomes 0.
    damage = Arithmetic::truncate(static_cast<double>(damage) *
                                  (battle->getAttackBoostRateDamage() * kThousandth));
}

// Asked anew after each attacker, so a status that changes during the attack counts for those
// still to come. Returns null when nobody is left, which ends the attack.
UnitNode* DamageController::getNextAttacker(std::vector<UnitNode*>& attacked) {
    const PartyNode* party = PartyNode::ofBattle();
    const UnitNode* front = party->getCurrent();
    for (UnitNode* unit : getUnitsByView()) {
        if (std::find(attacked.begin(), attacked.end(), unit) != attacked.end()) continue;
        if (joinsAttack(*unit, front)) return unit;
    }
    return nullptr;
}

std::vector<UnitNode*> DamageController::getNormalAttackAttackerList() {
    const PartyNode* party = PartyNode::ofBattle();
    const UnitNode* front = party->getCurrent();
    // A copy, so erasing leaves the party's own list whole. It keeps the party's order, not the
    // view's.
    std::vector<UnitNode*> units = party->getUnitList();
    units.erase(std::remove_if(units.begin(), units.end(),
                               [front](UnitNode* unit) { return !joinsAttack(*unit, front); }),
                units.end());
    return units;
}

std::vector<UnitNode*> DamageController::getUnitsByView() const {
    std::vector<UnitNode*> units = PartyNode::ofBattle()->getUnitList();
    // Stable, so units with the same viewIndex keep the party's order and the result can be
    // repeated.
    std::stable_sort(units.begin(), units.end(),
                     [](const UnitNode* a, const UnitNode* b) { return a->viewIndex < b->viewIndex; });
    return units;
}

}  // namespace Battle

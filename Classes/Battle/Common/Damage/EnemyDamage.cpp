/*
 * Carries enemies' attacks to the party and runs the answers that attacks provoke. An attack
 * becomes one record for each hit on each unit; applyToParty then puts the rate into the values,
 * lets barriers take hits and hurts the party, and messages pass the finished records to the
 * display. Counters and reflections are only noted while blows land, in lists of the controller,
 * and act later when the matching invoke method is called. Counters are accepted only in certain
 * states of the battle, so the manager's current state decides whether a blow can be answered.
 */
#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/Battle/Common/Status/Barrier/DamageBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Status/Enhance/FieldDamageUpStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

#include <algorithm>

namespace Battle {
namespace {

using DamageList = DamageController::DamageList;

// The factor of an enemy's plain attacks, by its own statuses and the field's.
float attackRate(EnemyNode* enemy) {
    // Factors multiply: statuses of 1.5 and 2 make 3, and with none the rate stays 1. The field's
    // statuses must also name this enemy as a target.
    float rate = 1;
    for (auto* status : activeStatuses<DamageUpStatusNode>(enemy)) {
        if (status->isAttackTarget()) rate *= status->getDamageRate();
    }
    for (auto* status : activeStatuses<FieldDamageUpStatusNode>(battleField())) {
        if (status->isTarget(enemy) && status->isAttackTarget()) rate *= status->getDamageRate();
    }
    return rate;
}

// One record for each hit. The targets are chosen anew for every repetition: "unit_one" may change.
template <class Complete>
DamageList attackParty(DamageController& controller, EnemyNode* enemy, const std::string& targetWords,
                       int count, long long damage, BlockAttribute color, Complete complete) {
    DamageList records;
    // The repetitions go around the whole group: a count of 2 on three units gives six records, in
    // the order 1 2 3 1 2 3.
    for (int i = 0; i < count; ++i) {
        for (UnitNode* unit : TargetingStrategy::findTargetUnitNodes(targetWords, true)) {
            StatusConditionManager::getInstance()->onAttackToTarget(enemy, unit);
            DamageInfo record;
            record.invoker = enemy;
            record.target = unit;
            record.attribute = static_cast<int>(color);
            // Needs the invoker, target and colour set above. The rate that `complete` finds
            // afterwards stays apart from this value until applyToParty.
            record.value = controller.reducedByDefense(record, damage);
            complete(record);
            records.push_back(std::move(record));
        }
    }
    return records;
}

// 333 at a rate of 1.5 gives 499; the fraction is dropped. Extra damage isn't included.
long long withRate(const DamageInfo& record) {
    return Arithmetic::truncate(static_cast<float>(record.value) * record.damageUpRate);
}

// Whether a barrier takes the hit. One that isn't broken yet takes it whole, whatever its size.
bool isTakenByBarrier(const DamageInfo& record) {
    auto* unit = dynamic_cast<UnitNode*>(record.target);
    DamageBarrierStatusNode* barrier = DamageBarrierStatusNode::of(unit);
    if (!barrier) return false;
    const bool wasBroken = barrier->getIsBarrierBreak() != 0;
    // Lowered even when the barrier is broken already, though the hit then goes through. With 100
    // points and three hits of 60, the first leaves 40, the second breaks the barrier but is still
    // taken, and the third reaches the party.
    barrier->setBarrierHP(Arithmetic::saturate(barrier->getBarrierHP() - record.value));
    if (!wasBroken && barrier->getBarrierHP() < 1) barrier->setIsBarrierBreak(1);
    return !wasBroken;
}

const char* animationWord(bool allAtOnce) {
    return allAtOnce ? "parallel" : "sequential";
}

template <class List>
void postHits(BattleManager* manager, int type, const char* name, const List& records,
              const char* animation) {
    // Handed over to the manager; nothing here deletes it.
    auto* message = new Message(type);
    message->SetValue(name, records);
    message->SetValue(MessageParameter::Animation, animation);
    manager->PostMessage(message);
}

}  // namespace

// --- Attacks

void DamageController::onEnemyAttack(Message* message) {
    if (message->GetType() != MessageType::EnemyAttack) return;
    deleteInfoLists();
    PartyNode* party = PartyNode::ofBattle();
    auto* enemy = nodeIn<EnemyNode>(*message, MessageParameter::Attacker);
    if (!party || !enemy) return;
    const std::string& targetWords = message->GetValue<std::string>(MessageParameter::Target);
    DamageList records =
        getNormalAttackToParty(enemy, targetWords, message->GetValue<int>(MessageParameter::Count),
                               message->GetValue<int>(MessageParameter::Damage));
    // Has to come before the messages: it rewrites the records in place, and the display should
    // get the final values.
    applyToParty(records, true, true, true, 1);
    postPartyDamage("normal", records);
    entrySimpleEnemyAttackEffect(records, targetWords);
    if (party->isAlive()) {
        invokeUnitCounter();
    } else {
        judgeParty();
        // The waiting answers belong to units that have fallen. Left in the list, they would act
        // at the next invokeUnitCounter, should the party be alive by then.
        unitCounters.clear();
    }
    // Reached whether or not the party survived, so the conditions learn of the end of each attack
    // that was carried out.
    auto* conditions = StatusConditionManager::getInstance();
    conditions->onEnemyAttackEnd();
    conditions->updateStatusConditions();
}

DamageList DamageController::getNormalAttackToParty(EnemyNode* enemy, std::string targetWords, int count,
                                                    long long damage) {
    // The rate is worked out anew for each record, after the conditions have heard of that hit, so
    // a status that changes during the attack counts from then on.
    return attackParty(*this, enemy, targetWords, count, damage, enemy->getAttribute(),
                       [=](DamageInfo& record) { record.damageUpRate = attackRate(enemy); });
}

DamageList DamageController::getSkillNormalAttackToParty(EnemyNode* enemy, std::string targetWords, int count,
                                                         long long damage, bool colorless) {
    // A colourless attack uses None both for the record and for the colours' factor, whatever the
    // enemy's own colour. The rate comes from the skill rules, not from attackRate.
    return attackParty(*this, enemy, targetWords, count, damage,
                       colorless ? BlockAttribute::None : enemy->getAttribute(),
                       [=](DamageInfo& record) { calcSkillAttackDamageUpStatusRatio(enemy, record); });
}

void DamageController::AddSkillDamageToParty(DamageList& records, bool registerCounter, bool applyRate,
                                             bool checkBarrier, std::string damageType, bool allowZero) {
    if (!PartyNode::ofBattle()) return;
    // Counters noted here aren't carried out by this method; they wait for invokeUnitCounter,
    // which invokeEnemySkill calls once the skill is done.
    applyToParty(records, registerCounter, applyRate, checkBarrier, allowZero ? 0 : 1);
    postPartyDamage(damageType, records);
    judgeParty();
}

void DamageController::applyToParty(DamageList& records, bool registerCounter, bool applyRate,
                                    bool checkBarrier, long long least) {
    PartyNode* party = PartyNode::ofBattle();
    for (DamageInfo& record : records) {
        // Changes the value but leaves damageUpRate as it was, so a record must go through here
        // with applyRate only once: 100 at 1.5 would become 150 and then 225.
        if (applyRate) record.value = withRate(record);
        // Comes after the rate, so that a small factor can't push a hit below the limit, and
        // before the barrier, which loses the same amount that the party would.
        record.value = std::max(record.value, least);
        // A hit that a barrier takes neither hurts the party nor calls for a counter, but its
        // record stays in the list with its value and is shown.
        if (checkBarrier && isTakenByBarrier(record)) continue;
        party->damaged(record.value);
        if (registerCounter) addUnitCounterTarget(record.target, record.invoker);
    }
}

void DamageController::postPartyDamage(const std::string& damageType, const DamageList& records) {
    auto* message = new Message(MessageType::PartyDamage);
    message->SetValue(MessageParameter::DamageType, damageType);
    message->SetValue(MessageParameter::DamageInfos, records);
    manager->PostMessage(message);
}

void DamageController::invokeEnemySkill(EnemyNode* enemy) {
    // The skill comes first, because its hits are what fill the list of counters that the next
    // step works through.
    if (enemy) enemy->invokeSkill();
    invokeUnitCounter();
}

// --- For the display

void DamageController::entrySimpleEnemyAttackEffect(DamageList& records, std::string targetWords) {
    postHits(manager, MessageType::SimpleEnemyAttack, MessageParameter::DamageInfos, records,
             animationWord(targetWords == "unit_all"));
}

void DamageController::entrySimplePartyAttackEffect(DamageList& records, std::string targetWords) {
    postHits(manager, MessageType::SimplePartyAttack, MessageParameter::DamageInfos, records,
             animationWord(targetWords == "enemy_all"));
}

void DamageController::sendEffectDamageInfo(DamageList records, int messageType) {
    postHits(manager, messageType, MessageParameter::DamageInfos, records, animationWord(false));
    // Posted after the hits, so the message about the dead follows the one that shows the blows.
    if (isFloorCleared()) manager->PostMessage(new Message(MessageType::EnemyDead));
}

void DamageController::sendEffectDamageInfoLists(std::vector<DamageList> lists, int messageType) {
    postHits(manager, messageType, MessageParameter::DamageInfoLists, lists, animationWord(false));
    if (isFloorCleared()) manager->PostMessage(new Message(MessageType::EnemyDead));
}

// --- Answers. Lists are emptied before their entries act: an answer may call for another.

void DamageController::addEnemyCounterTarget(CharacterNode* enemy, CharacterNode* attacker) {
    static constexpr int kStates[] = {StateId::FeverAttack, StateId::PartyAttack, StateId::Skill,
                                      StateId::AbilitySkillDamage};
    // In other states the call does nothing. The 4 is the length of kStates and has to change with
    // it.
    if (!enemy || !attacker || !manager->getCurrentState().isAnyState(kStates, 4)) return;
    const std::pair<CharacterNode*, CharacterNode*> entry(enemy, attacker);
    // Several hits by one attacker on the same enemy bring a single answer, while units answer
    // each hit separately.
    if (std::find(enemyCounters.begin(), enemyCounters.end(), entry) == enemyCounters.end()) {
        enemyCounters.push_back(entry);
    }
}

void DamageController::invokeEnemyCounter() {
    // The list taken out lives until the loop ends. Counters added meanwhile land in the emptied
    // member and wait for the next call.
    for (auto [enemy, attacker] : std::exchange(enemyCounters, {})) enemy->invokeCounter(attacker);
}

void DamageController::onEnemyCounter() {
    invokeEnemyCounter();
    // Asked after the counters have acted, so that it sees the state they leave behind.
    if (existsEnemyDeadBody()) manager->PostMessage(new Message(MessageType::EnemyDead));
    manager->goToNextStateAfter(0.01f);
}

void DamageController::addUnitCounterTarget(CharacterNode* unit, CharacterNode* attacker) {
    static constexpr int kStates[] = {StateId::EnemyAttack, StateId::EnemySkill, StateId::EnemyStartAttack,
                                      StateId::EnemyChangeFormSkill, StateId::TotalWarEnemyChangeFormSkill};
    // The 5 is the length of kStates and has to change with it.
    if (!unit || !attacker || !manager->getCurrentState().isAnyState(kStates, 5)) return;
    unitCounters.emplace_back(unit, attacker);  // one for each hit
}

void DamageController::invokeUnitCounter() {
    PartyNode* party = PartyNode::ofBattle();
    // Emptied before the party is checked: if it's dead or absent, the answers are dropped, not
    // kept for later.
    auto counters = std::exchange(unitCounters, {});
    if (!party || !party->isAlive()) return;
    for (auto [unit, attacker] : counters) unit->invokeCounter(attacker);
}

void DamageController::addEnemyReflectTarget(CharacterNode* character, DamageInfo record) {
    // Unlike counters, accepted in any state and without a check for duplicates. The record is a
    // copy, so later changes to the caller's don't reach it.
    reflects.emplace_back(character, std::move(record));
}

void DamageController::invokeEnemyReflectAttack() {
    for (auto& [character, record] : std::exchange(reflects, {})) character->invokeReflect(record);
}

void DamageController::onEnemyReflectAttack() {
    invokeEnemyReflectAttack();
    manager->goToNextStateAfter(0.01f);
}

void DamageController::addPlayerCounterDamage(DamageList records) {
    // Only gathers: lists from several counters follow one another until
    // clearPlayerCounterDamageList is called, and nothing is applied here.
    playerCounterDamages.insert(playerCounterDamages.end(), records.begin(), records.end());
}

}  // namespace Battle

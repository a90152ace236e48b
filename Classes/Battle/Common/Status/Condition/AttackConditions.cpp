#include "Classes/Battle/Common/Status/Condition/AttackConditions.h"

#include "Classes/Battle/Common/Skill/Attack/AttackSkillBaseNode.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/AbilityUtility.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"

#include <algorithm>
#include <cstdlib>
#include <numeric>

namespace Battle {

void AttackConditionNodeBase::onAttackCondition(CharacterNode* newAttacker, CharacterNode* newTarget) {
    attacker = newAttacker;
    target = newTarget;
}

bool AttackConditionNodeBase::checkCharacterInfo(CharacterNode* character) const {
    const int id = number("id"), color = AbilityUtility::getUnitColor(text("color"));
    const std::string type = AbilityUtility::getType(text("type"));
    const std::string tribe = AbilityUtility::getTribe(text("tribe"));
    return (id == -1 || id == character->getUnitId()) &&
           (color == 0 || color == static_cast<int>(character->getAttribute())) &&
           (type.empty() || type == character->getType()) &&
           (tribe.empty() || tribe == character->getTribeMainId() || tribe == character->getTribeSubId());
}

bool AttackConditionNodeBase::isHitOnOwner(const CharacterNode* by, const CharacterNode* on) const {
    return by && on && on == getParentCharacterNode();
}

bool AttackConditionNode::checkCondition() {
    return attacker && target && attacker == getParentCharacterNode() && checkCharacterInfo(target);
}

// --- "enemy_attack_damage"

void AttackDamageConditionNode::onAttackCondition(CharacterNode* newAttacker, CharacterNode* newTarget) {
    if (hit) return;
    hit = isHitOnOwner(newAttacker, newTarget) && checkCharacterInfo(newAttacker);
    const int extraTurns = number("extra_turn", 0);
    if (hit && extraTurns > 0) save("wait_turn", extraTurns + 1);
}

void AttackDamageConditionNode::conditionReset() {
    hit = false;
    save("wait_turn", 0);
}

void AttackDamageConditionNode::decreaseStatusConditionTurn() {
    const int left = saved("wait_turn") - 1;
    conditionReset();
    if (left > 0) save("wait_turn", left);
}

// An ability that attacks doesn't answer the enemies' answers, or both would go on for ever.
bool HitCountingConditionNode::isAnswerToCounter() const {
    const auto* battle = static_cast<BattleManager*>(GetManager());
    return battle && battle->getCurrentState().isState(StateId::EnemyCounter) && GetParent() &&
           !GetParent()->GetChildren<AttackSkillBaseNode>().empty();
}

// --- "just_enemy_attack_damage"

void JustAttackDamageConditionNode::onJustEnemyAttackToUnit(CharacterNode* by, CharacterNode* on) {
    if (!isHitOnOwner(by, on) || isAnswerToCounter()) return;
    if (number("max_invoke_count") == totalCount || !checkCharacterInfo(by)) return;
    met = true;
    ++count;
    ++totalCount;
}

void JustAttackDamageConditionNode::countingConditionReset() {
    count = 0;
    met = false;
}

void JustAttackDamageConditionNode::decreaseStatusConditionTurn() {
    countingConditionReset();
    totalCount = 0;
}

// --- "every_enemy_attack_damage"

void EveryAttackDamageConditionNode::addOptionalParam(StatusConditionModel*) {
    save("is_active", 0);
    turnCounts.assign(static_cast<std::size_t>(std::max(0, number("extra_turn", 0)) + 1), 0);
    saveTurnCounts();
}

void EveryAttackDamageConditionNode::loadTurnCounts() {
    turnCounts.clear();
    const std::string stored = text("count_per_turn");
    for (std::size_t start = 0; start <= stored.size();) {
        turnCounts.push_back(std::atoi(stored.c_str() + start));
        const std::size_t comma = stored.find(',', start);
        start = comma == std::string::npos ? stored.size() + 1 : comma + 1;
    }
    totalCount = std::accumulate(turnCounts.begin(), turnCounts.end(), 0);
}

void EveryAttackDamageConditionNode::saveTurnCounts() {
    std::string stored;
    for (int hits : turnCounts) stored += (stored.empty() ? "" : ", ") + std::to_string(hits);
    save("count_per_turn", stored);
    totalCount = std::accumulate(turnCounts.begin(), turnCounts.end(), 0);
}

void EveryAttackDamageConditionNode::setActive(bool on) {
    active = on;
    save("is_active", on ? 1 : 0);
}

void EveryAttackDamageConditionNode::onJustEnemyAttackToUnit(CharacterNode* by, CharacterNode* on) {
    if (!isHitOnOwner(by, on) || isAnswerToCounter() || !checkCharacterInfo(by)) return;
    loadTurnCounts();
    ++turnCounts.back();
    saveTurnCounts();
    ++count;
    setActive(true);
    StatusConditionManager::getInstance()->updateOwnerStatus(PartyNode::ofBattle());
}

int EveryAttackDamageConditionNode::getTotalCount() {
    const int most = number("max_invoke_count", 0);
    return most > 0 ? std::min(most, totalCount) : totalCount;
}

void EveryAttackDamageConditionNode::countingConditionReset() {
    count = 0;
    setActive(false);
}

bool EveryAttackDamageConditionNode::checkCondition() {
    if (active || saved("is_active") != 1) return active;
    loadTurnCounts();  // a resumed battle
    return active = true;
}

void EveryAttackDamageConditionNode::conditionReset() {
    turnCounts.assign(1, 0);
    saveTurnCounts();
    active = false;
    count = 0;
}

void EveryAttackDamageConditionNode::decreaseStatusConditionTurn() {
    if (turnCounts.empty()) loadTurnCounts();  // a resumed battle
    if (isAbilityLocked()) conditionReset();
    if (number("extra_turn", 0) >= 0) {
        turnCounts.erase(turnCounts.begin());
        turnCounts.push_back(0);
    }
    count = 0;
    saveTurnCounts();
    setActive(totalCount > 0);
}

}  // namespace Battle

/*
 * Passes the events of the battle on to the ability conditions that listen for them. Each event
 * method hands tell() a method of one interface, and tell() calls it on the nodes that implement
 * that interface. The lists of listeners are built from the registered nodes when an event needs
 * them; adding or removing a node only marks them as outdated. In the other direction, the manager
 * has the abilities' statuses check their conditions again and passes changes on to `display`.
 */
#include "Classes/Battle/Common/Status/StatusConditionManager.h"

#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/StatusConditionNodeBase.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"

#include <algorithm>
#include <iterator>

namespace Battle {
namespace {

StatusConditionManager* instance = nullptr;

}  // namespace

StatusConditionManager* StatusConditionManager::getInstance() {
    if (!instance) instance = new StatusConditionManager;
    return instance;
}

// Pointers from an earlier getInstance() dangle after this, and a manager made later knows none of
// the nodes registered before.
void StatusConditionManager::destroy() {
    delete instance;
    instance = nullptr;
}

// --- Who listens

void StatusConditionManager::addConditionNode(StatusConditionNodeBase* node) {
    conditionNodes.push_back(node);  // still being made: what it listens to is seen later
    // During the base constructor a dynamic_cast can't find the interfaces of the derived class,
    // so every list is marked instead of the right ones.
    std::apply([](auto&... lists) { ((lists.isOutdated = true), ...); }, listeners);
}

void StatusConditionManager::removeConditionNode(StatusConditionNodeBase* node) {
    auto found = std::find(conditionNodes.begin(), conditionNodes.end(), node);
    if (found == conditionNodes.end()) return;
    conditionNodes.erase(found);
    // Entries are emptied, not erased, because tell() may be walking through this very list when a
    // listener deletes a node; erasing would invalidate its iterators. The next rebuild drops the
    // empty entries.
    auto forget = [node](auto& list) {
        for (auto& entry : list.entries) {
            if (entry.node == node) entry.node = nullptr;
        }
        list.isOutdated = true;
    };
    std::apply([&](auto&... lists) { (forget(lists), ...); }, listeners);
}

template <class Interface, class... Parameters, class... Arguments>
void StatusConditionManager::tell(void (Interface::*event)(Parameters...), Arguments&&... arguments) {
    auto& list = std::get<Listeners<Interface>>(listeners);
    // A rebuild clears the entries, which an outer tell() may still be reading, so an event raised
    // by a listener uses its list as it stands. A node added in the middle of an event is
    // therefore taken in only at an event that starts with eventDepth 0.
    if (list.isOutdated && eventDepth == 0) {
        list.entries.clear();
        for (StatusConditionNodeBase* node : conditionNodes) {
            if (auto* listener = dynamic_cast<Interface*>(node)) list.entries.push_back({node, listener});
        }
        list.isOutdated = false;
    }
    ++eventDepth;
    for (const auto& entry : list.entries) {
        // Checked for each entry, since a listener called earlier may have removed this node. The
        // arguments aren't forwarded, because a value moved into one listener would be lost to the
        // next.
        if (entry.node) (entry.listener->*event)(arguments...);
    }
    --eventDepth;
}

// --- What happens

void StatusConditionManager::onBattleStart() {
    tell(&IBattleStartConditionNode::onBattleStart);
}
void StatusConditionManager::onPlayerInput() {
    tell(&IBattleStartConditionNode::onPlayerInput);
}
void StatusConditionManager::onContinueBattle() {
    tell(&StatusConditionNodeBase::onContinueBattle);
}
void StatusConditionManager::onUpdateFloor(int floorIndex, int floorCount) {
    tell(&IFloorConditionNode::onUpdateFloor, floorIndex, floorCount);
}
void StatusConditionManager::onUpdateBattleTurn(int totalTurn, float floorTurn) {
    // The floor's turn loses its fraction, so 2.9 arrives as 2. The turn conditions hear of the
    // new turn before the skill conditions are updated.
    tell(&IEveryTurnConditionNode::onUpdateBattleTurn, totalTurn, static_cast<int>(floorTurn));
    tell(&ISkillConditionNode::onUpdateSkillConditionAbility);
}
void StatusConditionManager::onUpdateStatusNode() {
    tell(&IWithStatusConditionNode::onUpdateStatus);
}
void StatusConditionManager::onStartFever() {
    tell(&IFeverConditionNode::onStartFever);
}
void StatusConditionManager::onEndFever() {
    tell(&IFeverConditionNode::onEndFever);
}
void StatusConditionManager::onSkillInvoke(CharacterNode* invoker) {
    tell(&ISkillConditionNode::onSkillInvoke, invoker);
}
void StatusConditionManager::onTransform(CharacterNode* character) {
    tell(&ITransformConditionNode::onTransform, character);
}

void StatusConditionManager::onCrackPanel(const std::vector<BurstBlockInfo>& records) {
    // Listeners get only the records flagged PanelCondition: if 2 of 5 have it, they see those 2.
    // If none has it, they aren't called at all.
    std::vector<BurstBlockInfo> counting;
    std::copy_if(records.begin(), records.end(), std::back_inserter(counting),
                 [](const BurstBlockInfo& record) { return record.has(BurstBlockInfo::PanelCondition); });
    if (!counting.empty()) tell(&ICrackPanelCondition::onCrackPanel, counting);
}

void StatusConditionManager::onAttackToTarget(CharacterNode* attacker, CharacterNode* target) {
    // The types of both sides choose the event. An attack between two units or between two enemies
    // matches neither case and tells nobody.
    const bool isByUnit = dynamic_cast<UnitNode*>(attacker), isOnUnit = dynamic_cast<UnitNode*>(target);
    if (isByUnit && dynamic_cast<EnemyNode*>(target)) onUnitAttackToEnemy(attacker, target);
    if (isOnUnit && dynamic_cast<EnemyNode*>(attacker)) onEnemyAttackToUnit(attacker, target);
}
void StatusConditionManager::onUnitAttackToEnemy(CharacterNode* attacker, CharacterNode* target) {
    tell(&IUnitAttackToEnemyCondition::onUnitAttackToEnemy, attacker, target);
}
void StatusConditionManager::onUnitAttackEnd() {
    tell(&IUnitAttackToEnemyCondition::onUnitAttackEnd);
}
void StatusConditionManager::onUnitAttackExit() {
    tell(&IUnitAttackToEnemyCondition::onUnitAttackExit);
}
void StatusConditionManager::onEnemyAttackToUnit(CharacterNode* attacker, CharacterNode* target) {
    tell(&IEnemyAttackToUnitCondition::onEnemyAttackToUnit, attacker, target);
    // An enemy's attack reaches the listeners of both interfaces through this one call. The ends
    // don't work that way: onEnemyAttackEnd() and onJustEnemyAttackEnd() have to be called
    // separately.
    onJustEnemyAttackToUnit(attacker, target);
}
void StatusConditionManager::onEnemyAttackEnd() {
    tell(&IEnemyAttackToUnitCondition::onEnemyAttackEnd);
}
void StatusConditionManager::onJustEnemyAttackToUnit(CharacterNode* attacker, CharacterNode* target) {
    tell(&IJustEnemyAttackToUnitCondition::onJustEnemyAttackToUnit, attacker, target);
}
void StatusConditionManager::onJustEnemyAttackEnd() {
    tell(&IJustEnemyAttackToUnitCondition::onJustEnemyAttackEnd);
}
void StatusConditionManager::onEnemySkillEnd() {
    tell(&IEnemySkillConditionNode::onEnemySkillEnd);
}
void StatusConditionManager::resetAllConditions() {
    tell(&StatusConditionNodeBase::onConditionReset);
}

// --- What the abilities make of it

void StatusConditionManager::updateStatusConditions() {
    // Does nothing before startConditionsUpdate() has been called, or while there is no party.
    PartyNode* party = conditionsUpdateStarted ? PartyNode::ofBattle() : nullptr;
    if (!party) return;
    std::vector<NodeBase*> owners;
    for (UnitNode* unit : party->getUnitList()) owners.push_back(unit);
    owners.push_back(party);
    // The units and the party come first, then the board if there is one, as abilities' statuses
    // can hang on each of them.
    if (PuzzleNode* board = BattleNode::getInstance()->getPuzzleNode()) owners.push_back(board);
    for (NodeBase* owner : owners) {
        for (auto* status : owner->GetChildren<StatusNodeBase>()) {
            if (status->isAbility()) status->updateConditionActive();
        }
    }
}

// A change on a unit refreshes that unit alone, while one on the party or the board refreshes
// every unit. Other owners, such as enemies, are ignored.
void StatusConditionManager::updateOwnerStatus(NodeBase* owner) {
    if (!display) return;
    if (auto* unit = dynamic_cast<UnitNode*>(owner)) return display->updateStatusSoon(unit);
    if (!dynamic_cast<PartyNode*>(owner) && !dynamic_cast<PuzzleNode*>(owner)) return;
    if (PartyNode* party = PartyNode::ofBattle()) {
        for (UnitNode* unit : party->getUnitList()) display->updateStatusSoon(unit);
    }
}

void StatusConditionManager::showInvokeAbility(CharacterNode* character, bool bugmaxEffect,
                                               bool leaderSkillAbility, bool weaponAbility) {
    // The cast gives null for an enemy as well as for a null character, and then nothing is shown.
    auto* unit = dynamic_cast<UnitNode*>(character);
    if (unit && display) display->showInvokeAbility(unit, bugmaxEffect, leaderSkillAbility, weaponAbility);
}

}  // namespace Battle

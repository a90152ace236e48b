/*
 * Keeps the registered condition nodes in one list, together with the flag that lets the checking
 * of conditions begin. The nodes are held by plain pointers, so each has to be removed before it
 * is deleted. The event methods defined in the class have empty bodies and change neither the list
 * nor the flag.
 */
#pragma once

#include "Classes/Battle/Common/Framework.h"

#include <vector>

struct BurstBlockInfo;

namespace Battle {

class CharacterNode;
class StatusConditionNodeBase;

// Tells the conditions of abilities what happens in the battle. One at a time; it owns no node.
class StatusConditionManager {
public:
    static StatusConditionManager* getInstance();  // made when there is none
    // Pointers taken from getInstance() must not be used after this.
    static void destroy();
    virtual ~StatusConditionManager() = default;

    // Doesn't look for duplicates: a node added twice stands in the list twice.
    void addConditionNode(StatusConditionNodeBase* node) { conditionNodes.push_back(node); }
    void removeConditionNode(StatusConditionNodeBase* node);

    // Until then no ability's status notices that its conditions change.
    void startConditionsUpdate() { conditionsUpdateStarted = true; }
    bool isConditionsUpdateStarted() const { return conditionsUpdateStarted; }
    void updateStatusConditions() {}
    void updateOwnerStatus(NodeBase* owner) {}
    void showInvokeAbility(CharacterNode* character, bool bugmaxEffect, bool leaderSkillAbility,
                           bool weaponAbility) {}

    // What happens
    void onBattleStart() {}
    void onPlayerInput() {}
    void onContinueBattle() {}
    void onUpdateFloor(int floorIndex, int floorCount) {}
    void onUpdateBattleTurn(int totalTurn, float floorTurn) {}
    void onUpdateStatusNode() {}
    void onStartFever() {}
    void onEndFever() {}
    void onSkillInvoke(CharacterNode* invoker) {}
    void onTransform(CharacterNode* character) {}
    void onCrackPanel(const std::vector<BurstBlockInfo>& records) {}
    void onAttackToTarget(CharacterNode* attacker, CharacterNode* target) {}
    void onUnitAttackToEnemy(CharacterNode* attacker, CharacterNode* target) {}
    void onUnitAttackEnd() {}
    void onUnitAttackExit() {}
    void onEnemyAttackToUnit(CharacterNode* attacker, CharacterNode* target) {}
    void onEnemyAttackEnd() {}
    void onJustEnemyAttackToUnit(CharacterNode* attacker, CharacterNode* target) {}
    void onJustEnemyAttackEnd() {}
    void onEnemySkillEnd() {}
    void resetAllConditions() {}

private:
    // Private, so that getInstance() is the way to get a manager and there is one at a time.
    StatusConditionManager() = default;
    std::vector<StatusConditionNodeBase*> conditionNodes;
    // No method sets this back to false; only a new manager starts without it.
    bool conditionsUpdateStarted = false;
};

}  // namespace Battle

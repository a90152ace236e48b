// What conditions can hear of a battle: a condition's class derives from the interfaces of the events that it
// listens to, and StatusConditionManager finds it by them.
#pragma once

#include <vector>

struct BurstBlockInfo;

namespace Battle {
class CharacterNode;
}

class IFeverConditionNode {
public:
    virtual ~IFeverConditionNode() = default;
    virtual void onStartFever() = 0;
    virtual void onEndFever() = 0;
};

// At the end of each party rotation, and when the battle's first enemies have appeared. Turns count from 1.
class IEveryTurnConditionNode {
public:
    virtual ~IEveryTurnConditionNode() = default;
    virtual void onUpdateBattleTurn(int totalTurn, int floorTurn) = 0;
};

// At the end of each party rotation, and whenever enemies have appeared. The last floor's index is the count.
class IFloorConditionNode {
public:
    virtual ~IFloorConditionNode() = default;
    virtual void onUpdateFloor(int floorIndex, int floorCount) = 0;
};

class IEnemySkillConditionNode {
public:
    virtual ~IEnemySkillConditionNode() = default;
    virtual void onEnemySkillEnd() = 0;
};

class ITransformConditionNode {
public:
    virtual ~ITransformConditionNode() = default;
    virtual void onTransform(Battle::CharacterNode* character) = 0;
};

namespace Battle {

// Once for each enemy that a unit hits, and when the party's attack is over
class IUnitAttackToEnemyCondition {
public:
    virtual ~IUnitAttackToEnemyCondition() = default;
    virtual void onUnitAttackToEnemy(CharacterNode* attacker, CharacterNode* target) = 0;
    virtual void onUnitAttackEnd() = 0;
    virtual void onUnitAttackExit() = 0;  // the attack's state is left
};

class IEnemyAttackToUnitCondition {
public:
    virtual ~IEnemyAttackToUnitCondition() = default;
    virtual void onEnemyAttackToUnit(CharacterNode* attacker, CharacterNode* target) = 0;
    virtual void onEnemyAttackEnd() = 0;
};

// The same hits, told after all IEnemyAttackToUnitCondition have heard of them
class IJustEnemyAttackToUnitCondition {
public:
    virtual ~IJustEnemyAttackToUnitCondition() = default;
    virtual void onJustEnemyAttackToUnit(CharacterNode* attacker, CharacterNode* target) = 0;
    virtual void onJustEnemyAttackEnd() = 0;
};

class IBattleStartConditionNode {
public:
    virtual ~IBattleStartConditionNode() = default;
    virtual void onBattleStart() = 0;
    virtual void onPlayerInput() = 0;
};

class ISkillConditionNode {
public:
    virtual ~ISkillConditionNode() = default;
    virtual void onSkillInvoke(CharacterNode* invoker) = 0;
    virtual void onUpdateSkillConditionAbility() = 0;  // a new turn
};

// After each tap, with those of its panels that count for conditions
class ICrackPanelCondition {
public:
    virtual ~ICrackPanelCondition() = default;
    virtual void onCrackPanel(const std::vector<BurstBlockInfo>& records) = 0;
};

// The statuses on the field may have changed.
class IWithStatusConditionNode {
public:
    virtual ~IWithStatusConditionNode() = default;
    virtual void onUpdateStatus() = 0;
};

}  // namespace Battle

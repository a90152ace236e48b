#pragma once

#include "Classes/Battle/Common/Status/Condition/ConditionEvents.h"
#include "Classes/Battle/Common/Status/Condition/IEveryTimeCountingCondition.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionNodeBase.h"

#include <string>
#include <vector>

namespace Battle {

class IAttackCondition {
public:
    virtual ~IAttackCondition() = default;
    virtual void onAttackCondition(CharacterNode* attacker, CharacterNode* target) = 0;
    virtual void onAttackEnd() = 0;
};

// Conditions about attacks. The block may say whom the other side must be: "id", "color", "type", "tribe".
class AttackConditionNodeBase : public StatusConditionNodeBase, public IAttackCondition {
public:
    using StatusConditionNodeBase::StatusConditionNodeBase;

    void onAttackCondition(CharacterNode* newAttacker, CharacterNode* newTarget) override;
    void onAttackEnd() override { conditionReset(); }
    virtual bool checkCharacterInfo(CharacterNode* character) const;

protected:
    void conditionReset() override { attacker = target = nullptr; }
    bool isHitOnOwner(const CharacterNode* by, const CharacterNode* on) const;

    CharacterNode* attacker = nullptr;  // of the attack that goes on
    CharacterNode* target = nullptr;
};

// "unit_attack_target": while the unit attacks an enemy of that kind
class AttackConditionNode : public AttackConditionNodeBase, public IUnitAttackToEnemyCondition {
public:
    AttackConditionNode() : AttackConditionNodeBase("AttackConditionNode") {}
    void onUnitAttackToEnemy(CharacterNode* by, CharacterNode* on) override { onAttackCondition(by, on); }
    void onUnitAttackEnd() override { conditionReset(); }
    void onUnitAttackExit() override {}

protected:
    bool checkCondition() override;
};

// "enemy_attack_damage": once the unit was hit, until its turn ends, and for "extra_turn" turns more
class AttackDamageConditionNode : public AttackConditionNodeBase, public IEnemyAttackToUnitCondition {
public:
    AttackDamageConditionNode() : AttackConditionNodeBase("AttackDamageConditionNode") {}
    void addOptionalParam(StatusConditionModel* model) override { save("wait_turn", 0); }
    void onAttackCondition(CharacterNode* newAttacker, CharacterNode* newTarget) override;
    void onEnemyAttackToUnit(CharacterNode* by, CharacterNode* on) override { onAttackCondition(by, on); }
    void onEnemyAttackEnd() override {}

protected:
    bool checkCondition() override { return hit || saved("wait_turn") > 0; }
    void conditionReset() override;
    void decreaseStatusConditionTurn() override;
    void continueBattle() override { decreaseStatusConditionTurn(); }

private:
    bool hit = false;
};

// Both count the hits that a unit takes, up to "max_invoke_count".
class HitCountingConditionNode : public AttackConditionNodeBase,
                                 public IJustEnemyAttackToUnitCondition,
                                 public IEveryTimeCountingCondition {
public:
    using AttackConditionNodeBase::AttackConditionNodeBase;
    void onJustEnemyAttackEnd() override {}
    int getCount() override { return count; }
    int getTotalCount() override { return totalCount; }
    void resetCount() override { count = 0; }
    void resetTotalCount() override { totalCount = 0; }

protected:
    bool isAnswerToCounter() const;

    int count = 0, totalCount = 0;
};

// "just_enemy_attack_damage": the hits of this turn
class JustAttackDamageConditionNode : public HitCountingConditionNode {
public:
    JustAttackDamageConditionNode() : HitCountingConditionNode("JustAttackDamageCondition") {}
    void onJustEnemyAttackToUnit(CharacterNode* by, CharacterNode* on) override;
    void countingConditionReset() override;

protected:
    bool checkCondition() override { return met; }
    void decreaseStatusConditionTurn() override;
    void continueBattle() override { decreaseStatusConditionTurn(); }

private:
    bool met = false;
};

// "every_enemy_attack_damage": the hits of this turn and of the "extra_turn" turns before it
class EveryAttackDamageConditionNode : public HitCountingConditionNode {
public:
    EveryAttackDamageConditionNode() : HitCountingConditionNode("EveryAttackDamageCondition") {}
    void addOptionalParam(StatusConditionModel* model) override;
    void onJustEnemyAttackToUnit(CharacterNode* by, CharacterNode* on) override;
    int getTotalCount() override;
    void countingConditionReset() override;

protected:
    bool checkCondition() override;
    void conditionReset() override;
    void decreaseStatusConditionTurn() override;
    void continueBattle() override { decreaseStatusConditionTurn(); }

private:
    void loadTurnCounts();
    void saveTurnCounts();
    void setActive(bool on);

    bool active = false;
    std::vector<int> turnCounts;  // the oldest turn first
};

}  // namespace Battle

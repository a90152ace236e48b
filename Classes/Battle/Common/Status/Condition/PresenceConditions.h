#pragma once

#include "Classes/Battle/Common/Status/Condition/ConditionEvents.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionNodeBase.h"

#include <vector>

namespace Battle {

// Conditions about who takes part: a fighter of the "color", "tribe", "type", "id" and "base_id", standing at
// "index". Looked at anew whenever the line-up may have changed.
class WithCharacterConditionNode : public StatusConditionNodeBase,
                                   public IUnitAttackToEnemyCondition,
                                   public IEnemySkillConditionNode,
                                   public IEveryTurnConditionNode,
                                   public IFloorConditionNode,
                                   public ITransformConditionNode {
public:
    void onUnitAttackToEnemy(CharacterNode* attacker, CharacterNode* target) override {}
    void onUnitAttackEnd() override {}
    void onUnitAttackExit() override { updateIsActive(); }
    void onUpdateBattleTurn(int totalTurn, int floorTurn) override { updateIsActive(); }
    void onUpdateFloor(int floorIndex, int floorCount) override { updateIsActive(); }
    void onEnemySkillEnd() override { updateIsActive(); }
    void onTransform(CharacterNode* character) override { updateIsActive(); }

    virtual std::vector<CharacterNode*> getTargetList() const = 0;
    virtual int getPartySize() const = 0;

protected:
    bool checkCondition() override { return active; }
    void updateIsActive();
    bool isTarget(const CharacterNode* character) const;

    bool active = false;
};

// "with_unit": in the party
class WithUnitConditionNode : public WithCharacterConditionNode {
public:
    std::vector<CharacterNode*> getTargetList() const override;
    int getPartySize() const override { return static_cast<int>(getTargetList().size()); }

protected:
    bool checkCondition() override;

private:
    bool examined = false;  // holds from the battle's start
};

// "with_enemy": alive on the floor
class WithEnemyConditionNode : public WithCharacterConditionNode {
public:
    std::vector<CharacterNode*> getTargetList() const override;
    int getPartySize() const override;  // with the dead
};

// "with_field": a status is on the field, or the one called "name".
class WithFieldStatusConditionNode : public StatusConditionNodeBase, public IWithStatusConditionNode {
public:
    WithFieldStatusConditionNode() : StatusConditionNodeBase("WithFieldStatusConditionNode") {}
    void addOptionalParam(StatusConditionModel* model) override { save("is_active", 0); }
    void onUpdateStatus() override;

protected:
    bool checkCondition() override { return active || saved("is_active") != 0; }

private:
    bool active = false;
};

}  // namespace Battle

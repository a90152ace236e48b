#pragma once

#include "Classes/Battle/Common/Status/Condition/ConditionEvents.h"
#include "Classes/Battle/Common/Status/Condition/IEveryTimeCountingCondition.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionNodeBase.h"

namespace Battle {

// "every_turn", "save_every_turn": in each turn of the battle, or every "each" turns from the first; with
// "count_type" "floor" the floor's turns count. A stored battle only remembers the second form.
class EveryTurnConditionNode : public StatusConditionNodeBase, public IEveryTurnConditionNode {
public:
    EveryTurnConditionNode() = default;
    void addOptionalParam(StatusConditionModel* model) override { save("is_active", 0); }
    void onUpdateBattleTurn(int totalTurn, int floorTurn) override;

protected:
    bool checkCondition() override { return active || saved("is_active") != 0; }
    void conditionReset() override { setActive(false); }
    void continueBattle() override { setActive(false); }
    bool isTurn(int totalTurn, int floorTurn) const;
    void setActive(bool on);

    bool active = false;
};

// "stack_every_turn": the same turns pile up, until the ability is locked or the party beaten.
class StackEveryTurnConditionNode : public EveryTurnConditionNode, public IEveryTimeCountingCondition {
public:
    void addOptionalParam(StatusConditionModel* model) override;
    void onUpdateBattleTurn(int totalTurn, int floorTurn) override;
    int getCount() override { return count; }
    int getTotalCount() override;
    void resetCount() override { count = 0; }
    void resetTotalCount() override { totalCount = 0; }
    void countingConditionReset() override;

protected:
    bool checkCondition() override;
    void conditionReset() override;
    void decreaseStatusConditionTurn() override;
    void continueBattle() override { decreaseStatusConditionTurn(); }

private:
    int count = 0, totalCount = 0;
};

// "every_floor", "save_every_floor": in the first turn of each floor, or of every "each" floors from the
// first
class EveryFloorConditionNode : public StatusConditionNodeBase,
                                public IEveryTurnConditionNode,
                                public IFloorConditionNode {
public:
    void addOptionalParam(StatusConditionModel* model) override { save("is_active", 0); }
    void onUpdateBattleTurn(int totalTurn, int floorTurn) override;
    void onUpdateFloor(int newFloorIndex, int floorCount) override { floorIndex = newFloorIndex; }

protected:
    bool checkCondition() override { return active || saved("is_active") != 0; }
    void conditionReset() override;

private:
    bool active = false;
    int floorIndex = 0;
};

// "floor": on the floor "index"; "boss_floor": on the last one
class FloorChangeConditionNode : public StatusConditionNodeBase, public IFloorConditionNode {
public:
    FloorChangeConditionNode() : StatusConditionNodeBase("FloorChangeConditionNode") {}
    void onUpdateFloor(int floorIndex, int floorCount) override;
    virtual int getTargetFloor() const { return number("index"); }
    virtual bool isBossFloorTarget() const { return text("condition") == "boss_floor"; }

protected:
    bool checkCondition() override { return active; }

private:
    bool active = false;
};

// "battle_start": from the first enemies' appearance until the player's first input
class BattleStartConditionNode : public StatusConditionNodeBase, public IBattleStartConditionNode {
public:
    BattleStartConditionNode() : StatusConditionNodeBase("BattleStartConditionNode") {}
    void onBattleStart() override { active = true; }
    void onPlayerInput() override { active = false; }

protected:
    bool checkCondition() override { return active; }
    void conditionReset() override { active = false; }

private:
    bool active = false;
};

}  // namespace Battle

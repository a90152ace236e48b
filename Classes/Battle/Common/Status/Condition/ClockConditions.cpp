#include "Classes/Battle/Common/Status/Condition/ClockConditions.h"

#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"

#include <algorithm>

namespace Battle {

bool EveryTurnConditionNode::isTurn(int totalTurn, int floorTurn) const {
    const int each = number("each");
    const int turn = text("count_type") == "floor" ? floorTurn : totalTurn;
    return each <= 0 || (turn - 1) % each == 0;
}

void EveryTurnConditionNode::setActive(bool on) {
    active = on;
    save("is_active", on ? 1 : 0);
}

void EveryTurnConditionNode::onUpdateBattleTurn(int totalTurn, int floorTurn) {
    active = isTurn(totalTurn, floorTurn);
    if (text("condition") == "save_every_turn") setActive(active);
}

// --- "stack_every_turn"

void StackEveryTurnConditionNode::addOptionalParam(StatusConditionModel* model) {
    EveryTurnConditionNode::addOptionalParam(model);
    save("turn_count", 0);
    totalCount = 0;
}

void StackEveryTurnConditionNode::onUpdateBattleTurn(int totalTurn, int floorTurn) {
    setActive(isTurn(totalTurn, floorTurn));
    if (active) {
        count = 1;
        totalCount = saved("turn_count") + 1;
        save("turn_count", totalCount);
    }
    StatusConditionManager::getInstance()->updateOwnerStatus(PartyNode::ofBattle());
}

int StackEveryTurnConditionNode::getTotalCount() {
    const int most = number("max_invoke_count", 0);
    return most > 0 ? std::min(most, totalCount) : totalCount;
}

void StackEveryTurnConditionNode::countingConditionReset() {
    count = 0;
    setActive(false);
}

bool StackEveryTurnConditionNode::checkCondition() {
    if (active || saved("is_active") != 1) return active;
    totalCount = saved("turn_count");  // a resumed battle
    return active = true;
}

void StackEveryTurnConditionNode::conditionReset() {
    setActive(false);
    count = totalCount = 0;
    save("turn_count", 0);
}

void StackEveryTurnConditionNode::decreaseStatusConditionTurn() {
    totalCount = saved("turn_count");  // also of a resumed battle
    if (isAbilityLocked()) conditionReset();
    setActive(getTotalCount() > 0);
}

// --- Floors

void EveryFloorConditionNode::onUpdateBattleTurn(int, int floorTurn) {
    const int each = number("each");
    active = floorTurn == 1 && (each <= 0 || (floorIndex - 1) % each == 0);
    if (text("condition") == "save_every_floor") save("is_active", active ? 1 : 0);
}

void EveryFloorConditionNode::conditionReset() {
    active = false;
    save("is_active", 0);
}

void FloorChangeConditionNode::onUpdateFloor(int floorIndex, int floorCount) {
    active = floorIndex == (isBossFloorTarget() ? floorCount : getTargetFloor());
}

}  // namespace Battle

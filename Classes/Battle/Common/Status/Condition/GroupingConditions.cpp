/*
 * Joins the answers of child conditions by "and", "or" or "not", and passes resets and turn ends
 * down to them. The turn variant adds a countdown, saved as "current_turn", that keeps it true for
 * a while without its children; a check or reset that finds them holding sets the countdown back
 * to its full length.
 */
#include "Classes/Battle/Common/Status/Condition/GroupingConditions.h"

#include <algorithm>

namespace Battle {

std::vector<StatusConditionNodeBase*> EncloseConditionNode::conditions() const {
    return GetChildren<StatusConditionNodeBase>();
}

bool EncloseConditionNode::encloseCheckConditions() {
    const auto children = conditions();
    // An empty block holds under "or" too, where any_of over nothing would be false.
    if (children.empty()) return true;
    auto holds = [](StatusConditionNodeBase* condition) { return condition->isConditionActive(); };
    const std::string logic = text("logic", "and");
    if (logic == "or") return std::any_of(children.begin(), children.end(), holds);
    if (logic == "not") return std::none_of(children.begin(), children.end(), holds);
    return std::all_of(children.begin(), children.end(), holds);
}

void EncloseConditionNode::encloseConditionReset() {
    for (auto* condition : conditions()) condition->onConditionReset();
}

void EncloseConditionNode::encloseDecreaseStatusConditionTurn() {
    for (auto* condition : conditions()) condition->onDecreaseStatusConditionTurn();
}

// --- "turn"

int TurnEncloseConditionNode::getCurrentTurn() {
    if (!has("current_turn")) setCurrentTurn(getMaxTurn());
    return number("current_turn");
}

void TurnEncloseConditionNode::setCurrentTurn(int turn) {
    save("current_turn", std::to_string(turn));
}

bool TurnEncloseConditionNode::latch() {
    if (!EncloseConditionNode::encloseCheckConditions()) return false;
    setCurrentTurn(getMaxTurn());
    return true;
}

bool TurnEncloseConditionNode::encloseCheckConditions() {
    // With "turn" 2 and children that don't hold, the count goes 2, 1, 0 over two turn ends, and
    // the check turns false at 0.
    if (!latch()) return getCurrentTurn() > 0;
    return latched = true;
}

void TurnEncloseConditionNode::encloseDecreaseStatusConditionTurn() {
    if (!latched) setCurrentTurn(getCurrentTurn() - 1);
}

void TurnEncloseConditionNode::encloseConditionReset() {
    // Children are reset first, so that the latch is judged by their state afterwards; only here
    // can it become false again.
    EncloseConditionNode::encloseConditionReset();
    latched = latch();
}

}  // namespace Battle

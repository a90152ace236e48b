#pragma once

#include "Classes/Battle/Common/Status/Condition/StatusConditionNodeBase.h"

#include <vector>

namespace Battle {

// Conditions made of others: their children.
class EncloseConditionNodeBase : public StatusConditionNodeBase {
public:
    using StatusConditionNodeBase::StatusConditionNodeBase;
    void onDecreaseStatusConditionTurn() override { encloseDecreaseStatusConditionTurn(); }

protected:
    bool checkCondition() override { return encloseCheckConditions(); }
    void conditionReset() override { encloseConditionReset(); }
    virtual void encloseConditionReset() {}
    virtual void encloseDecreaseStatusConditionTurn() {}
    virtual bool encloseCheckConditions() { return true; }
};

// "enclose", or a block without a word: all of them hold; with "logic" "or" one, with "not" none
class EncloseConditionNode : public EncloseConditionNodeBase {
public:
    explicit EncloseConditionNode(const char* type = "EncloseConditionNode")
        : EncloseConditionNodeBase(type) {}

protected:
    void encloseConditionReset() override;
    void encloseDecreaseStatusConditionTurn() override;
    bool encloseCheckConditions() override;

private:
    std::vector<StatusConditionNodeBase*> conditions() const;
};

// "turn": for that many turns from the battle's start; and on, once its children hold
class TurnEncloseConditionNode : public EncloseConditionNode {
public:
    TurnEncloseConditionNode() : EncloseConditionNode("TurnEncloseConditionNode") {}

protected:
    void encloseConditionReset() override;
    void encloseDecreaseStatusConditionTurn() override;
    bool encloseCheckConditions() override;

private:
    bool latch();
    int getMaxTurn() const { return number("turn"); }
    int getCurrentTurn();
    void setCurrentTurn(int turn);

    bool latched = false;  // the children held at the last look: the countdown rests
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <string>

namespace Battle {

class CharacterNode;
class StatusConditionModel;

// A condition of an ability, whose child it is; or a part of another condition. Its model holds the block of
// the ability's text that it was made from, all texts, and what it has to remember when the battle is stored.
//
// It hears of the battle through the interfaces in Condition/ConditionEvents.h.
class StatusConditionNodeBase : public NodeBase {
public:
    static constexpr const char* kTypeName = "StatusConditionNodeBase";
    explicit StatusConditionNodeBase(const char* type = kTypeName);
    ~StatusConditionNodeBase() override;

    bool isConditionActive() { return checkCondition(); }
    bool updateConditionActive() { return checkCondition(); }

    // The ability's turns end before the enemies' phase.
    virtual void onDecreaseStatusConditionTurn() { decreaseStatusConditionTurn(); }
    void onContinueBattle();  // after a defeat
    void onConditionReset() { conditionReset(); }

    // Declares what it remembers. Once, for a condition that is new.
    virtual void addOptionalParam(StatusConditionModel* model) {}

protected:
    virtual bool checkCondition() { return true; }
    virtual void continueBattle() {}
    virtual void conditionReset() {}
    virtual void decreaseStatusConditionTurn() { conditionReset(); }

    CharacterNode* getParentCharacterNode() const;  // whose ability it is; null without one
    bool isAbilityLocked() const;                   // that character's

    // The block's values; without such a key what is given
    bool has(const char* key) const;
    std::string text(const char* key, const char* missing = "") const;
    int number(const char* key, int missing = -1) const;

    // What is remembered; 0 without it
    int saved(const char* key) const;
    void save(const char* key, int value);
    void save(const char* key, const std::string& text);
};

}  // namespace Battle

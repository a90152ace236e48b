#pragma once

#include "Classes/Battle/Common/Status/Condition/ConditionEvents.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionNodeBase.h"

#include <set>

namespace Battle {

// "always"
class StatusConditionAlwaysNode : public StatusConditionNodeBase {
public:
    StatusConditionAlwaysNode() : StatusConditionNodeBase("StatusConditionAlwaysNode") {}
};

// "fever_start": from a fever's beginning until the turn ends
class FeverConditionNode : public StatusConditionNodeBase, public IFeverConditionNode {
public:
    FeverConditionNode() : StatusConditionNodeBase("FeverConditioNode") {}
    void onStartFever() override { active = true; }
    void onEndFever() override {}

protected:
    bool checkCondition() override { return active; }
    void conditionReset() override { active = false; }

private:
    bool active = false;
};

// "fever_gauge": always
class FeverGaugeConditionNode : public StatusConditionNodeBase, public IFeverConditionNode {
public:
    FeverGaugeConditionNode() : StatusConditionNodeBase("FeverGaugeConditioNode") {}
    void onStartFever() override {}
    void onEndFever() override {}

protected:
    void conditionReset() override { save("previous_condition", 0); }
};

// "hp_rate": the hit points of the party, or the enemy, lie between "lower" and "upper" percent.
class HpConditionNode : public StatusConditionNodeBase {
public:
    HpConditionNode() : StatusConditionNodeBase("HpConditionNode") {}
    virtual bool checkHpRate(long long hp, long long maxHp, int lower, int upper) const;
    virtual int getLower() const { return number("lower"); }
    virtual int getUpper() const { return number("upper"); }

protected:
    bool checkCondition() override;
};

// "active_unit", "index": the unit stands there in the party's display, 1 in front; or the enemy on its
// floor, counted from 2
class IndexConditionNode : public StatusConditionNodeBase {
public:
    IndexConditionNode() : StatusConditionNodeBase("IndexConditionNode") {}
    virtual int getTargetIndex() const { return number("index"); }

protected:
    bool checkCondition() override;
};

// "quest_id": "quest" is played, and "stage"
class QuestIdConditionNode : public StatusConditionNodeBase {
public:
    QuestIdConditionNode() : StatusConditionNodeBase("QuestIdConditionNode") {}
    virtual int getStageId() const { return number("stage"); }
    virtual int getQuestId() const { return number("quest"); }

protected:
    bool checkCondition() override;
};

// "skill_start": since a unit at one of the places "invoker" ("1_3", "all") has used its skill, for this turn
class SkillConditionNode : public StatusConditionNodeBase, public ISkillConditionNode {
public:
    SkillConditionNode() : StatusConditionNodeBase("SkillConditionNode") {}
    void addOptionalParam(StatusConditionModel* model) override { save("is_active", 0); }
    virtual std::set<int> getConditionUnitList() const;
    void onSkillInvoke(CharacterNode* invoker) override;
    void onUpdateSkillConditionAbility() override { conditionReset(); }

protected:
    bool checkCondition() override { return active || saved("is_active") != 0; }
    void conditionReset() override;

private:
    bool active = false;
};

}  // namespace Battle

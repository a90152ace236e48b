#pragma once

#include "Classes/Battle/Common/Skill/Attack/AttackSkillBaseNode.h"

namespace Battle {

class UnitNode;

// "hp_spend": the party pays for the skill's other effects with a share of its hit points.
class SpendSkillNode : public AttackSkillBaseNode {
public:
    SpendSkillNode() : AttackSkillBaseNode("SpendSkillNode") {}

    // Whether the party survives the price of the skill that the unit would use now.
    static bool isAffordable(const UnitNode& unit);

    Targets onSearchAttackTarget(CharacterNode* performer) override { return {performer}; }
    long long onCalcSkillAttackValue(CharacterNode*) override;
    void onExecuteDamageFixed(CharacterNode* performer, Targets targets, AttackFunction attack) override;
    virtual int getHpSpendType() { return whole("hpSpend_type"); }  // 2: of what is left, else of the maximum
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

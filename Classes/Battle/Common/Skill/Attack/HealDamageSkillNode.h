#pragma once

#include "Classes/Battle/Common/Skill/Attack/AttackSkillBaseNode.h"

namespace Battle {

// "damage_heal": a multiple of how well the unit heals. Does nothing for an enemy.
class HealDamageSkillNode : public AttackSkillBaseNode {
public:
    HealDamageSkillNode() : AttackSkillBaseNode("HealDamageSkillNode") {}

    Targets onSearchAttackTarget(CharacterNode* performer) override;
    long long onCalcSkillAttackValue(CharacterNode* performer) override;
    void onExecuteDamageFixed(CharacterNode* performer, Targets targets, AttackFunction attack) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

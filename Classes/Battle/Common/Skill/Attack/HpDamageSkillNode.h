#pragma once

#include "Classes/Battle/Common/Skill/Attack/AttackSkillBaseNode.h"

namespace Battle {

// "damage_hp": a multiple of the most hit points that the performer can have.
class HpDamageSkillNode : public AttackSkillBaseNode {
public:
    HpDamageSkillNode() : AttackSkillBaseNode("HpDamageSkillNode") {}

    long long onCalcSkillAttackValue(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Skill/Attack/AttackSkillBaseNode.h"

namespace Battle {

// "damage_fix": a blow of a fixed power, against which defence helps.
class FixedDamageSkillNode : public AttackSkillBaseNode {
public:
    FixedDamageSkillNode() : AttackSkillBaseNode("FixedDamageSkillNode") {}

    long long onCalcSkillAttackValue(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;

protected:
    int findAttackColor(CharacterNode*) const override { return findAttribute(); }
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Skill/Attack/AttackSkillBaseNode.h"

namespace Battle {

// "damage_absorb": a blow that heals its side by a share of the damage, "heal_ratio".
class AbsorbDamageSkillNode : public AttackSkillBaseNode {
public:
    AbsorbDamageSkillNode() : AttackSkillBaseNode("AbsorbDamageSkillNode") {}

    void onExecuteDamageFixed(CharacterNode* performer, Targets targets, AttackFunction attack) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

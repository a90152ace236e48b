#pragma once

#include "Classes/Battle/Common/Skill/Heal/HealSkillBaseNode.h"

namespace Battle {

// "heal": enemies get a share of the hit points that the performer can have. "enemy_one" is itself.
class EnemyHealSkillNode : public HealSkillBaseNode {
public:
    EnemyHealSkillNode() : HealSkillBaseNode("EnemyHealSkillNode") {}

    long long onCalcSkillHealValue(CharacterNode* performer) override;
    void onExecuteCureFixed(CharacterNode* performer, long long points) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "fix_speed": enemies act every so many turns from now on; units' skill gauges stand there at once.
class EnemyFixSpeedSkillNode : public SkillFactorNode {
public:
    EnemyFixSpeedSkillNode() : SkillFactorNode("EnemyFixSpeedSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

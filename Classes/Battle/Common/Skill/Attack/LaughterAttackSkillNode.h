#pragma once

#include "Classes/Battle/Common/Skill/Attack/KickBackSkillNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"

namespace Battle {

// "damage_laughter": the same blow, about which skill texts keep silent.
class LaughterAttackSkillNode : public KickBackSkillNode {
public:
    LaughterAttackSkillNode() : KickBackSkillNode("LaughterAttackSkillNode") {}

    Parameters getParameters() const override { return {}; }
    std::string getDescription(SkillCategory) const override { return ""; }
};

}  // namespace Battle

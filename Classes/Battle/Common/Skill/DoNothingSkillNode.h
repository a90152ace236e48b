#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "nothing", and every word that isn't known.
class DoNothingSkillNode : public SkillFactorNode {
public:
    DoNothingSkillNode() : SkillFactorNode("DoNothingSkillNode") {}
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "cure_block": harmful panels become normal ones. "val": how many; 0 for all.
class CureBlockSkillNode : public SkillFactorNode {
public:
    CureBlockSkillNode() : SkillFactorNode("CureBlockSkillNode") {}

    void invoke(CharacterNode* performer) override;
};

}  // namespace Battle

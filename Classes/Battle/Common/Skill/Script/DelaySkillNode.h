#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "delay": the enemies that "target" names act "val" turns later.
class DelaySkillNode : public SkillFactorNode {
public:
    DelaySkillNode() : SkillFactorNode("DelaySkillNode") {}

    void invoke(CharacterNode* performer) override;
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// Breaks the panels of one colour; each adds to the damage.
class BlockBreakDamageSkillNode : public SkillFactorNode {
public:
    BlockBreakDamageSkillNode() : SkillFactorNode("BlockBreakDamageSkillNode") {}

    virtual void onBlockBreak(int count) {}  // so many have broken
};

}  // namespace Battle

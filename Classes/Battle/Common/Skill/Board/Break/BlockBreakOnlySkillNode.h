#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "break_block_only": plain panels of some colours vanish. Nothing comes of it.
class BlockBreakOnlySkillNode : public SkillFactorNode {
public:
    BlockBreakOnlySkillNode() : SkillFactorNode("BlockBreakOnlySkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

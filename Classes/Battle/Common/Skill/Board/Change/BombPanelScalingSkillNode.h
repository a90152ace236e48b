#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "scale_bomb": bombs on the board grow or shrink. Those that get too small are plain panels again.
class BombPanelScalingSkillNode : public SkillFactorNode {
public:
    BombPanelScalingSkillNode() : SkillFactorNode("BombPanelScalingSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

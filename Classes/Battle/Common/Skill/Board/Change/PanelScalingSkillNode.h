#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "crash_growth": the same for crash panels.
class PanelScalingSkillNode : public SkillFactorNode {
public:
    PanelScalingSkillNode() : SkillFactorNode("PanelScalingSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "panel_virus": panels of a kind are infected. They hurt the party when they burst.
class VirusPanelSkillNode : public SkillFactorNode {
public:
    VirusPanelSkillNode() : SkillFactorNode("VirusPanelSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

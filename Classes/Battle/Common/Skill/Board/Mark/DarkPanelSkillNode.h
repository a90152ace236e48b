#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "dark": units see the panels without their colours.
class DarkPanelSkillNode : public SkillFactorNode {
public:
    DarkPanelSkillNode() : SkillFactorNode("DarkPanelSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

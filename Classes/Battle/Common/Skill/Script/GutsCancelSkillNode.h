#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "guts_cancel": takes away a guts that was made so that skills can.
class GutsCancelSkillNode : public SkillFactorNode {
public:
    GutsCancelSkillNode() : SkillFactorNode("GutsCancelSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "guts": enemies keep some hit points, whatever strikes them; see GutsStatusNode.
class GutsSkillNode : public SkillFactorNode {
public:
    GutsSkillNode() : SkillFactorNode("GutsSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

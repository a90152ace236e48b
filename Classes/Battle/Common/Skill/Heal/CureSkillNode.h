#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

class StatusNodeBase;

// "cure": takes the statuses of one kind, or "all" harmful ones, from party, board and units.
class CureSkillNode : public SkillFactorNode {
public:
    CureSkillNode() : SkillFactorNode("CureSkillNode") {}

    void invoke(CharacterNode* performer) override;
    static std::vector<StatusNodeBase*> findNodes(const std::string& badStatus);
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

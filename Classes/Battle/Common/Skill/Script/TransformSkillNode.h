#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "transform": the performer becomes the unit "unit_id" for some turns. The display shows it and then has the
// status carry it out.
class TransformSkillNode : public SkillFactorNode {
public:
    TransformSkillNode() : SkillFactorNode("TransformSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "suicide": takes a share of the hit points of the performer, or of those whom "target" names. Enemies that
// fall by it may count as escaped.
class SuicideSkillNode : public SkillFactorNode {
public:
    SuicideSkillNode() : SkillFactorNode("SuicideSkillNode") {}

    void invoke(CharacterNode* performer) override { onExecuteDamageFixed(performer); }
    virtual void onExecuteDamageFixed(CharacterNode* performer);
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

/*
 * Declares a skill whose status goes to the puzzle and not to units.
 */
#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "dis_heart": hearts don't work for some turns.
class DisHeartSkillNode : public SkillFactorNode {
public:
    DisHeartSkillNode() : SkillFactorNode("DisHeartSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
    // DisPanelSkillNode::describeGroup calls this after a cast to this class, so it must stay
    // public.
    std::string getEnemyTargetDescription(SkillCategory category) const;
};

}  // namespace Battle

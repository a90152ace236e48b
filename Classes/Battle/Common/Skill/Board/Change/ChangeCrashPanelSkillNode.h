#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"
#include "Classes/Battle/Puzzle/Block/BlockAttribute.h"

namespace Battle {

// "change_crash_panel": hands the crash panels that lie on the board to one unit, with another value.
class ChangeCrashPanelSkillNode : public SkillFactorNode {
public:
    ChangeCrashPanelSkillNode() : SkillFactorNode("ChangeCrashPanelSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
    virtual std::string getAttributeAnimationId(std::string usual, BlockAttribute color);
};

}  // namespace Battle

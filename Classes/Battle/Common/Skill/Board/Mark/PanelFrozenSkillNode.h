#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "panel_freeze": protects panels on the board: they break only after another hit.
class PanelFrozenSkillNode : public SkillFactorNode {
public:
    PanelFrozenSkillNode() : SkillFactorNode("PanelFrozenSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;

    std::string getEnemyTargetDescription() const;
    std::string getEnemyTailDescription() const { return "パネルプロテクト"; }
};

}  // namespace Battle

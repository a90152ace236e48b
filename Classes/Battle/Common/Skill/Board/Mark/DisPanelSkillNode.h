#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "dis_panel": panels of one colour don't work for some turns.
class DisPanelSkillNode : public SkillFactorNode {
public:
    explicit DisPanelSkillNode(const char* type = "DisPanelSkillNode") : SkillFactorNode(type) {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
    // Several colours and hearts make one phrase.
    std::string describeGroup(const std::vector<SkillFactorNode*>& group,
                              SkillCategory category) const override;

    std::string getEnemyTurnDescription(SkillCategory category) const;
    std::string getEnemyTargetDescription(SkillCategory category) const;
    std::string getEnemyTailDescription(SkillCategory category) const;
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "drop_freeze": new panels may come down protected.
class DropFreezeSkillNode : public EnchantSkillNodeBase {
public:
    DropFreezeSkillNode() : EnchantSkillNodeBase("DropFreezeSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
    // Several make one phrase, with the turns and the rate of the first.
    std::string describeGroup(const std::vector<SkillFactorNode*>& group,
                              SkillCategory category) const override;

    using ColorsAndTypes = std::vector<std::pair<std::string, std::string>>;
    std::pair<std::string, std::string> getTargetPanelParameters() const;
    std::string getCompositeSkillsDescription(const ColorsAndTypes& panels, SkillCategory category) const;
};

}  // namespace Battle

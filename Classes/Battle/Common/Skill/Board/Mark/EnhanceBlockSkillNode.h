#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "enhance_block": panels of some colours count for more when these units attack, or for less.
class EnhanceBlockSkillNode : public EnchantSkillNodeBase {
public:
    EnhanceBlockSkillNode() : EnchantSkillNodeBase("EnhanceBlockSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

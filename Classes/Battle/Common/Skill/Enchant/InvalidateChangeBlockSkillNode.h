#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "invalidate_change_block": no panel may become one of these kinds.
class InvalidateChangeBlockSkillNode : public EnchantSkillNodeBase {
public:
    InvalidateChangeBlockSkillNode() : EnchantSkillNodeBase("InvalidateChangeBlockSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "ability_lock": the abilities of its targets rest.
class AbilityLockSkillNode : public EnchantSkillNodeBase {
public:
    AbilityLockSkillNode() : EnchantSkillNodeBase("AbilityLockSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

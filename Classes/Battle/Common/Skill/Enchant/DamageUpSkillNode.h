#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "damage_up", "field_damage_up": more or less damage with some kinds of attack.
class DamageUpSkillNode : public EnchantSkillNodeBase {
public:
    DamageUpSkillNode() : EnchantSkillNodeBase("DamageUpSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

/*
 * Declares an enchant effect that supplies its own use, parameter list and description, and leaves
 * aiming and status creation to its base.
 */
#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "provocation": draws the enemies' attacks.
class ProvocationSkillNode : public EnchantSkillNodeBase {
public:
    ProvocationSkillNode() : EnchantSkillNodeBase("ProvocationSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

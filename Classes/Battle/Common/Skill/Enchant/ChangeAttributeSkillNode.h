/*
 * Declares the effect that gives its targets an attribute status; aiming and giving come from the
 * base class, which receives the type name here.
 */
#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "change_attribute": gives its targets another colour.
class ChangeAttributeSkillNode : public EnchantSkillNodeBase {
public:
    ChangeAttributeSkillNode() : EnchantSkillNodeBase("ChangeAttributeSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

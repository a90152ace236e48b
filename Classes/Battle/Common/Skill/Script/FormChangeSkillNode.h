#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "form_change": an enemy takes the look of the unit "unit_id", or of the skin "skin_id".
class FormChangeSkillNode : public EnchantSkillNodeBase {
public:
    FormChangeSkillNode() : EnchantSkillNodeBase("FormChangeSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
};

}  // namespace Battle

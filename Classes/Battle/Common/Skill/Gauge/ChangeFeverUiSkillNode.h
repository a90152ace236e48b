#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "change_fever_ui": its unit's fever looks different.
class ChangeFeverUiSkillNode : public EnchantSkillNodeBase {
public:
    ChangeFeverUiSkillNode() : EnchantSkillNodeBase("ChangeFeverUiSkillNode") {}

    void invoke(CharacterNode* performer) override;
    bool isIgnoreAbilityLock() override { return true; }
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

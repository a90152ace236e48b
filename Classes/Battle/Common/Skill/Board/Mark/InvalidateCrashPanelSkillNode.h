#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "invalidate_crash_panel": units' crash panels up to a value don't work.
class InvalidateCrashPanelSkillNode : public EnchantSkillNodeBase {
public:
    InvalidateCrashPanelSkillNode() : EnchantSkillNodeBase("InvalidateCrashPanelSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

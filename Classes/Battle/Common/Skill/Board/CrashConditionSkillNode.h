#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "crash_condition": units need longer chains for crash panels, or shorter ones.
class CrashConditionSkillNode : public EnchantSkillNodeBase {
public:
    CrashConditionSkillNode() : EnchantSkillNodeBase("CrashConditionSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "time_limit": units must tap within so many seconds.
class TapTimeLimitSkillNode : public EnchantSkillNodeBase {
public:
    TapTimeLimitSkillNode() : EnchantSkillNodeBase("TapTimeLimitSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

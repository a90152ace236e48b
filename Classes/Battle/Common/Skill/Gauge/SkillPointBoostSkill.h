#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "enhance_sp_boost": an ability that fills the skill gauges of its targets.
class SkillPointBoostSkill : public EnchantSkillNodeBase {
public:
    SkillPointBoostSkill() : EnchantSkillNodeBase("SkillPointBoostSkill") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

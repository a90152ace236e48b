#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "enhance_fever_status": an ability that fills the fever's gauge.
class EnhanceFeverSkillNode : public EnchantSkillNodeBase {
public:
    EnhanceFeverSkillNode() : EnchantSkillNodeBase("EnhanceFeverSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

// How much an effect fills the gauge, by "fix_val" or "val".
std::string describeFeverGaugeGain(const SkillFactorNode& effect, SkillCategory category);

}  // namespace Battle

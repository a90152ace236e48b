#pragma once

#include "Classes/Battle/Common/Skill/Enchant/EnchantSkillNode.h"

namespace Battle {

// "enhance_enemy", "freq_turn": enemies make enemies stronger, and hurry or delay them.
class EnemyEnhanceSkillNode : public EnchantSkillNode {
public:
    explicit EnemyEnhanceSkillNode(const char* type = "EnemyEnhanceSkillNode") : EnchantSkillNode(type) {}

    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
    bool canInvokeSkill(CharacterNode* performer) override;
    void makeEnhance(std::string status) override;
    void makeHurry() override;
    void makeDelay() override;
};

}  // namespace Battle

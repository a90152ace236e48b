#pragma once

#include "Classes/Battle/Common/Skill/Attack/AttackSkillBaseNode.h"

namespace Battle {

// "damage_fix_absolute": takes away as many points as it says, for enemies.
class AbsoluteFixedDamageSkillNode : public AttackSkillBaseNode {
public:
    AbsoluteFixedDamageSkillNode() : AttackSkillBaseNode("AbsoluteFixedDamageSkillNode") {}

    std::string getTarget() const { return text("target"); }
    std::string getDamage() const { return text("val"); }

    Targets onSearchAttackTarget(CharacterNode* performer) override;
    long long onCalcSkillAttackValue(CharacterNode*) override { return bigWhole("val"); }
    void onExecuteDamageFixed(CharacterNode* performer, Targets targets, AttackFunction attack) override;
    long long onCrashAdjustAttackValue(long long value, int) override { return value; }
    long long onFeverAdjustAttackValue(long long value, int, int, int) override { return value; }
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
    std::string describeGroup(const std::vector<SkillFactorNode*>& group,
                              SkillCategory category) const override;
    // Each with target and value, and how many such effects the skill has
    static std::string getCompositeSkillsDescription(
        const std::vector<std::pair<std::vector<std::string>, int>>& groups, SkillCategory category);
};

}  // namespace Battle

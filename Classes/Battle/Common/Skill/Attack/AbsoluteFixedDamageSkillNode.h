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
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Skill/Attack/AntiDamageSkillNodeBase.h"

namespace Battle {

// "damage_anti_cost": strong against units, or a whole party, of a certain cost.
class AntiUnitCostDamageSkill : public AntiDamageSkillNodeBase {
public:
    AntiUnitCostDamageSkill() : AntiDamageSkillNodeBase("AntiUnitCostDamageSkill") {}

    bool isKillerTarget(CharacterNode* target) override;

    int getCostLower() const { return whole("lower", -1); }  // -1: no bound
    int getCostUpper() const { return whole("upper", -1); }
    static bool checkUnitCost(int cost, int lower, int upper);

    // Broken panels and fever add nothing.
    long long onCrashAdjustAttackValue(long long, int) override { return 0; }
    long long onFeverAdjustAttackValue(long long, int, int, int) override { return 0; }
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

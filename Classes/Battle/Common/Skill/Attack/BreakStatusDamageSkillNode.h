#pragma once

#include "Classes/Battle/Common/Skill/Attack/AntiDamageSkillNodeBase.h"

namespace Battle {

// "damage_status_break": strong against counters, or barriers, which it breaks first.
class BreakStatusDamageSkillNode : public AntiDamageSkillNodeBase {
public:
    BreakStatusDamageSkillNode() : AntiDamageSkillNodeBase("BreakStatusDamageSkillNode") {}

    bool isKillerTarget(CharacterNode* target) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;

protected:
    void beforeBlow(const DamageList& records) override;
};

}  // namespace Battle

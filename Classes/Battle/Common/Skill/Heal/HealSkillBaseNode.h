#pragma once

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// An effect that restores hit points. A leaf says how many, and to whom.
class HealSkillBaseNode : public SkillFactorNode,
                          public ICrashSkillNode,
                          public IFeverSkillNode,
                          public IAbilitySkillNode {
public:
    using SkillFactorNode::SkillFactorNode;

    void invoke(CharacterNode* performer) override;
    void invokeCrash(CharacterNode* performer, int panels) override;
    void invokeFever(CharacterNode* performer, int panels, int players, int units) override;
    // The performer gets a status that heals when the ability's conditions come true.
    void invokeAbility(CharacterNode* performer) override;

    virtual long long onCalcSkillHealValue(CharacterNode* performer) = 0;
    virtual void onExecuteCureFixed(CharacterNode* performer, long long points) = 0;
    virtual long long onCrashAdjustHealValue(long long points, int panels);
    virtual long long onFeverAdjustHealValue(long long points, int players, int units);

protected:
    // Option: "fix", "over" or "ratio", as InstantHealStatusNode takes them
    void giveInstantHeal(CharacterNode* performer, float val, const char* option);
    // For the display; also writes the animation down.
    DamageInfo recordOf(CharacterNode* performer, CharacterNode* target, long long points);
};

}  // namespace Battle

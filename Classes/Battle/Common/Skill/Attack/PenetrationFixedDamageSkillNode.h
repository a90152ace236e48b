/*
 * Declares an attack whose power is read from "val" alone, with the colour and the struck side
 * settled by overrides.
 */
#pragma once

#include "Classes/Battle/Common/Skill/Attack/AttackSkillBaseNode.h"

namespace Battle {

// "damage_fix_pierce": a fixed power that goes through defence.
class PenetrationFixedDamageSkillNode : public AttackSkillBaseNode {
public:
    PenetrationFixedDamageSkillNode() : AttackSkillBaseNode("PenetrationFixedDamageSkillNode") {}

    // The performer is ignored: neither its attack nor its hit points change the power.
    long long onCalcSkillAttackValue(CharacterNode*) override { return bigWhole("val"); }
    void onExecuteDamageFixed(CharacterNode* performer, Targets targets, AttackFunction attack) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;

protected:
    // The colour comes from the effect, whoever performs it.
    int findAttackColor(CharacterNode*) const override { return findAttribute(); }
    bool strikesParty(CharacterNode* performer) const override;
};

}  // namespace Battle

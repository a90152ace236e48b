#pragma once

#include "Classes/Battle/Common/Skill/Attack/AttackSkillBaseNode.h"

namespace Battle {

// "damage_gravity": takes a share of what its targets have left. The party has one pool of hit points, so an
// enemy's hits it once, however many units it reaches.
class HalvingSkillNode : public AttackSkillBaseNode {
public:
    HalvingSkillNode() : AttackSkillBaseNode("HalvingSkillNode") {}

    Targets onSearchAttackTarget(CharacterNode* performer) override;
    long long onCalcSkillAttackValue(CharacterNode*) override { return 0; }
    void onExecuteDamageFixed(CharacterNode* performer, Targets targets, AttackFunction attack) override;
    virtual double findRate() { return preciseReal("val"); }
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

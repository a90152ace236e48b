#pragma once

#include "Classes/Battle/Common/Skill/Attack/NormalAttackSkillNodeBase.h"

namespace Battle {

// "rush": "count" hits, each on one of the other side. "critical": a single one.
class RushAttackSkillNode : public NormalAttackSkillNodeBase {
public:
    RushAttackSkillNode() : NormalAttackSkillNodeBase("RushAttackSkillNode") {}

    void onExecuteDamageFixed(CharacterNode* performer, Targets targets, AttackFunction attack) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;

private:
    bool isCritical() const { return getEffectName() == "critical"; }
};

}  // namespace Battle

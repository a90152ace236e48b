#pragma once

#include "Classes/Battle/Common/Skill/Attack/NormalAttackSkillNodeBase.h"

namespace Battle {

// "spread": one hit on everybody of the other side.
class SpreadAttackSkillNode : public NormalAttackSkillNodeBase {
public:
    SpreadAttackSkillNode() : NormalAttackSkillNodeBase("SpreadAttackSkillNode") {}

    void onExecuteDamageFixed(CharacterNode* performer, Targets targets, AttackFunction attack) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

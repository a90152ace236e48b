#pragma once

#include "Classes/Battle/Common/Skill/Attack/NormalAttackSkillNodeBase.h"

namespace Battle {

// "kamikaze": hits everybody of the other side, then strikes the performer down.
class KamikazeAttackSkillNode : public NormalAttackSkillNodeBase {
public:
    KamikazeAttackSkillNode() : NormalAttackSkillNodeBase("KamikazeAttackSkillNode") {}

    void onExecuteDamageFixed(CharacterNode* performer, Targets targets, AttackFunction attack) override;
    void publishAttack(CharacterNode* performer, AttackFunction attack);
    void publishSuicide(CharacterNode* performer);
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

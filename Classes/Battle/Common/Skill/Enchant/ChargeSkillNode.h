#pragma once

#include "Classes/Battle/Common/Skill/Enchant/EnemyEnhanceSkillNode.h"

namespace Battle {

// "charge": an enemy gathers strength for its next attack.
class ChargeSkillNode : public EnemyEnhanceSkillNode {
public:
    ChargeSkillNode() : EnemyEnhanceSkillNode("ChargeSkillNode") {}
    void invoke(CharacterNode* performer) override;
};

}  // namespace Battle

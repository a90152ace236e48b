#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "tolerance_skill_turn_delay": its targets may withstand what sets their skills back.
class ToleranceSkillTurnDelaySkillNode : public EnchantSkillNodeBase {
public:
    ToleranceSkillTurnDelaySkillNode() : EnchantSkillNodeBase("ToleranceSkillTurnDelaySkillNode") {}

    void invoke(CharacterNode* performer) override;
};

}  // namespace Battle

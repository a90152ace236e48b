#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "tolerance_delay": keeps delays, and hurries, off enemies.
class ToleranceDelaySkillNode : public EnchantSkillNodeBase {
public:
    ToleranceDelaySkillNode() : EnchantSkillNodeBase("ToleranceDelaySkillNode") {}

    void invoke(CharacterNode* performer) override;
};

}  // namespace Battle

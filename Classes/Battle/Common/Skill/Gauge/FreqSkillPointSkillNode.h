#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "freq_sp_turn": more skill points each turn; with a negative "count", none.
class FreqSkillPointSkillNode : public EnchantSkillNodeBase {
public:
    FreqSkillPointSkillNode() : EnchantSkillNodeBase("FreqSkillPointSkillNode") {}

    void invoke(CharacterNode* performer) override;
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

namespace Battle {

// "counter": the performer hits back.
class CounterSkillNode : public EnchantSkillNodeBase {
public:
    explicit CounterSkillNode(const char* type = "CounterSkillNode") : EnchantSkillNodeBase(type) {}

    void invoke(CharacterNode* performer) override;
};

}  // namespace Battle

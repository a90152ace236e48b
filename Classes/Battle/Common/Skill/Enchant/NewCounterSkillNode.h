#pragma once

#include "Classes/Battle/Common/Skill/Enchant/CounterSkillNode.h"

namespace Battle {

// "counter_new", "enemy_counter": its targets hit back at attackers that meet "invoke_condition".
class NewCounterSkillNode : public CounterSkillNode {
public:
    NewCounterSkillNode() : CounterSkillNode("NewCounterSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;
};

}  // namespace Battle

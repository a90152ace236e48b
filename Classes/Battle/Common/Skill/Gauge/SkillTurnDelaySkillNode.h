#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

// "skill_turn_delay": sets the skills of units back, by "val" or a draw from "val_1" to "val_2". The display
// carries it out.
class SkillTurnDelaySkillNode : public SkillFactorNode {
public:
    SkillTurnDelaySkillNode() : SkillFactorNode("SkillTurnDelaySkillNode") {}

    void invoke(CharacterNode* performer) override;

private:
    int drawAmount() const;
};

}  // namespace Battle

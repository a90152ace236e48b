#pragma once

#include "Classes/Battle/Common/Skill/Situation/PuzzleSituationSkillNode.h"

namespace Battle {

// "puzzle_situation_fix": the same with "base_damage", whatever the performer's attack.
class PuzzleSituationFixSkillNode : public PuzzleSituationSkillNode {
protected:
    float findDamage(CharacterNode*) const override {
        return SituationPanels::sum(shares, real("base_damage", 1));
    }
};

}  // namespace Battle

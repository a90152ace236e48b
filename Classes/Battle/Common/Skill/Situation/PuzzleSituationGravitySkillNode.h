#pragma once

#include "Classes/Battle/Common/Skill/Situation/PuzzleSituationSkillNode.h"

namespace Battle {

// "puzzle_situation_gravity": takes a share of what its targets have left, as big as the panels say.
class PuzzleSituationGravitySkillNode : public PuzzleSituationSkillNode {
public:
    std::vector<CharacterNode*> onSearchAttackTarget(CharacterNode* invoker) override;
    void onExecuteDamageFixed(CharacterNode* invoker, AttackFunction attack) override;
};

}  // namespace Battle

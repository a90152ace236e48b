#pragma once

#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakHealSkillNode.h"
#include "Classes/Battle/Common/Skill/Situation/PuzzleSituationSkillNodeBase.h"

namespace Battle {

// "situation_heal_ratio", "situation_heal_fix": heals the party, or enemies, by what the panels add up to.
class PuzzleSituationHealSkillNode : public PuzzleSituationSkillNodeBase<BlockBreakHealSkillNode> {
public:
    using PuzzleSituationSkillNodeBase::PuzzleSituationSkillNodeBase;

    long long onCalcSkillHealValue(CharacterNode* invoker, int count) override;
};

}  // namespace Battle

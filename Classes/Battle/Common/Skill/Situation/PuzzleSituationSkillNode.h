#pragma once

#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakAttackSkillNode.h"
#include "Classes/Battle/Common/Skill/Situation/PuzzleSituationSkillNodeBase.h"

namespace Battle {

// "puzzle_situation": strikes with "val" times the performer's attack, times what the panels add up to.
class PuzzleSituationSkillNode : public PuzzleSituationSkillNodeBase<BlockBreakAttackSkillNode> {
public:
    long long onCalcSkillAttackValue(CharacterNode* invoker, int count) override;
    void playSkillEffectAnimation(CharacterNode* invoker, std::vector<DamageInfo>& records,
                                  std::string target) override;

protected:
    virtual float findDamage(CharacterNode* invoker) const;  // above "min_damage"
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakEnchantSkillNode.h"
#include "Classes/Battle/Common/Skill/Situation/PuzzleSituationSkillNodeBase.h"

namespace Battle {

// "situation_enhance_..." and "situation_degrade_...": raises or lowers a value of its targets by what the
// panels add up to. "situation_reduction" gives them a barrier.
class PuzzleSituationEnchantSkillNode : public PuzzleSituationSkillNodeBase<BlockBreakEnchantSkillNode> {
public:
    void onBlockBreak(CharacterNode* invoker, int count) override;
    float getEnhanceValue(int count, bool degrade) override;
    virtual void makeBarrier(CharacterNode* invoker);
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakAttackSkillNode.h"

namespace Battle {

// "break_attack_fix": the same with a fixed number for each panel.
class BlockBreakAttackFixSkillNode : public BlockBreakAttackSkillNode {
public:
    long long onCalcSkillAttackValue(CharacterNode* performer, int count) override;

protected:
    std::string describeDamage(const std::string& panels) const override;
};

}  // namespace Battle

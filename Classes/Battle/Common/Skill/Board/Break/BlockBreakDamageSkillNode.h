#pragma once

#include "Classes/Battle/Common/Skill/Attack/AttributeDamageSkillNode.h"

namespace Battle {

// "damage_block_break": breaks all panels of one colour; each adds to the damage.
class BlockBreakDamageSkillNode : public AttributeDamageSkillNode {
public:
    BlockBreakDamageSkillNode() : AttributeDamageSkillNode("BlockBreakDamageSkillNode") {}

    void invoke(CharacterNode* performer) override;
    virtual void onBlockBreak(int count);  // the board's answer: so many have broken

private:
    void publishBlockBreakSkillMessage();

    CharacterNode* performer = nullptr;
    Targets targets;
    int blockColor = 0, attackColor = 0;
};

}  // namespace Battle

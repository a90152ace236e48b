#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

#include <vector>

class Block;

namespace Battle {

class CharacterNode;

// An effect that breaks panels. It asks the board how many there are, shows itself, and has them broken.
class BlockBreakSkillNodeBase : public SkillFactorNode {
public:
    using SkillFactorNode::SkillFactorNode;

    // The board's answers. Nothing has broken yet.
    virtual void onBlockBreak(CharacterNode* invoker, int count) {}
    virtual void onBlockBreakList(CharacterNode* invoker, int count, std::vector<Block*> blocks) {}
};

}  // namespace Battle

#include "Classes/Battle/Puzzle/Burst/ShieldedBlast.h"

#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Board/DimensionShieldStatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Burst/ChainProbe.h"

void excludeUnbreakable(ChainProbe& probe) {
    using Burst = BlockConditions::Burst;
    auto& excluded = probe.excludeTypes;
    if (!Burst::isBurstBreakTarget(BlockType::Jammer)) {
        excluded.insert(excluded.end(), {BlockType::Jammer, BlockType::ColorJammer});
    }
    if (!Burst::isBurstBreakTarget(BlockType::Worm)) excluded.push_back(BlockType::Worm);
}

void removeShieldedBlocks(Block* bomb, std::list<Block*>& blast) {
    const auto* board = Battle::PuzzleNode::getInstance();
    for (auto* shield : board->GetChildren<Battle::DimensionShieldStatusNodeBase>()) {
        const bool coversBomb = shield->decisionDimensionShield(bomb);
        blast.remove_if([=](Block* block) {
            if (!block->chainParent || block == bomb) return false;
            if (!coversBomb && !shield->decisionDimensionShield(block)) return false;
            block->setBomBreak(false);
            block->resetChain();
            return true;
        });
    }
}

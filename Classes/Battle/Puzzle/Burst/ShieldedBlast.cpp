#include "Classes/Battle/Puzzle/Burst/ShieldedBlast.h"

#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/DimensionShieldStatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/Block.h"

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

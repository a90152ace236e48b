/*
 * Goes once through all panels of the start panel's manager and collects those that the decision
 * accepts. A chainDepth of -1 marks a panel as free; taking it sets 0, which keeps it out of later
 * probes until it is reset.
 */
#include "Classes/Battle/Puzzle/Burst/ChainProbe.h"

#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Burst/DecisionBase.h"

#include <algorithm>

namespace {

bool contains(const std::vector<BlockType>& types, BlockType type) {
    return std::find(types.begin(), types.end(), type) != types.end();
}

}  // namespace

std::list<Block*> ChainProbe::probeBlocks(Block* start, DecisionBase* decision) {
    std::list<Block*> reached;
    // A start panel that is already in a chain isn't listed again, but its surroundings are still
    // probed.
    if (start->chainDepth == -1) {
        reached.push_back(start);
        start->chainDepth = 0;
    }
    if (!start->getManager()) return reached;
    for (const auto& [id, block] : start->getManager()->allBlocks()) {
        // Such a panel skips canProbeBlock, so neither its state nor the type lists can keep it
        // out.
        const bool breaksDurable = block->isDurableBreakableStatus();
        if (!breaksDurable && !canProbeBlock(block)) continue;
        if (!decision->decisionBlock(start, block)) continue;
        block->chainDepth = 0;
        block->chainParent = start;
        if (breaksDurable) block->setBomBreak(true);
        reached.push_back(block);
    }
    return reached;
}

bool ChainProbe::canProbeBlock(Block* block) const {
    if (block->chainDepth != -1 || block->getCurrentState() != Block::BlockState::Idle) return false;
    const BlockType type = block->getBlockType();
    // Exclusion wins over inclusion for a type in both lists.
    if (contains(excludeTypes, type) || (!includeTypes.empty() && !contains(includeTypes, type)))
        return false;
    return std::none_of(excludeConditions.begin(), excludeConditions.end(),
                        [block](const auto& isExcluded) { return isExcluded(block); });
}

#pragma once

#include "Classes/Battle/Puzzle/Block/BlockAttribute.h"
#include "Classes/Battle/Puzzle/Burst/ChainProbeBase.h"

#include <functional>
#include <vector>

// Collects what an explosion or a similar effect reaches in one step. All panels get depth 0. Durable ones
// always come along, and are marked for the burst.
class ChainProbe : public ChainProbeBase {
public:
    std::list<Block*> probeBlocks(Block* start, DecisionBase* decision) override;
    bool canProbeBlock(Block* block) const;

    std::vector<BlockType> excludeTypes;
    std::vector<BlockType> includeTypes;  // none: all
    std::vector<std::function<bool(Block*)>> excludeConditions;
};

#pragma once

#include <list>

class Block;
class DecisionBase;

// Collects the panels that an effect reaches from one of them, in the order of their numbers, and marks each
// with its chainDepth and chainParent.
class ChainProbeBase {
public:
    virtual ~ChainProbeBase() = default;
    virtual std::list<Block*> probeBlocks(Block* start, DecisionBase* decision) = 0;
    virtual std::list<Block*> getChangeBlockList() { return {}; }  // those that shall change their kind
};

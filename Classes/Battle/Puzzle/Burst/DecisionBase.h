#pragma once

class Block;

// May an effect that is at one panel reach another? It compares the two as they lie there; the probes walk.
class DecisionBase {
public:
    virtual ~DecisionBase() = default;
    virtual bool decision(Block* from, Block* to) = 0;

    // False for no panel, the same panel and panels that are destroyed. Probes ask this.
    bool decisionBlock(Block* from, Block* to);
};

#pragma once

#include "Classes/Battle/Puzzle/Burst/DecisionBase.h"
#include "platform/engine/Names.h"

// Reaches the panels whose centres lie in an area of the board, wherever the effect starts.
class AreaDecision : public DecisionBase {
public:
    explicit AreaDecision(Rect area) : area(area) {}
    bool decision(Block* from, Block* to) override;

private:
    Rect area;
};

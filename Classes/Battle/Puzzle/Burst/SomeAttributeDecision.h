#pragma once

#include "Classes/Battle/Puzzle/Burst/DecisionBase.h"

// Reaches all panels of the same colour.
class SomeAttributeDecision : public DecisionBase {
public:
    bool decision(Block* from, Block* to) override;
};

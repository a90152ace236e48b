/*
 * Accepts a target panel whose position falls inside the stored rectangle.
 */
#include "Classes/Battle/Puzzle/Burst/AreaDecision.h"

#include "Classes/Battle/Puzzle/Block/Block.h"

bool AreaDecision::decision(Block* from, Block* to) {
    return area.containsPoint(to->getPosition());
}

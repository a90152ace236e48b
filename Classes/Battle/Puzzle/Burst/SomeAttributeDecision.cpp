#include "Classes/Battle/Puzzle/Burst/SomeAttributeDecision.h"

#include "Classes/Battle/Puzzle/Block/Block.h"

bool SomeAttributeDecision::decision(Block* from, Block* to) {
    return from->getBlockAttribute() == to->getBlockAttribute();
}

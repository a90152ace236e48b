#include "Classes/Battle/Puzzle/Burst/DecisionBase.h"

#include "Classes/Battle/Puzzle/Block/Block.h"

bool DecisionBase::decisionBlock(Block* from, Block* to) {
    if (!from || !to || from == to) return false;
    return to->getCurrentState() != Block::BlockState::Destroyed && decision(from, to);
}

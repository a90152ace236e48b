#include "Classes/Battle/Puzzle/Burst/BurstControllerBase.h"

#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"

void BurstControllerBase::OnBurstWaitEvent() {
    if (ownerLayer) ownerLayer->unlockBurstLicense();
}

void BurstControllerBase::notifyChangeBlock(Block* block) {
    for (BlockBurstListener* listener : listeners) listener->onChangeBlock(block);
}

void BurstControllerBase::notifyBlockBurst(Block* block) {
    for (BlockBurstListener* listener : listeners) listener->onBlockBurst(block);
}

void BurstControllerBase::notifyAllBlockBurstEnd(const std::vector<BurstBlockInfo>& records, int count) {
    for (BlockBurstListener* listener : listeners) listener->onAllBlockBurstEnd(records, count);
}

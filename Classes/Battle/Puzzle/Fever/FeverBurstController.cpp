/*
 * Gathers everything that one touch breaks and then breaks it in a single pass. The touched panel
 * brings in its neighbours, and each bomb found among them is queued to sweep the whole board in
 * its turn. Only when the queue is empty do the panels burst and the listeners get the records.
 */
#include "Classes/Battle/Puzzle/Fever/FeverBurstController.h"

#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Burst/AreaDecision.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"
#include "Classes/Battle/Puzzle/Burst/ChainProbe.h"
#include "Classes/Battle/Puzzle/Burst/RadiusDecision.h"

namespace {

const Rect kBombArea(0, -170, 640, 820);  // also where panels come and go

bool isBomb(const Block* block) {
    return block->data.getBlockValue() == static_cast<unsigned int>(FeverBlockType::Bomb);
}

}  // namespace

void FeverBurstController::initBurstParameters() {
    burstBlocks.clear();
    pendingBombs.clear();
    burstCount = 0;
}

void FeverBurstController::startFirstCrack(Block* tapped) {
    initBurstParameters();
    for (Block* start = tapped;;) {
        crackableFeverBlock(start);
        start->onCheckCrackable();
        if (pendingBombs.empty()) break;
        start = pendingBombs.front();
        // The queue holds plain pointers; the references in burstBlocks keep these bombs alive
        // until burst() has finished.
        pendingBombs.pop_front();
    }
    burst();
}

void FeverBurstController::crackableFeverBlock(Block* start) {
    ChainProbe probe;
    probe.includeTypes = {BlockType::Fever};
    AreaDecision area(kBombArea);
    RadiusDecision reach(Block::FeverRange, true);
    DecisionBase* decision = &reach;
    if (isBomb(start)) decision = &area;
    for (Block* block : probe.probeBlocks(start, decision)) {
        if (block != start && isBomb(block)) pendingBombs.push_back(block);
        burstBlocks.emplace_back(block);
    }
}

void FeverBurstController::burst() {
    if (burstBlocks.empty()) return;
    std::vector<BurstBlockInfo> records;
    for (const RefPtr<Block>& block : burstBlocks) {
        block->burst();
        if (block->getCurrentState() == Block::BlockState::Bursting) {
            records.emplace_back().init(block);
            notifyBlockBurst(block);
            ++burstCount;
        }
        // Destroyed whether or not it reached Bursting, but only panels that did are recorded and
        // counted.
        block->coercionDestroy();
    }
    notifyAllBlockBurstEnd(records, getBurstCount());
    // Cleared after the notifications, so isBurstFinished() stays false while listeners run.
    burstBlocks.clear();
}

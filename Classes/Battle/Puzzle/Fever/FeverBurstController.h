#pragma once

#include "Classes/Battle/Puzzle/Burst/BurstControllerBase.h"

// Breaks fever panels, all within the touch: the touched one with those around it, or, for a bomb, every one
// on the board.
class FeverBurstController : public BurstControllerBase {
public:
    FeverBurstController() = default;
    void OnBurstLicenseUnlock() override {}
    bool isBurstFinished() override { return burstBlocks.empty(); }
    int getBurstCount() override { return burstCount; }
    void startFirstCrack(Block* tapped) override;

private:
    void initBurstParameters();
    void crackableFeverBlock(Block* start);
    void burst();

    std::list<RefPtr<Block>> burstBlocks;  // in the order in which they were found
    std::list<Block*> pendingBombs;        // that haven't swept the board yet
    int burstCount = 0;
};

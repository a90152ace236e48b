#pragma once

#include "Classes/Battle/Puzzle/Block/MinimumBlockInfo.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"
#include "Classes/Battle/Puzzle/Burst/BurstControllerBase.h"

#include <list>
#include <vector>

class BlockNumber;
class ChainProbe;

// Sets off what a burst has armed: a big crash panel blows up what is around it, a colour break strikes all
// panels of its colour, a paint panel paints. The board hands it one armed panel after the other.
class RemainBurstController : public BurstControllerBase {
public:
    explicit RemainBurstController(PuzzleLayer* board);
    ~RemainBurstController() override;

    void update(float seconds) override;
    void OnBurstLicenseUnlock() override;
    bool isBurstFinished() override { return phase == Phase::Idle; }
    void startFirstCrack(Block* block) override;
    int getBurstCount() override { return burstCount; }
    Vec2 getBlockBurstPos() override { return findBurstPos(false); }
    Vec2 getHealBlockBurstPos() override { return findBurstPos(true); }

private:
    enum class Phase { Idle, WaitingForLicense, Running };

    void initBurstParameters();
    void crackableBlock(Block* block);

    // Big crash panels
    void crackSPBombBurstBlock(Block* bomb);
    std::list<Block*> crackableCrackBombBlock(Block* bomb);  // with the bomb, and what further ones reach
    std::list<Block*> probeBlast(Block* bomb, float rangeRate, ChainProbe& probe);
    void crackInBlast(Block* block);

    // Colour breaks
    void crackColorBreakBlock(Block* colorBreak);
    void strike(Block* target);
    void onBurstColorBreak(Block* colorBreak);
    void burstColorBreakCrackBomb(Block* bomb);
    void crackToBurst(Block* block);
    Node* addParticles(const char* kind, Block* block);  // in its colour; null for one without

    // Paint panels
    void crackPaintBlock(Block* paint);

    void noteReachedBlock(Block* block);
    bool burstBlock(Block* block);
    void showNumber(Block* block);
    bool isAllBurstEnd() const;
    void reportBursts();
    Vec2 findBurstPos(bool isHeal) const;

    Phase phase = Phase::Idle;
    RefPtr<Block> firstBlock;                 // the armed panel
    BlockType firedType = BlockType::None;    // its kind
    std::vector<RefPtr<Block>> markedBlocks;  // all that carry marks of this run
    std::vector<RefPtr<Block>> burstBlocks;   // have burst, or do in the next update
    bool isStriking = false;
    std::vector<RefPtr<Block>> struckBlocks;  // burst when the last one is struck
    std::vector<RefPtr<Node>> strikeEffects;  // on them, until then
    std::vector<BurstBlockInfo> burstInfos;
    std::vector<Battle::MinimumBlockInfo> brokenFrozenBlocks;
    std::vector<RefPtr<BlockNumber>> blockNumbers;
    int burstCount = 0;  // panels that leave the board
};

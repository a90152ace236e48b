#pragma once

#include "Classes/Battle/Puzzle/Block/MinimumBlockInfo.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"
#include "Classes/Battle/Puzzle/Burst/BurstControllerBase.h"
#include "Classes/Battle/Puzzle/Burst/SimpleState.h"
#include "Classes/Battle/Puzzle/Burst/SonicDelegate.h"
#include "libs/framework/UI/IUILayerDelegate.h"

#include <list>
#include <memory>
#include <vector>

class BlockLine;
class BlockNumber;

// What an ordinary tap breaks, and in which rhythm: the chain cracks along a wave, bursts link by link from
// the finger outwards, and is reported when the last panel has gone. The laser goes the same way. While the
// finger rests on a panel, this controller shows what a release would break.
//
// The class is told in four files: this one and SequentialBurstController.cpp with what a sequence does, its
// states in SequentialBurstStates.cpp, the rules for each kind of panel in SequentialCrackRules.cpp, and the
// preview with lines and numbers in CrackPreview.cpp.
class SequentialBurstController : public BurstControllerBase,
                                  public SonicDelegate,
                                  public Drelm::Framework::UI::IUILayerDelegate {
public:
    enum State { Wait = 0, Crack = 1, BurstWait = 2, Burst = 3, AllBurstEnd = 4, RangeCrack = 5 };
    // Held from the touch to the report: a panel may leave the board meanwhile. Those that did are skipped.
    using Blocks = std::vector<RefPtr<Block>>;

    // A panel of the previewed chain, and what it was before.
    struct ForecastBlockInfo {
        RefPtr<Block> block;
        bool isPreviewing = true;
        BlockType typeBeforePreview = BlockType::None;
        unsigned valueBeforePreview = 0;
        int unitIndexBeforePreview = 0;
    };

    explicit SequentialBurstController(PuzzleLayer* board);
    ~SequentialBurstController() override;

    void update(float seconds) override;
    bool isBurstLicense() override { return true; }  // it never waits for it
    bool isBurstWait() override { return false; }
    void OnBurstLicenseUnlock() override;
    bool isBurstFinished() override;
    void startFirstCrack(Block* block) override;
    void startFirstRangeCrack(const std::list<Block*>& blocks) override;  // the laser has hit these
    int getBurstCount() override { return burstCount; }
    Vec2 getBlockBurstPos() override { return blockBurstPos; }
    Vec2 getHealBlockBurstPos() override { return healBlockBurstPos; }
    void startCrackPreview(Block* block) override;
    void endCrackPreview() override;
    void detachBlockControl(Block* block) override;

    void onReachBlock(SonicEffect* effect, Block* block) override;
    void onFinishSonic(SonicEffect* effect, Block* block) override;
    void OnEventCallback(Node* layer, const std::string& name) override;

    const std::vector<ForecastBlockInfo>& getForecastBlocks() const { return forecastBlocks; }

private:
    class PuzzleState;
    class WaitState;
    class CrackState;
    class RangeCrackState;
    class BurstWaitState;
    class BurstState;
    class AllBurstEndState;
    class StateFactory;

    // An unfrozen crack bomb, and what its blast took.
    struct CrackBombBlockInfo {
        RefPtr<Block> block;
        Blocks blocks;
    };

    void setNextState(State state) { stateManager.setNextState(state); }
    void changeState(State state) { stateManager.changeState(state); }
    void initBurstParameters();

    // A sequence
    bool isAllCracked() const;
    bool burstBlock(Block* block);
    void noteBurstPosition(const Block* block);
    bool isAllBurstEnd() const;
    void reportBursts();
    void resetMarks();

    // What cracks
    void crackableBlock(Block* block);
    void crackableNormalBlock(Block* block);
    int countBreakingBlocks(const std::list<Block*>& chain) const;
    void removeWithstandingBlocks(Block* tapped, std::list<Block*>& chain);
    bool isChangedBlock(int count, Block* candidate);  // true: it has become a crash panel
    std::list<Block*> crackableCrackBombBlock(Block* bomb);
    void crackInBlast(Block* bomb, Block* block, std::list<Block*>& taken);
    void burstCrackBomb(Block* bomb);
    CrackBombBlockInfo* findCrackBomb(const Block* bomb);
    void noteBrokenFrozenBlock(const Block* block);
    void leaveGroups(const Block* block);
    static bool findBlock(const std::list<Blocks>& groups, const Block* block);
    void startSonicEffect(Block* start, const std::list<Block*>& chain);

    // Lines and numbers. Points are the board's.
    void addLine(Block* block);
    void drawLineEffect(const std::list<Block*>& chain);
    void clearLineEffect();
    void showChainNumber(Block* block, bool isLast);  // the next of the running count
    void showNumber(Vec2 point, int count);
    void showResult(Vec2 point, int count);
    void showNewNumber(Block* block, bool withResult, int count);
    BlockNumber* addNumber(Vec2 point, bool withResult);  // null without pictures
    void showCountFarAway(Block* from, std::list<Block*> chain, int count);
    void closeNumbers();
    void removeNumbers();

    RefPtr<Block> firstBlock;
    Blocks markedBlocks;            // all that carry marks of this sequence
    std::list<Blocks> burstGroups;  // what bursts together: a chain, or what a laser hit
    std::vector<CrackBombBlockInfo> crackBombInfos;
    Blocks frozenBlocks;       // in the chain, not thawed yet
    Blocks durableBlocks;      // in the chain, not hit yet
    Blocks unbreakableBlocks;  // magnets in the chain
    Blocks burstBlocks;
    Blocks reachedResonanceBlocks;  // their numbers come last
    int burstCount = 0;             // new panels that the board needs
    int chainCount = 0;             // the number last shown
    int crackCount = 0;             // panels of the chain that really break
    std::vector<BurstBlockInfo> burstInfos;
    std::vector<Battle::MinimumBlockInfo> brokenFrozenBlocks;
    Vec2 blockBurstPos, healBlockBurstPos;

    RefPtr<Block> previewBlock;
    std::vector<ForecastBlockInfo> forecastBlocks;
    std::vector<RefPtr<BlockNumber>> blockNumbers;
    std::vector<RefPtr<BlockLine>> blockLines;
    RefPtr<SonicEffect> sonicEffect;

    SimpleState::StateManager<SequentialBurstController*> stateManager;
};

#pragma once

#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"

#include <map>
#include <vector>

class FeverBlockManager;

// The board of the fever. Waves of panels fall through it, without physics; a touch breaks a panel and those
// around it at once. When the time is over the last panels fall out, and the battle goes on.
class FeverPuzzleLayer : public PuzzleLayer {
public:
    // The collaboration's or the tutorial's where they belong. The unit's picture is shown behind the
    // collaboration's; 0: the owner's.
    static FeverPuzzleLayer* createForBattle(int feverChangeUnitId);

    FeverPuzzleLayer();
    bool init() override;
    void update(float seconds) override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch*, Event*) override {}
    void onTouchEnded(Touch*, Event*) override {}
    void onTouchCancelled(Touch*, Event*) override {}

    void createBlockManager() override;
    void registBattleState() override;
    void onInvokePuzzleSkill(Message*) override {}  // skills act on the other board
    void initWorld() override;
    void onAllBlockBurstEnd(const std::vector<BurstBlockInfo>& records, int count) override;
    void generateInitialBlocks() override {}
    void refillBlocks(int) override {}
    void stepWorld(float seconds) override;
    void stepWorldOnce() override {}
    void postStepHook() override {}
    void clearSealedBurstFlags(std::vector<BurstBlockInfo>&, const std::vector<BlockType>&) override {}

    virtual void initFeverBackground();
    virtual void startFeverGeneration() { generating = true; }
    virtual void onFeverMessage(Message* message);
    virtual void onFeverEnd();
    virtual void onEndTimer(Message* message);
    virtual void generatePanels(int count, float elapsed);  // a wave of so many places

    int getWaveCount() const { return waveCount; }

protected:
    FeverBlockManager* getFeverBlockManager() const;
    bool touchPanel(Vec2 point);  // of the board; whether there is one to break

    // What the collaboration's board does otherwise.
    virtual bool isHealGroup(float roll) const { return roll > normalShare; }
    virtual Battle::BlockData makeRingRecord(FeverBlockType type);
    virtual void onPanelMade(Block* panel) {}
    virtual float fallingX(const Block* panel, float y) const;

    float normalShare = 0, healShare = 0, skillShare = 0;  // of a place in a wave
    float bombShare = 0;                                   // a rate: not divided by their sum

private:
    void makeGroup(Block* centre, Vec2 position, FeverBlockType type, int level);
    bool isBombDue(float elapsed) const;
    bool hasFeverDropStatuses() const;
    void applyFeverDropStatuses();
    void updateShares();
    void checkFeverEndReport(float seconds);
    void reportFeverEnd();
    bool isEmpty() const;
    void showHit(Vec2 point);

    std::vector<float> bombTimes;  // when bombs are due, ascending
    std::size_t nextBombIndex = 0;
    std::map<FeverBlockType, float> panelRates;
    float timeToNextWave = 0, elapsedTime = 0;
    int waveCount = 0;
    bool generating = false, ratesFixed = false;
    bool timeIsOver = false;  // the state changes once the board is empty
    bool feverEnded = false, endReported = false;
};

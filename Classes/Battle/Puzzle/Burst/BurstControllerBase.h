#pragma once

#include "platform/engine/Names.h"

#include <functional>
#include <list>
#include <vector>

class Block;
class BlockBurstListener;
class PuzzleLayer;
struct BurstBlockInfo;

// Breaks panels, step by step, and tells the listeners. The board has one controller for each way of
// breaking; only the one in use is updated.
class BurstControllerBase {
public:
    struct ColorBreakInfo {
        RefPtr<Block> block;                // the colour-break panel
        std::vector<RefPtr<Block>> blocks;  // what it strikes, in this order
        int value = 0;                      // the caller's own
    };

    explicit BurstControllerBase(PuzzleLayer* layer = nullptr) : ownerLayer(layer) {}
    virtual ~BurstControllerBase() = default;
    BurstControllerBase(const BurstControllerBase&) = delete;
    BurstControllerBase& operator=(const BurstControllerBase&) = delete;

    virtual void update(float seconds) {}

    // The permission to break panels now. Two players on one board take turns by it.
    virtual bool isBurstLicense() { return burstLicense; }
    virtual void setBurstLicense(bool given) { burstLicense = given; }
    virtual bool isBurstWait() { return burstWait; }
    virtual void setBurstWait(bool waits) { burstWait = waits; }
    virtual void OnBurstWaitEvent();          // asks the board for it
    virtual void OnBurstLicenseUnlock() = 0;  // it has come: go on

    virtual bool isBurstFinished() { return true; }
    virtual void startFirstCrack(Block* block) {}
    virtual void startFirstRangeCrack(const std::list<Block*>& blocks) {}
    virtual int getBurstCount() { return 0; }
    virtual Vec2 getBlockBurstPos() { return {}; }
    virtual Vec2 getHealBlockBurstPos() { return {}; }
    virtual void startCrackPreview(Block* block) {}
    virtual void endCrackPreview() {}
    virtual void detachBlockControl(Block* block) {}  // the board is about to remove it

    virtual void notifyChangeBlock(Block* block);
    virtual void notifyBlockBurst(Block* block);
    virtual void notifyAllBlockBurstEnd(const std::vector<BurstBlockInfo>& records, int count);

    // Strikes one panel after the other with a line from the colour-break panel, and tells when each line has
    // arrived. Without anything to strike the end comes inside this call.
    virtual void startColorBreakEffect(const ColorBreakInfo& info, std::function<void(Block*)> onHit,
                                       std::function<void(const ColorBreakInfo&)> onEnd);

    void addListener(BlockBurstListener* listener) { listeners.push_back(listener); }

protected:
    std::vector<BlockBurstListener*> listeners;
    bool burstLicense = true;
    bool burstWait = false;
    PuzzleLayer* ownerLayer;
};

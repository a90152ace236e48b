#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/Puzzle/Burst/ChainProbeBase.h"

#include <string>
#include <utility>
#include <vector>

// Finds what a tap breaks: from the tapped panel, step by step, every panel that links to one already found.
// It also picks the panel that may become a crash panel, far from the finger, and charges the charge panels
// that it meets.
//
// Panels enter with a depth of -1. Whoever doesn't let the chain burst resets it (Block::resetChain).
class NormalChainProbe : public ChainProbeBase {
public:
    using AttributePair =
        std::pair<BlockAttribute, BlockAttribute>;  // of the start (None: any), and who joins

    // As the finger does it, with the statuses of the unit in front. A preview charges nothing.
    std::list<Block*> probeTap(Block* start, bool isPreview);

    std::list<Block*> probeBlocks(Block* start, DecisionBase* decision) override;
    std::list<Block*> getChangeBlockList() override { return changeBlocks; }
    virtual std::list<Block*> probeBlocks(Block* start, DecisionBase* decision, bool isPreview);
    // Panels of other colours that join: by kind, by condition ("dis", "dark", "protect", "enhance") or by
    // colour.
    virtual std::list<Block*> probeBlocks(Block* start, DecisionBase* decision,
                                          const std::vector<BlockType>& types,
                                          const std::vector<std::string>& statuses,
                                          const std::vector<AttributePair>& attributePairs);
    virtual std::list<Block*> probeBlocks(Block* start, DecisionBase* decision,
                                          const std::vector<BlockType>& types,
                                          const std::vector<std::string>& statuses,
                                          const std::vector<AttributePair>& attributePairs, bool isPreview);

protected:
    virtual void probeCrackableBlock(Block* start);
    virtual void selectChangeBlock();
    bool isCrackableType(Block* block) const;
    bool isChangeableBlock(Block* block) const;

private:
    void collectCandidates();
    void removeShieldedCandidates();
    bool canJoin(Block* candidate) const;
    bool isOfMulticolorType(BlockType type) const;
    bool joinsAsMulticolor(Block* candidate) const;
    void chargePanels();

    Block* startBlock = nullptr;
    std::vector<Block*> candidates;
    std::list<Block*> chainBlocks;
    std::list<Block*> changeBlocks;  // none or one
    DecisionBase* decision = nullptr;
    std::vector<BlockType> multicolorTypes;
    std::vector<std::string> multicolorStatuses;
    std::vector<AttributePair> multicolorAttributes;
    bool isPreview = false;
};

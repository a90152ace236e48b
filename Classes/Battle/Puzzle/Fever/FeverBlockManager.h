#pragma once

#include "Classes/Battle/Puzzle/Block/BlockManager.h"

// Makes the fever board's panels. A panel's kind is its block value.
class FeverBlockManager : public BlockManager {
public:
    static FeverBlockManager* create() { return new FeverBlockManager; }
    FeverBlockManager();

    using BlockManager::generateBlock;
    // As the record says: without marks of statuses and without a new number.
    Block* generateBlock(Battle::BlockData& record) override;

    virtual Battle::BlockData preGenerateBlockData(int x, int y, FeverBlockType type);
    virtual Block* generateFeverBlock(int x, int y, FeverBlockType type, bool mini);
    virtual BlockAttribute chooseBlockAttribute(FeverBlockType type);  // heal for the kind that heals only
    virtual Battle::BlockData generateRandomBlockData(BlockType type, FeverBlockType feverType);

private:
    std::vector<BlockAttribute> feverAttributes;  // the battle's colours
};

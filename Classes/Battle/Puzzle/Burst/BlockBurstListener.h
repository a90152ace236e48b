#pragma once

#include <vector>

class Block;
struct BurstBlockInfo;

// Hears what the burst controllers do. The board is one.
class BlockBurstListener {
public:
    virtual ~BlockBurstListener() = default;
    virtual void onBlockBurst(Block* block) {}
    virtual void onChangeBlock(Block* block) {}
    // Once for each burst: a record for each panel that burst, and how many new panels the board needs.
    virtual void onAllBlockBurstEnd(const std::vector<BurstBlockInfo>& records, int count) {}
};

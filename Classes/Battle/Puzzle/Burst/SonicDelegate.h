#pragma once

class Block;
class SonicEffect;

// Hears how far the wave along a chain has come.
class SonicDelegate {
public:
    virtual ~SonicDelegate() = default;
    virtual void onReachBlock(SonicEffect* effect, Block* block) = 0;
    virtual void onFinishSonic(SonicEffect* effect, Block* block) {}  // the last one: before its onReachBlock
};

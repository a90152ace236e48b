#pragma once

#include <vector>

namespace Battle {
class PuzzleNode;
}

// The board's numbers as the statuses in force make them: how often the colours come, how far bombs reach.
class PuzzleCondition {
public:
    static PuzzleCondition& getInstance();

    // The board's node in the battle that goes on. A board gives it, and takes it back when it goes.
    void setPuzzleNode(Battle::PuzzleNode* node) { puzzleNode = node; }
    Battle::PuzzleNode* getPuzzleNode() const { return puzzleNode; }

    // The share of each colour among new panels, by attribute (0 to 5). Together 1, or all 0.
    std::vector<float> getBlockGenRatios() const;
    void resetBlockGenRaitos();  // nobody calls it yet

    // How far a bomb of this strength reaches, as a factor of Block::BombExplosiveRange.
    float getBombBurstRangeRate(int value) const;
    float getChangeBombBurstRangeRate() const;              // exactly 1 when no status changes it
    float getBombSizeFromBurstRangeRate(float rate) const;  // the first strength that reaches farther

    int getBombCount() const;  // the chain that makes a bomb

private:
    Battle::PuzzleNode* puzzleNode = nullptr;
};

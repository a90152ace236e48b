#pragma once

#include "Classes/Battle/Puzzle/Block/BlockManager.h"

// The panels of the guided battle. Its lesson begins on a board that is always the same, and which colour
// falls next depends on its step (Battle/View/Scene/TutorialSteps.cpp).
class TutorialBlockManager : public BlockManager {
public:
    Battle::BlockData generateBlock(int x, int y, BlockType type) override;
    Block* generateBlock(Battle::BlockData& record) override;  // in the colour that is due now
    void generateBlocks(std::vector<Battle::BlockData> records) override;
    void generateBlocksWithinArea(Rect area, int count) override;
    void generateBlocksWithinArea(Rect area, int count, BlockType type) override;
    int getBlockMax() override;  // none before the first step
    BlockAttribute chooseBlockAttribute() override;

    Battle::BlockData generateBlock(int x, int y, BlockType type, BlockAttribute attribute);
    Block* generateTutorialBlock(Battle::BlockData& record);  // in the place of the one with its number
    Block* generateStashedBlock(Battle::BlockData& record) { return generateTutorialBlock(record); }

protected:
    Block* createBlock(const Battle::BlockData& record) override;

private:
    BlockAttribute chooseRarestColor() const;
    void layOutFirstBoard();
};

#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "tests/battle/Puzzle/BoardBox.h"

TEST(BoardTest, PanelsFallAndRest) {
    BoardBox box;
    box.board->generateInitialBlocks();
    EXPECT_TRUE(box.stepUntil([&] { return !box.board->isWorldStepping(); }));
}

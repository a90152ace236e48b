/*
 * Takes one red panel through crack, burst and vanish, and through a crack preview. The count of
 * live nodes before and after tells whether a step built something twice or left something behind.
 */
#include "Classes/Battle/Puzzle/Block/BlockCoreBase.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "platform/engine/drawing/Sprite.h"
#include "tests/battle/Puzzle/BoardBox.h"

using BlockState = Block::BlockState;

TEST(NormalBlockTest, ItCracksAndBurstsOnce) {
    BoardBox box;
    Block* block = box.put(BlockAttribute::Red, 100, 200);
    int nodes = Node::getLiveCount();
    // A burst needs a crack before it: this one must leave the panel Idle, so that the crack below
    // still counts.
    block->burst();
    EXPECT_EQ(block->getCurrentState(), BlockState::Idle);
    block->crack();
    int cracked = Node::getLiveCount();
    EXPECT_GT(cracked, nodes);
    block->crack();
    EXPECT_EQ(Node::getLiveCount(), cracked);
    EXPECT_EQ(block->getCurrentState(), BlockState::Cracked);
    block->burst();
    EXPECT_EQ(block->getCurrentState(), BlockState::BurstEnd);
    EXPECT_EQ(block->data.body, nullptr);
    block->vanish();
    box.stepSeconds(1);
    EXPECT_TRUE(box.board->getBlockManager()->allBlocks().empty());
    EXPECT_LT(Node::getLiveCount(), nodes);  // the flying pieces are gone, too
}

TEST(NormalBlockTest, ThePreviewLeavesNoTrace) {
    BoardBox box;
    Block* block = box.put(BlockAttribute::Red, 100, 200);
    block->startCrackPreview();
    int nodes = Node::getLiveCount();
    block->chainDepth = 3;
    block->endCrackPreview();
    EXPECT_EQ(block->chainDepth, -1);
    // A second preview must end up with as many nodes as the first.
    block->startCrackPreview();
    EXPECT_EQ(Node::getLiveCount(), nodes);
}

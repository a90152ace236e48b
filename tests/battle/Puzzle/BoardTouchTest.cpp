#include "Classes/Battle/Common/Status/Board/DarkPanelStatusNode.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/Puzzle/Burst/SequentialBurstController.h"
#include "tests/battle/Puzzle/BoardBox.h"

using Battle::MessageType::BlockBurstEnd;
using Battle::MessageType::Tap;
using Battle::StateId::PlayerInput;
using Battle::StateId::Puzzle;

namespace {

constexpr BlockAttribute kRed = BlockAttribute::Red;

}  // namespace

TEST(BoardTouchTest, TheNearestIdlePanelIsTouched) {
    BoardBox box;
    Block* first = box.put(kRed, 200, 200);
    Block* second = box.put(kRed, 300, 200);
    EXPECT_EQ(box.board->findTouchedBlock({250, 200}), first);
    EXPECT_EQ(box.board->findTouchedBlock({251, 200}), second);
    EXPECT_EQ(box.board->findTouchedBlock({399, 200}), second);
    EXPECT_EQ(box.board->findTouchedBlock({400, 200}), nullptr);
    second->crack();
    EXPECT_EQ(box.board->findTouchedBlock({290, 200}), first);
}

TEST(BoardTouchTest, TheFingerMaySlideBeforeItTaps) {
    BoardBox box;
    Block* red = box.put(kRed, 100, 200);
    Block* blue = box.put(BlockAttribute::Blue, 400, 200);
    Block* jammer = box.put(BlockType::Jammer, BlockAttribute::None, 550, 200);
    box.touch(red);
    EXPECT_FALSE(box.board->isWorldStepping());  // what the finger shows is what will burst
    box.move(blue->getPosition());
    box.move(jammer->getPosition());  // can't be touched: the last one stays
    EXPECT_TRUE(box.board->isTouchingBlock());
    box.release();
    ASSERT_TRUE(box.stepUntil([&] { return box.count(BlockBurstEnd) > 0; }, 4));
    EXPECT_EQ(box.count(Tap), 1);
    EXPECT_TRUE(box.battle->getCurrentState().isState(Puzzle));
    EXPECT_TRUE(red->isOnBoard());
    EXPECT_FALSE(blue->isOnBoard());
}

TEST(BoardTouchTest, NothingHappensWithoutAPanel) {
    BoardBox box;
    Block* red = box.put(kRed, 100, 200);
    box.touch(red);
    box.move({100, 600});  // off the board
    EXPECT_FALSE(box.board->isTouchingBlock());
    box.release();
    box.touch(Vec2(400, 200));
    box.release();
    box.touch(red);
    box.board->onTouchCancelled(nullptr, nullptr);
    EXPECT_FALSE(box.board->isTouchingBlock());
    box.release();
    box.enterState(Battle::StateId::PuzzleEnd);
    box.tap(red);
    box.stepSeconds(1);
    EXPECT_EQ(box.count(Tap), 0);
    EXPECT_EQ(red->chainDepth, -1);
}

TEST(BoardTouchTest, ATapIsReportedToTheStateThatItLeadsTo) {
    BoardBox box;
    Block* red = box.put(kRed, 100, 200);
    Block* blue = box.put(BlockAttribute::Blue, 400, 200);
    auto skill = Battle::BattleManager::holdState();
    box.tap(red);
    box.stepSeconds(3);
    EXPECT_FALSE(red->isOnBoard());
    box.tap(blue);  // not yet
    EXPECT_EQ(box.count(Tap), 1);
    EXPECT_EQ(box.count(BlockBurstEnd), 0);
    skill = nullptr;
    ASSERT_TRUE(box.stepUntil([&] { return box.count(BlockBurstEnd) == 1; }, 1));
    EXPECT_TRUE(box.battle->getCurrentState().isState(Puzzle));
}

TEST(BoardTouchTest, ATapIsReportedAlsoWhenTheBattleDidNotWaitForIt) {
    BoardBox box;
    Block* red = box.put(kRed, 100, 200);
    Block* blue = box.put(BlockAttribute::Blue, 400, 200);
    box.tap(red);
    box.enterState(Puzzle);
    box.enterState(PlayerInput);
    ASSERT_EQ(box.count(BlockBurstEnd), 0);
    ASSERT_TRUE(box.stepUntil([&] { return box.count(BlockBurstEnd) == 1; }, 4));
    box.tap(blue);
    EXPECT_EQ(box.count(Tap), 2);
}

TEST(BoardTouchTest, APanelThatCanNotBurstCostsNoTurn) {
    BoardBox box;
    Block* red = box.put(kRed, 100, 200);
    red->crack();
    box.board->releaseTouchedBlock(red);
    box.board->releaseTouchedBlock(box.put(BlockType::Jammer, BlockAttribute::None, 300, 200));
    box.step(3);
    EXPECT_EQ(box.count(Tap), 0);
    EXPECT_TRUE(box.battle->getCurrentState().isRunning(PlayerInput));
}

TEST(BoardTouchTest, InTheDarkOnlyThePanelUnderTheFingerIsSeen) {
    BoardBox box;
    Block* red = box.put(kRed, 100, 200);
    Block* other = box.put(kRed, 200, 200);
    box.addStatus<Battle::DarkPanelStatusNode>(box.unit());
    box.board->refreshBoardMarks();
    const auto seen = [&] { return std::pair(!red->data.darkOut, !other->data.darkOut); };
    EXPECT_EQ(seen(), std::pair(false, false));
    box.touch(red);
    EXPECT_EQ(seen(), std::pair(true, false));
    EXPECT_TRUE(box.previewedCounts.empty()) << "nor is the chain";
    box.move(other->getPosition());
    EXPECT_EQ(seen(), std::pair(false, true));
    box.move({200, 450});
    EXPECT_EQ(seen(), std::pair(false, false));
}

TEST(BoardTouchTest, TheBoardFillsUpAgain) {
    BoardBox box;
    box.boardNode()->GetModel()->SetValue("crash_panel_materials", 100);  // every panel of a chain goes
    box.board->generateInitialBlocks();
    ASSERT_TRUE(box.stepUntil([&] { return !box.board->isWorldStepping(); }));
    const auto& blocks = box.board->getBlockManager()->allBlocks();
    int nodes = 0;
    for (int taps = 0; taps < 10; ++taps) {
        box.tap(blocks.begin()->second);
        ASSERT_TRUE(box.stepUntil([&] { return box.count(BlockBurstEnd) > taps; }, 4));
        EXPECT_LT(blocks.size(), 46u);
        EXPECT_TRUE(box.stepUntil([&] { return blocks.size() == 46; }, 1));
        EXPECT_TRUE(box.stepUntil([&] { return !box.board->isWorldStepping(); }));
        box.enterState(PlayerInput);
        box.stepSeconds(2);
        if (taps == 0) nodes = Node::getLiveCount();
    }
    EXPECT_EQ(box.count(BlockBurstEnd), 10);
    EXPECT_EQ(Node::getLiveCount(), nodes);
}

/*
 * Checks how panels fall and settle, how a board is rebuilt from stored records, how frame time
 * becomes physics steps, and that a seed repeats a game. Each test builds its own BoardBox, so no
 * panels carry over. As put() holds panels in place, drop() lets them go for the tests about
 * motion. Time passes through the box, which steps the whole app, or through stepWorld() where the
 * physics alone is measured. Some tests read or push the Box2D body of a panel directly.
 */
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "tests/battle/Puzzle/BoardBox.h"

#include <box2d/box2d.h>

#include <cmath>
#include <limits>
#include <tuple>

namespace {

Block* drop(BoardBox& box, float x, float y) {
    Block* block = box.put(BlockAttribute::Red, x, y);
    block->setGravityFreeze(false);
    return block;
}

}  // namespace

TEST(BoardTest, PanelsFallAndRest) {
    for (unsigned long seed : {1, 2, 3}) {
        BoardBox box(seed);
        box.board->generateInitialBlocks();
        EXPECT_TRUE(box.stepUntil([&] { return !box.board->isWorldStepping(); }, 12)) << seed;
        const auto& blocks = box.board->getBlockManager()->allBlocks();
        EXPECT_EQ(blocks.size(), 46u);
        for (auto& [id, block] : blocks) {
            // The limits lie evenly about the middle: 320 - 281 = 39 and 320 + 281 = 601.
            EXPECT_GE(block->getPositionX(), 39) << id;
            EXPECT_LE(block->getPositionX(), 601) << id;
        }
    }
    BoardBox box;
    Block* panel = drop(box, 320, 1000);
    EXPECT_TRUE(box.stepUntil([&] { return !box.board->isWorldStepping(); }));
    EXPECT_NEAR(panel->getPositionY(), 40.3f, 0.5f);

    // Alone on the floor it would roll on without end.
    constexpr float kSpeed = 0.02f, kRadius = 0.61f;
    box.board->stepWorldOnce();
    panel->data.body->SetLinearVelocity({kSpeed, 0});
    // This spin matches the speed, 0.02 / 0.61 or about 0.033 radians a second, and is negative
    // because rolling to the right turns clockwise. The panel then rolls without sliding, so
    // friction does not slow it, and the board has to bring it to rest itself.
    panel->data.body->SetAngularVelocity(-kSpeed / kRadius);
    box.step();
    EXPECT_TRUE(box.board->isWorldStepping());
    EXPECT_TRUE(box.stepUntil([&] { return !box.board->isWorldStepping(); }, 3));
}

// Stored boards and those of other players may hold anything.
TEST(BoardTest, ADamagedBoardIsPlayable) {
    const float nowhere = std::numeric_limits<float>::infinity(), no = std::nanf("");
    const std::vector<std::pair<float, float>> places = {{nowhere, 100}, {100, -nowhere}, {no, no},
                                                         {1e30f, 100},   {100, -1e30f},   {320, 200}};
    for (BlockType type : {BlockType::Normal, static_cast<BlockType>(99)}) {
        BoardBox box;
        std::vector<Battle::BlockData> stored;
        for (int i = 0; i < 46; ++i) {
            Battle::BlockData& record = stored.emplace_back();
            record.setSerialId(i + 1);
            record.setType(type);
            record.setAttribute(BlockAttribute::Red);
            // The six places are used in turn, so seven records, i = 5, 11 and so on to 41, get
            // the good one. Those have an infinite scale and no valid angle, so not one of the 46
            // records is sound throughout.
            std::tie(record.x, record.y) = places[static_cast<std::size_t>(i) % places.size()];
            record.scale = i % 2 ? nowhere : 1;
            record.setAngle(i % 3 ? no : 0);
        }
        // Must come before generateInitialBlocks(), which takes up the stored panels.
        Battle::PuzzleNode::getInstance()->setBlocks(stored);
        box.board->generateInitialBlocks();
        box.stepSeconds(8);
        EXPECT_EQ(box.board->getBlockManager()->allBlocks().size(), 46u);
        // After eight seconds a panel must be found near the floor, which shows that the panels
        // lie within reach of the finger.
        EXPECT_TRUE(box.board->findTouchedBlock({320, 100}));
    }
}

TEST(BoardTest, TimeIsStepped) {
    BoardBox box;
    Block* panel = drop(box, 320, 1400);
    box.board->restWorld();
    box.board->stepWorld(1);                    // forgets what was left of the time
    box.board->onTouchEnded(nullptr, nullptr);  // without a panel: the board may move again
    // Box2D applies no gravity to a sleeping body, and the steps are read from the speed it gains.
    box.board->getBlockManager()->wakeUpAllBlocks();
    constexpr float kSpeedOfAStep = -45.0f / 60;
    std::vector<int> steps;
    for (float frame : {0.001f, 0.010f, 0.010f, 0.21f, 0.0166f}) {
        float before = panel->data.body->GetLinearVelocity().y;
        box.board->stepWorld(frame);
        // A free fall gains -45 / 60 = -0.75 in each step, so the change in speed divided by that
        // is the number of steps; 0.5 rounds it. The panel starts high enough not to land
        // meanwhile.
        steps.push_back(
            static_cast<int>((panel->data.body->GetLinearVelocity().y - before) / kSpeedOfAStep + 0.5f));
    }
    // A step is taken as soon as its time has begun. The totals 0.001, 0.011 and 0.021 seconds
    // call for 1, 1 and 2 steps of 1/60, hence 1, 0 and 1 more. A frame of 0.21 would be worth
    // twelve but gets six, and the next one gets 1, so the rest is dropped and not made up later.
    EXPECT_EQ(steps, (std::vector{1, 0, 1, 6, 1}));
}

TEST(BoardTest, TheSameSeedAndTapsGiveTheSameBoard) {
    auto play = [](unsigned long seed) {
        BoardBox box(seed);
        box.board->generateInitialBlocks();
        std::string places;
        for (float x : {100.0f, 300.0f, 500.0f}) {
            box.stepSeconds(4);
            box.touch(Vec2(x, 150));
            box.release();
            box.stepSeconds(3);
            for (const Battle::BlockData& record : box.board->collectBlockData()) {
                places += std::to_string(record.getSerialId()) + ":" + std::to_string(record.x) + "," +
                          std::to_string(record.y) + "," + std::to_string(record.getAngle()) + " ";
            }
            // A tap can lead the battle into other states, so the next one needs the player's turn
            // back.
            box.enterState(Battle::StateId::PlayerInput);
        }
        return places;
    };
    std::string first = play(5);
    EXPECT_EQ(play(5), first);
    // Another seed has to give another board, or the equality above would prove nothing.
    EXPECT_NE(play(6), first);
}

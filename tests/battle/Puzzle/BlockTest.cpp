/*
 * Covers the life of a panel on the board: its body and scale, the change of its core, its number,
 * its visibility and its gimmick. A block hands its behaviour to a core that can be swapped at run
 * time, and the manager keeps the blocks by number. Small subclasses replace the core or open up
 * the manager, so that the tests can bring about states that ordinary play reaches only with
 * effort.
 */
#include "Classes/Battle/Common/Status/Drop/ChangePanelMaxStatusNode.h"
#include "Classes/Battle/Puzzle/Block/BlockCoreBase.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "platform/engine/base/Make.h"
#include "tests/battle/Puzzle/BoardBox.h"

#include <box2d/box2d.h>

namespace {

// Reads the size from the physics side, in units of the world. The block must have a body with a
// fixture, since neither pointer is checked.
float radius(const Block* block) {
    return block->data.body->GetFixtureList()->GetShape()->m_radius;
}

// Becomes another panel while it bursts, and goes on after that.
class ShiftingCore : public BlockCoreBase {
public:
    using BlockCoreBase::BlockCoreBase;
    ~ShiftingCore() override { ++deaths; }
    void burst() override {
        BlockCoreBase::burst();
        block->data.setType(BlockType::Bomb);
        block->updateAppearance();
        // By now updateAppearance has put another core into the block, and this one is still
        // running. The write is valid only because a replaced core isn't deleted at once.
        state = BlockState::BurstEnd;
    }
    static inline int deaths = 0;
};
class CountingCore : public BlockCoreBase {
public:
    using BlockCoreBase::BlockCoreBase;
    void crack() override { state = BlockState::Cracked; }
    bool isGimmick() override { return true; }
    bool canGimmickAction(int kind) override { return kind == (block->data.getCountDown() > 0 ? 0 : 1); }
    void startGimmickAction(int) override { playingGimmick = true; }
};
class CountingBlock : public Block {
public:
    void updateAppearance() override { changeBlockCore<CountingCore>(); }
};

class OpenManager : public BlockManager {
public:
    explicit OpenManager(BoardBox& box) { init(box.board, box.board->getWorld()); }
    // Puts a bomb straight into the manager's map and so skips the choice of a free number. Use
    // each number once: a second block would take over the entry of the first.
    Block* add(int number, unsigned countDown) {
        Battle::BlockData record;
        record.setSerialId(number);
        record.setType(BlockType::TimeBomb);
        record.setCountDown(countDown);
        Block* block = engine::make<CountingBlock>(this, record);
        puzzleLayer->addChild(block);
        return blocks[number] = block;
    }
};

class ShiftingBlock : public Block {
public:
    // Only this call installs the test's core. updateAppearance isn't overridden, so during the
    // burst it brings the regular core for the new type.
    void shift() { changeBlockCore<ShiftingCore>(); }
};

}  // namespace

TEST(BlockTest, ItsSizeIsThatOfItsBody) {
    BoardBox box;
    Block* block = box.put(BlockAttribute::Red, 100, 200);
    block->setBlockScale(1.5f);
    // The usual radius is 0.625, and 0.625 * 1.5 = 0.9375. Body, node and record have to change
    // together.
    EXPECT_FLOAT_EQ(radius(block), 0.9375f);
    EXPECT_EQ(block->getScale(), 1.5f);
    EXPECT_EQ(block->data.scale, 1.5f);
    block->updateAppearance();  // each core starts with the usual size
    EXPECT_FLOAT_EQ(radius(block), 0.625f);
    EXPECT_EQ(block->data.scale, 1);
}

TEST(BlockTest, ACoreMayReplaceItselfWhileItBursts) {
    BoardBox box;
    Battle::BlockData record = box.put(BlockAttribute::Red, 100, 200)->data;
    // The copied record still points to the body of the first panel; cleared, it can't make two
    // blocks share one.
    record.body = nullptr;
    auto* block = engine::make<ShiftingBlock>(box.board->getBlockManager(), record);
    box.board->addChild(block);
    block->shift();
    // The counter is static, so it starts again from here and counts just the core replaced by the
    // burst.
    ShiftingCore::deaths = 0;
    block->burst();
    EXPECT_EQ(ShiftingCore::deaths, 0);
    // The block reports the state of its new core, not the BurstEnd written by the old one. The
    // old core goes with the next step.
    EXPECT_EQ(block->getCurrentState(), Block::BlockState::Idle);
    box.step();
    EXPECT_EQ(ShiftingCore::deaths, 1);
    block->removeFromParent();
}

TEST(BlockTest, ChangesDontSetARestingBoardMoving) {
    BoardBox box;
    box.board->generateInitialBlocks();
    ASSERT_TRUE(box.stepUntil([&] { return !box.board->isWorldStepping(); }));
    // Box2D wakes the bodies that touched one which is destroyed. Each of the three changes below
    // can remove a body, and the neighbours must stay asleep all the same.
    box.board->restWorld();
    const auto& blocks = box.board->getBlockManager()->allBlocks();
    blocks.begin()->second->updateAppearance();
    blocks.begin()->second->destroyBody();
    box.board->getBlockManager()->removeBlock(blocks.rbegin()->second);
    for (auto& [id, block] : blocks) {
        // The body is checked first because the block whose body was destroyed is still in the
        // map.
        EXPECT_FALSE(block->data.body && block->data.body->IsAwake()) << id;
    }
}

TEST(BlockTest, ABiggerBoardShowsMore) {
    // Each case gives the panels added to the maximum, the height of the panel and whether it
    // shows. At 500 it is hidden on the usual board, and one more panel allowed is enough to show
    // it.
    for (auto [added, height, isVisible] : {std::tuple(0.0f, 482.0f, true),
                                            {0.0f, 500.0f, false},
                                            {1.0f, 500.0f, true},
                                            {25.0f, 900.0f, true}}) {
        BoardBox box;
        box.addStatus<Battle::ChangePanelMaxStatusNode>(box.unit(), "val", added);
        EXPECT_EQ(box.put(BlockAttribute::Red, 100, height)->isVisibleOnPuzzleBoard(), isVisible) << added;
    }
}

TEST(BlockTest, NumbersAreUsedAgain) {
    BoardBox box;
    BlockManager* manager = box.board->getBlockManager();
    Block* first = box.put(BlockAttribute::Red, 100, 200);
    BlockManager::serial = 512;  // as number 0; 1 is taken
    Block* next = box.put(BlockAttribute::Red, 200, 200);
    EXPECT_EQ(next->data.getSerialId(), 2);
    EXPECT_EQ(manager->findBlockById(1), first);

    // With too many in use the number is freed.
    box.addStatus<Battle::ChangePanelMaxStatusNode>(box.unit(), "val", -45.0f);
    // Points to the block that is about to go. The manager has to clear such links, or next would
    // keep a dangling pointer.
    next->chainParent = first;
    Battle::BlockData record;
    record.setType(BlockType::Normal);
    record.setSerialId(1);
    // Number 1 still belongs to first, which is removed to make way; next and third remain, hence
    // the size of 2.
    Block* third = manager->generateBlock(record);
    EXPECT_EQ(manager->findBlockById(1), third);
    EXPECT_EQ(next->chainParent, nullptr);
    EXPECT_EQ(manager->allBlocks().size(), 2u);
}

TEST(BlockTest, OnlyIdlePanelsCountDown) {
    BoardBox box;
    // Declared after the box whose board and world it uses, so it is destroyed before them.
    OpenManager manager(box);
    std::vector<Block*> bombs{manager.add(1, 2), manager.add(2, 2), manager.add(3, 0)};
    // Cracked means no longer idle, so this bomb drops out of the lists although its count is
    // still 2.
    bombs[0]->crack();
    EXPECT_EQ(manager.getCountdownTimeBombList(), std::vector{bombs[1]});
    EXPECT_EQ(manager.getExplodedTimeBombList(), std::vector{bombs[2]});
    EXPECT_EQ(manager.startBlockGimmickAction(BlockManager::COUNT_DOWN), std::vector{bombs[1]});
    EXPECT_EQ(manager.gimmickActionCounts[0], 1);
    EXPECT_FALSE(manager.isAllBlocksStopGimmick());
    bombs[1]->crack();
    // Else the battle would ask for a count-down for ever.
    EXPECT_FALSE(manager.canBlockGimmickAction(BlockManager::COUNT_DOWN));
    // The third bomb is idle with a count of 0, so exploding is still open.
    EXPECT_TRUE(manager.canBlockGimmickAction(BlockManager::EXPLODE));
}

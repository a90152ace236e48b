#include "Classes/Battle/Common/Status/Board/ChangeBombRangeStatusNode.h"
#include "Classes/Battle/Common/Status/Board/InvalidateCrashPanelStatusNode.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Block/BlockCoreBase.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/Puzzle/Block/Bomb/BombBlockCore.h"
#include "Classes/Battle/Puzzle/Block/Bomb/ResonanceBlockCore.h"
#include "platform/engine/base/SettingsStore.h"
#include "tests/battle/Puzzle/BoardBox.h"

#include <optional>

using Battle::MessageType::BombCracked;
using BlockState = Block::BlockState;

namespace {

constexpr BlockAttribute kRed = BlockAttribute::Red, kBlue = BlockAttribute::Blue;

}  // namespace

TEST(BombTest, SizesTellTheStrength) {
    BoardBox box;
    struct Case {
        BlockType type;
        unsigned value;
        float scale;
    };
    for (const Case& c : {Case{BlockType::Bomb, 7, 1}, Case{BlockType::Bomb, 8, 1.1f},
                          Case{BlockType::Bomb, 11, 1.475f}, Case{BlockType::Bomb, 12, 1.5f},
                          Case{BlockType::Bomb, 40, 1.5f}, Case{BlockType::CrackBomb, 5, 0.95f},
                          Case{BlockType::CrackBomb, 18, 1.175f}, Case{BlockType::CrackBomb, 24, 1.4f}}) {
        EXPECT_NEAR(box.put(c.type, kRed, 100, 200, c.value)->getScale(), c.scale, 1e-4) << c.value;
    }
    EXPECT_EQ(box.panels[5]->data.getBlockValue(), 12u);  // there are no weaker crack bombs

    box.addStatus<Battle::ChangeBombRangeStatusNode>(box.unit(), "val", 0.5f);
    Block* bomb = box.panels[7];
    bomb->onUpdateBlockStatus();
    EXPECT_NEAR(bomb->getScale(), 1.025f, 1e-4);
    EXPECT_TRUE(bomb->playChangeBombRangeEffect());
}

TEST(BombTest, CrashPanelsBelongToAUnit) {
    BoardBox box;
    for (int index : {0, 1, 5}) {  // none, the one there is, one that isn't in the party
        Battle::BlockData record;
        record.setType(BlockType::Bomb);
        record.setAttribute(kBlue);
        record.setUnitIndex(index);
        RefPtr<Block> bomb = Block::create(nullptr, record);
        EXPECT_EQ(bomb->data.getUnitIndex(), 1);
        EXPECT_EQ(bomb->data.getAttribute(), kRed);
    }
}

TEST(BombTest, CrashPanelsHitOnceWhenTheyCrack) {
    struct Case {
        const char* name;
        unsigned value;
        std::optional<int> sealedTo;
        float hit;  // below 0: none
    };
    for (const Case& c : {Case{"a weak one", 8, 0, 0.7f}, Case{"as strong as it gets", 60, 0, 4.5f},
                          Case{"without strength", 0, {}, 0}, Case{"sealed", 8, 8, -1},
                          Case{"sealed, like all", 60, -1, -1}, Case{"stronger than the seal", 8, 7, 0.7f}}) {
        BoardBox box;
        if (c.sealedTo) {
            box.addStatus<Battle::InvalidateCrashPanelStatusNode>(box.unit(), "count", *c.sealedTo);
        }
        Block* bomb = box.put(BlockType::Bomb, kRed, 100, 200, c.value);
        EXPECT_EQ(bomb->data.grayOut, c.hit < 0) << c.name;
        bomb->crack();
        bomb->crack();
        ASSERT_EQ(box.count(BombCracked), c.hit >= 0) << c.name;
        if (c.hit >= 0) {
            EXPECT_FLOAT_EQ(box.last(BombCracked)->GetValue<float>("value"), c.hit) << c.name;
        }
    }
}

TEST(BombTest, OnlyAVirusThatBreaksSetsACrashPanelOff) {
    BoardBox box;
    Block* bomb = box.put(BlockType::Bomb, kRed, 100, 200, 8);
    bomb->setVirusStatus(true, 0.1f, 0);
    bomb->onCrackVirus(true);
    EXPECT_EQ(box.count(BombCracked), 0);
    EXPECT_EQ(bomb->getCurrentState(), BlockState::Idle);
    bomb->crack();
    EXPECT_EQ(box.count(BombCracked), 1);
    EXPECT_EQ(bomb->getCurrentState(), BlockState::Cracked);
}

TEST(BombTest, CrackBombsShowTheirReachWhileTheFingerRestsOnThem) {
    BoardBox box;
    Block* bomb = box.put(BlockType::CrackBomb, kRed, 100, 200, 12);
    auto countShown = [&] {
        const int before = box.board->getChildrenCount();
        bomb->startCrackPreview();
        const int shown = box.board->getChildrenCount() - before;
        bomb->endCrackPreview();
        EXPECT_EQ(box.board->getChildrenCount(), before);
        return shown;
    };
    EXPECT_EQ(countShown(), 1);
    bomb->setDisBomb(true);
    EXPECT_EQ(countShown(), 0);
    bomb->setDisBomb(false);
    engine::SettingsStore::setBool("SHOW_BOMB_RANGE", false);
    EXPECT_EQ(countShown(), 0);
    engine::SettingsStore::remove("SHOW_BOMB_RANGE");

    bomb->startCrackPreview();
    const int before = box.board->getChildrenCount();
    bomb->data.setType(BlockType::Normal);
    bomb->updateAppearance();
    box.step();
    EXPECT_EQ(box.board->getChildrenCount(), before - 1) << "the reach goes with the bomb";
}

TEST(BombTest, AUnitWithALookOfItsOwnForColourBreaks) {
    BoardBox box;
    const int furniture = box.board->getChildrenCount();
    Block* panel = box.put(BlockType::ColorBreak, kRed, 100, 200);
    box.put(kRed, 400, 200);
    auto countEffects = [&] { return box.board->getChildrenCount() - furniture - 2; };
    panel->startCrackPreview();
    EXPECT_EQ(countEffects(), 0);
    panel->endCrackPreview();

    box.unit()->GetModel()->SetValue("base_unit_id", 3203);
    for (int i = 0; i < 2; ++i) {
        panel->startCrackPreview();
        EXPECT_EQ(countEffects(), 1);
        panel->endCrackPreview();
        box.stepSeconds(1);
        EXPECT_EQ(countEffects(), 0);
    }
    box.tap(panel);
    ASSERT_TRUE(box.stepUntil([&] { return box.count(Battle::MessageType::BlockBurstEnd) > 0; }, 5));
    box.board->getBlockManager()->stopGenerateBlock();
    box.stepSeconds(2);
    EXPECT_EQ(countEffects(), 0) << "nothing of it stays on the board";
}

TEST(BombTest, ALongChainShowsTheCrashPanelThatItLeaves) {
    BoardBox box;
    Block* block = box.put(BlockType::Resonance, kBlue, 100, 200, 6);
    const int localZ = block->getLocalZOrder(), nodes = Node::getLiveCount();
    for (int i = 0; i < 2; ++i) {
        block->startCrackPreview();
        block->startCrackPreview();
        EXPECT_GT(Node::getLiveCount(), nodes);
        EXPECT_EQ(block->data.getUnitIndex(), 1);
        block->endCrackPreview();
        EXPECT_EQ(block->data.getUnitIndex(), 0);
        EXPECT_EQ(block->getLocalZOrder(), localZ);
        box.step();
        EXPECT_EQ(Node::getLiveCount(), nodes);
    }
}

TEST(BombTest, AResonanceGoesAMomentAfterItsBurst) {
    BoardBox box;
    Block* block = box.put(kRed, 100, 200);
    block->chainDepth = 2;
    RefPtr<ResonanceBlockCore> core = BlockCoreBase::create<ResonanceBlockCore>(block);
    block->addChild(core);
    EXPECT_EQ(block->chainDepth, 2);
    core->crack();
    box.stepSeconds(1);
    EXPECT_EQ(core->getCurrentState(), BlockState::Idle);
    core->changeState(BlockState::Idle, BlockState::Cracked);
    core->burst();
    EXPECT_EQ(core->getCurrentState(), BlockState::Bursting);
    box.stepSeconds(0.6f);
    EXPECT_EQ(core->getCurrentState(), BlockState::Destroyed);
}

// A moment longer than the panel itself the board shows how its virus breaks.
TEST(BombTest, TheBoardCanGoRightAfterAnInfectedPanel) {
    BoardBox box;
    Block* bomb = box.put(BlockType::CrackBomb, kRed, 200, 200, 12);
    box.put(kBlue, 290, 200)->setVirusStatus(true, 0, 1);
    box.tap(bomb);
    ASSERT_TRUE(box.stepUntil([&] { return box.count(Battle::MessageType::BlockBurstEnd) > 0; }, 5));
}

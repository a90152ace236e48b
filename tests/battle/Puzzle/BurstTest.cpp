#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/Puzzle/Burst/BlockNumber.h"
#include "Classes/Battle/Puzzle/Burst/SequentialBurstController.h"
#include "Classes/Battle/Puzzle/Burst/WaitBurstController.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "platform/engine/base/Files.h"
#include "tests/battle/Puzzle/BoardBox.h"

#include <gmock/gmock.h>

using Battle::MessageType::BlockBurstEnd;
using Battle::StateId::PlayerInput;

namespace {

constexpr BlockAttribute kRed = BlockAttribute::Red;

}  // namespace

TEST(BurstTest, AChainBurstsFromTheFingerOutwardsAndIsReportedOnce) {
    BoardBox box;
    box.put(kRed, 100, 200);
    Block* middle = box.put(kRed, 200, 200);
    box.put(kRed, 300, 200);
    box.tap(middle);
    ASSERT_TRUE(box.stepUntil([&] { return box.count(BlockBurstEnd) > 0; }, 4));
    EXPECT_EQ(box.describeBursts(), "2: 255/255, 1: 255/255, 3: 255/255");
    EXPECT_EQ(box.board->getBlockManager()->getReserveCount(), 3);
    box.stepSeconds(3);
    EXPECT_EQ(box.count(BlockBurstEnd), 1);
}

TEST(BurstTest, SixInARowMakeACrashPanel) {
    BoardBox box;
    for (int i = 0; i < 6; ++i) box.put(kRed, 70 + 100.0f * static_cast<float>(i), 200);
    box.tap(box.panels[0]);
    int frames = 0;
    ASSERT_TRUE(box.stepUntil([&] { return ++frames, box.count(BlockBurstEnd) > 0; }, 4));
    EXPECT_GE(frames, 1.7f * 60);
    EXPECT_LE(frames, 2.0f * 60);
    EXPECT_EQ(box.describeBursts(), "1: 255/255, 2: 255/255, 3: 255/255, 4: 255/255, 5: 255/255, 6: 1/255");
    EXPECT_EQ(box.board->getBlockManager()->getReserveCount(), 5);

    const Block* left = box.panels[5];
    EXPECT_TRUE(left->isOnBoard());
    EXPECT_EQ(left->getCurrentState(), Block::BlockState::Idle);
    EXPECT_EQ(left->data.getType(), BlockType::Bomb);
    EXPECT_EQ(left->data.getBlockValue(), 6u);
    EXPECT_EQ(left->data.getUnitIndex(), 1);
}

TEST(BurstTest, AVirusGoesWithItsPanel) {
    BoardBox box;
    for (int i = 0; i < 6; ++i) box.put(kRed, 70 + 100.0f * static_cast<float>(i), 200);
    const Block* last = box.panels[5];
    box.panels[5]->setVirusStatus(true, 0.1f, 0);
    box.tap(box.panels[0]);
    ASSERT_TRUE(box.stepUntil([&] { return box.count(BlockBurstEnd) > 0; }, 4));
    const auto& records = box.last(BlockBurstEnd)->GetValue<std::vector<BurstBlockInfo>>("burst_infos");
    EXPECT_EQ(records.back().virusValueRate, 0.1f) << "it is paid for now";
    EXPECT_EQ(last->getBlockType(), BlockType::Bomb);
    EXPECT_EQ(last->getCurrentState(), Block::BlockState::Idle);
    EXPECT_FALSE(last->isVirusStatus()) << "and only now";
}

TEST(BurstTest, NothingIsLeftOnTheBoard) {
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    BlockNumber::loadFontFile();
    {
        BoardBox box;
        box.boardNode()->GetModel()->SetValue("crash_panel_materials", 100);
        box.board->generateInitialBlocks();
        box.stepSeconds(6);
        std::vector<int> counts;
        for (int tap = 0; tap < 12; ++tap) {
            box.enterState(PlayerInput);
            box.messages.clear();
            box.tap(box.board->findTouchedBlock({100 + 40.0f * static_cast<float>(tap), 150}));
            ASSERT_TRUE(box.stepUntil([&] { return box.count(BlockBurstEnd) > 0; }, 6));
            box.stepSeconds(6);
            counts.push_back(box.board->getChildrenCount() + box.scene->getChildrenCount());
        }
        EXPECT_THAT(counts, testing::Each(counts[0]));
    }
    BlockNumber::destroy();
}

TEST(BurstTest, NoPanelStopsTheBattle) {
    for (BlockType type : {BlockType::Normal, BlockType::Resonance, BlockType::Bomb, BlockType::CrackBomb,
                           BlockType::Jammer, BlockType::TimeBomb, BlockType::FixTimeBomb,
                           BlockType::ColorBreak, BlockType::Damage, BlockType::Paint, BlockType::Durable,
                           BlockType::ColorJammer, BlockType::Poison, BlockType::Hacking, BlockType::Worm}) {
        for (bool hasPictures : {true, false}) {
            BoardBox box;
            Drelm::Framework::CCBI::CCBIAutoLoader::Init();
            if (!hasPictures) engine::Files::setAssetsPath(box.app.dataFolder());
            Block* struck = box.put(type, kRed, 320, 200, 1);
            box.put(BlockAttribute::Green, 320, 400);
            SequentialBurstController* laser = box.board->getSequentialBurstController();
            laser->startFirstRangeCrack({struck});
            EXPECT_TRUE(
                box.stepUntil([&] { return laser->update(1.0f / 60), box.count(BlockBurstEnd) > 0; }, 4))
                << static_cast<int>(type) << (hasPictures ? "" : " without pictures");
            box.enterState(PlayerInput);
            box.touch(box.panels[1]);
            EXPECT_TRUE(box.board->isTouchingBlock()) << static_cast<int>(type);
            engine::Files::setAssetsPath(AppBox::assetsFolder());
        }
    }
}

TEST(BurstTest, TapsAndLasersWithoutAnythingToBreakAreReportedToo) {
    BoardBox box;
    Block* jammer = box.put(BlockType::Jammer, BlockAttribute::None, 100, 200);
    Block* cracked = box.put(kRed, 300, 200);
    cracked->crack();
    for (Block* tapped : {jammer, cracked}) {
        box.messages.clear();
        box.board->startBurst(tapped);
        ASSERT_TRUE(box.stepUntil([&] { return box.count(BlockBurstEnd) > 0; }, 1));
        EXPECT_EQ(box.describeBursts(), "");
        EXPECT_FALSE(box.board->isBurstRunning());
    }
}

TEST(BurstTest, PanelsThatLeaveMeanwhileAreSkipped) {
    // In each step of a burst.
    for (int frames : {1, 8, 20, 40}) {
        BoardBox box;
        for (float x : {100.0f, 200.0f, 300.0f, 400.0f}) box.put(kRed, x, 200);
        box.tap(box.panels[0]);
        box.step(frames);
        box.board->getBlockManager()->removeBlock(box.panels[1]);
        box.panels[3]->coercionDestroy();
        EXPECT_TRUE(box.stepUntil([&] { return box.count(BlockBurstEnd) > 0; }, 4)) << frames;
    }
}

TEST(BurstTest, AColourBreakStrikesOnePanelAfterTheOther) {
    BoardBox box;
    WaitBurstController controller(box.board);
    BurstControllerBase::ColorBreakInfo info;
    info.block = box.put(BlockType::ColorBreak, kRed, 100, 200);
    std::string heard;
    int frame = 0;
    auto start = [&] {
        controller.startColorBreakEffect(
            info,
            [&](Block* hit) {
                heard += std::to_string(hit->data.getSerialId()) + "@" + std::to_string(frame) + " ";
            },
            [&](const auto&) { heard += "end"; });
    };
    start();
    EXPECT_EQ(heard, "end");

    heard.clear();
    for (float x : {300.0f, 400.0f, 500.0f}) info.blocks.push_back(box.put(kRed, x, 200));
    start();
    for (frame = 1; frame < 60; ++frame) {
        box.step();
        if (frame == 5) box.board->getBlockManager()->removeBlock(info.blocks[1]);
    }
    EXPECT_EQ(heard, "2@10 4@15 end");  // 0.04 s apart, each on its way for 0.1 s; the third has gone
}

#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "tests/battle/Puzzle/BoardBox.h"

#include <algorithm>

namespace StateId = Battle::StateId;

namespace {
constexpr auto kRed = BlockAttribute::Red, kBlue = BlockAttribute::Blue;
constexpr unsigned kGenerates = 64;
}  // namespace

TEST(MagnetTest, PanelsOfItsColourComeAndItGoesWhenItsTurnsAreOver) {
    BoardBox box;
    Block* magnet = box.put(BlockType::Magnet, kRed, 320, 240, kGenerates);
    magnet->data.setCountDown(2);
    std::vector<Block*> panels;
    for (int i = 0; i < 7; ++i) panels.push_back(box.put(kBlue, 50 + 85 * static_cast<float>(i), 60));
    const auto act = [&] {
        box.battle->ChangeState(StateId::InvokeMagnet);
        ASSERT_TRUE(box.stepUntil(
            [&] { return box.battle->getCurrentState().isState(StateId::AbilitySkillDamage); }));
    };
    act();
    EXPECT_EQ(magnet->data.getCountDown(), 1u);
    const auto isRed = [](Block* block) { return block->getBlockAttribute() == kRed; };
    EXPECT_EQ(std::count_if(panels.begin(), panels.end(), isRed), 5);
    for (Block* panel : panels) {
        if (!isRed(panel)) continue;
        EXPECT_LT((panel->getPosition() - magnet->getPosition()).length(), 200);
    }
    act();
    box.step(2);
    EXPECT_FALSE(magnet->isOnBoard());
    EXPECT_EQ(std::count_if(panels.begin(), panels.end(), isRed), 5) << "in its last turn it only goes";
}

TEST(MagnetTest, ThePhaseEndsWhateverTheBoardHolds) {
    for (bool isLeaving : {false, true}) {
        BoardBox box;
        for (int i = 0; i < 3; ++i) {
            const float x = 100 + 200 * static_cast<float>(i);
            box.put(BlockType::Magnet, static_cast<BlockAttribute>(i + 1), x, 240)->data.setCountDown(3);
            box.put(BlockType::Worm, kRed, x, 100)->data.setCountDown(static_cast<unsigned>(i + 1));
        }
        for (int i = 0; i < 7; ++i) box.put(kBlue, 50 + 85 * static_cast<float>(i), 400);
        box.enterState(StateId::InvokeMagnet);
        if (isLeaving) {
            box.stepSeconds(0.7f);
            box.board->clearBoard();
        }
        EXPECT_TRUE(box.stepUntil(
            [&] { return box.battle->getCurrentState().isState(StateId::AbilitySkillDamage); }, 20))
            << isLeaving;
    }
}

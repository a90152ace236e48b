/*
 * Checks where the bars of the chain bonus stand, when they leave and which chains earn one. The
 * first test calls the bonus layer directly and reads the bars' heights between its timed steps.
 * The second taps real panels and lets the puzzle run, so the bars come from the battle itself.
 */
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Message/ChainBonusLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "libs/framework/UI/UILayer.h"
#include "tests/battle/view/scene/RunningBattle.h"

using namespace Battle;

namespace {

class ChainBonusLayerTest : public RunningBattle<BattleSceneBase> {
protected:
    std::vector<float> heights() {
        std::vector<float> result;
        for (auto* bar : scene->getBattleLayer()->getChainBonusLayer()->getBars())
            result.push_back(bar->getPositionY());
        return result;
    }
    // Takes the first panel that is idle, normal and of this colour. If there is none, the
    // assertion leaves just this helper, and the test goes on to its own waits.
    void tap(BlockAttribute color) {
        PuzzleLayer* board = scene->getPuzzleLayer();
        const std::vector<Block*> panels = board->getBlockManager()->getBlocks([&](Block* block) {
            return block->getCurrentState() == Block::BlockState::Idle &&
                   block->getBlockType() == BlockType::Normal && block->data.getAttribute() == color;
        });
        ASSERT_FALSE(panels.empty());
        board->releaseTouchedBlock(panels.front());
    }
};

using Heights = std::vector<float>;

TEST_F(ChainBonusLayerTest, BarsStackAndLeaveTogether) {
    start();
    auto* bonus = scene->getBattleLayer()->getChainBonusLayer();
    bonus->showColorBonus(BlockAttribute::Red);
    bonus->showColorBonus(BlockAttribute::Red);
    // The first bar stands at 5 and the second 44 above it.
    EXPECT_EQ(heights(), (Heights{5, 49}));
    // Leaving is due after 1 second. The new bar comes at 0.5, clears both old ones and starts
    // again at 5.
    bonus->reservationExitBonus(1);
    app.stepSeconds(0.5f);
    bonus->showColorBonus(BlockAttribute::Red);  // before they leave: they make room
    EXPECT_EQ(heights(), Heights{5});
    app.stepSeconds(2);
    EXPECT_EQ(heights(), Heights{5}) << "the old ones' leave holds no longer";
    bonus->reservationExitBonus(0);
    app.step(3);
    bonus->showColorBonus(BlockAttribute::Red);  // while the other is on its way out
    // A bar on its way out is still listed but holds no place, so both are at 5.
    EXPECT_EQ(heights(), (Heights{5, 5}));
    app.stepSeconds(1);
    EXPECT_EQ(heights(), Heights{5});
    EXPECT_EQ(bonus->getChildrenCount(), 1);
}

TEST_F(ChainBonusLayerTest, OnlyChainsOfTheUnitsColourCount) {
    models.unit->SetValue("max_tap_count", 9);
    models.unit->SetValue("current_tap_count", 9);
    start();
    for (BlockAttribute color : {BlockAttribute::Blue, BlockAttribute::Red}) {
        tap(color);
        // The state is not yet Puzzle right after the tap; without this first wait the second
        // would be over at once.
        ASSERT_TRUE(app.stepUntil([&] { return state() == StateId::Puzzle; }, 300));
        ASSERT_TRUE(app.stepUntil([&] { return state() != StateId::Puzzle; }, 900));
        // Blue goes first and leaves the list empty, so the one bar after red can't be left over
        // from it.
        EXPECT_EQ(heights(), color == BlockAttribute::Red ? Heights{5} : Heights());
        ASSERT_TRUE(waitFor(StateId::PlayerInput));
    }
}

}  // namespace

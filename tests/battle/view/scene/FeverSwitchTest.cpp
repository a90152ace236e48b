/*
 * Follows a battle into a fever and out again. The scene swaps its board for a fever board and has
 * to give the same one back, visible and with its random numbers restarted. The tests press the
 * fever button and wait for the states in turn, as the boards can be compared only when the battle
 * has reached the right one. A flag makes the scene go without a fever board.
 */
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/Puzzle/Fever/FeverPuzzleLayer.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "libs/framework/Battle/Message.h"
#include "tests/battle/view/scene/RunningBattle.h"

using namespace Battle;

namespace {

class FeverScene : public BattleSceneBase {
public:
    PuzzleLayer* createFeverBoard() override {
        return hasBoard ? BattleSceneBase::createFeverBoard() : nullptr;
    }
    bool hasBoard = true;
};

using FeverSwitchTest = RunningBattle<FeverScene>;

TEST_F(FeverSwitchTest, TheNormalBoardComesBackAsIfNothingHadBeenDrawn) {
    start();
    auto* chance = RandomGenerator::getInstance(RandomKey::Board);
    PuzzleLayer* board = scene->getPuzzleLayer();
    chance->initialize(77);
    std::uint64_t first = chance->getRandom();
    scene->onTapFeverButton(nullptr);
    // A second tap in the same frame must not upset the switch that the first has begun.
    scene->onTapFeverButton(nullptr);
    ASSERT_TRUE(waitFor(StateId::Fever, 600));
    EXPECT_NE(dynamic_cast<FeverPuzzleLayer*>(scene->getPuzzleLayer()), nullptr);
    EXPECT_FALSE(board->isVisible());
    ASSERT_TRUE(waitFor(StateId::FeverAttack) || state() == StateId::PlayerInput)
        << battle().getCurrentStateName();
    EXPECT_EQ(scene->getPuzzleLayer(), board);
    EXPECT_EQ(scene->getFeverFXLayer(), nullptr);
    // The generator is started again from the seed it now holds. The number noted before the fever
    // comes back only if that is still 77, so a seed left behind by the fever board would show.
    chance->initialize(chance->getRandomSeed());
    EXPECT_EQ(chance->getRandom(), first);
    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    EXPECT_TRUE(app.stepUntil([&] { return board->getBlockManager()->allBlocks().size() == 46; }, 900));
}

TEST_F(FeverSwitchTest, SkillsThatComeMeanwhileDoNotHoldTheBattle) {
    start();
    PuzzleLayer* board = scene->getPuzzleLayer();
    board->refillBlocks(5);  // never fall in: the board stands still now
    scene->onTapFeverButton(nullptr);
    ASSERT_TRUE(waitFor(StateId::Fever, 600));
    // Gives the fever board five more panels for the skills to meet.
    board->getBlockManager()->generateBlocksWithinArea(Rect(0, 0, 640, 400), 5);
    auto* change = new Message(MessageType::ChangeBlock);
    change->SetValue("new_block_type", BlockType::CrackBomb);
    battle().PostMessage(change);
    for (int type : {MessageType::DarkPanel, MessageType::BlockBreakOnly, MessageType::PanelBreak}) {
        battle().PostMessage(new Message(type));
    }
    EXPECT_TRUE(waitFor(StateId::PlayerInput)) << battle().getCurrentStateName();
}

TEST_F(FeverSwitchTest, WithoutABoardTheFeverEndsAtOnce) {
    start();
    PuzzleLayer* board = scene->getPuzzleLayer();
    // Set after the start, so the normal board is made as usual and just the fever goes without.
    scene->hasBoard = false;
    scene->onTapFeverButton(nullptr);
    ASSERT_TRUE(waitFor(StateId::FeverSwitching, 60));
    ASSERT_TRUE(waitFor(StateId::PlayerInput, 600));
    EXPECT_EQ(scene->getPuzzleLayer(), board);
    EXPECT_TRUE(board->isVisible());
}

}  // namespace

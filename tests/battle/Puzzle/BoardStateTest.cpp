// What the board does in the states of a turn.
#include "Classes/Battle/Common/Status/Board/ColorGainStatusNode.h"
#include "Classes/Battle/Common/Status/Board/DisPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/ChangePanelMaxStatusNode.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "tests/battle/Puzzle/BoardBox.h"

namespace StateId = Battle::StateId;

namespace {
constexpr auto kRed = BlockAttribute::Red, kBlue = BlockAttribute::Blue;
}

TEST(BoardStateTest, TheFingerLosesItsPanelWhenTouchesAreSwitchedOff) {
    BoardBox box;
    box.touch(box.put(kRed, 100, 200));
    ASSERT_TRUE(box.board->isTouchingBlock());
    // Switching touches off must let go of the panel at once, without a step in between.
    box.board->setTouchEnabled(false);
    EXPECT_FALSE(box.board->isTouchingBlock());
    // Lifting the finger afterwards must not count as a tap. The second that follows gives a burst
    // time to report itself if there were one.
    box.release();
    box.stepSeconds(1);
    EXPECT_EQ(box.count(Battle::MessageType::BlockBurstEnd), 0);
}

TEST(BoardStateTest, ThePartyRotatesAndTheBoardIsFullAgain) {
    BoardBox box;
    box.put(kRed, 100, 200);
    box.enterState(StateId::PartyRotate);
    box.enterState(StateId::AbilitySkillDamage);
    // The board held a single panel, so 45 have to come to reach the usual 46.
    EXPECT_TRUE(box.stepUntil([&] { return box.board->getBlockManager()->allBlocks().size() == 46; }, 2));
}

TEST(BoardStateTest, AContinueCuresThePanels) {
    BoardBox box;
    Block* frozen = box.put(kRed, 100, 200);
    Block* jammer = box.put(BlockType::Jammer, BlockAttribute::None, 300, 200);
    frozen->setFrozenStatus(1);
    frozen->setVirusStatus(true, 0, 3);
    box.enterState(StateId::Continue);
    // Moving on to the next state makes sure that Continue has done its work before the panels are
    // looked at.
    box.enterState(StateId::PartyDeadJudge);
    EXPECT_FALSE(frozen->isFrozenStatus());
    EXPECT_FALSE(frozen->isVirusStatus());
    EXPECT_EQ(jammer->getBlockType(), BlockType::Normal);
    // The jammer's kind has changed by now, but its new look may still be hidden behind the
    // animation of the change.
    EXPECT_TRUE(box.stepUntil([&] { return jammer->isVisible(); }, 2));
}

TEST(BoardStateTest, SealsAreSeenOnThePanels) {
    BoardBox box;
    Block* red = box.put(kRed, 100, 200);
    Block* blue = box.put(kBlue, 300, 200);
    auto* seal =
        box.addStatus<Battle::DisPanelStatusNode>(box.boardNode(), "attribute", static_cast<int>(kBlue));
    // The grey is looked for after a change of state, as the board brings its marks up to date on
    // the way through a turn. The same goes for its removal: destroying the status is followed by
    // two more states before the panel is checked.
    box.enterState(StateId::Skill);
    EXPECT_TRUE(blue->data.grayOut);
    EXPECT_FALSE(red->data.grayOut);
    box.battle->DestroyNodeNow(seal);
    box.enterState(StateId::DecreaseStatusTurn);
    box.enterState(StateId::EnemyCounter);
    EXPECT_FALSE(blue->data.grayOut);
}

TEST(BoardStateTest, ThePanelsOfATallBoardAreShownWhileTheFingerRests) {
    struct Case {
        float seconds;
        Battle::PuzzleLayerExpansionState expected;
    };
    using Expansion = Battle::PuzzleLayerExpansionState;
    // A touch of 0.1 seconds is a tap and leaves the board as it is, one of 0.3 seconds counts as
    // resting. Each gets a box of its own, so that the first cannot influence the second.
    for (const Case& touch : {Case{0.1f, Expansion::Collapsed}, {0.3f, Expansion::Expanding}}) {
        BoardBox box;
        box.addStatus<Battle::ChangePanelMaxStatusNode>(box.unit(), "val", 10.0f);
        // A board with the usual 46 panels would have nothing more to show, so the status has to
        // raise the maximum first.
        ASSERT_GT(box.board->getBlockManager()->getBlockMax(), 46);
        box.touch(box.put(kRed, 100, 200));
        box.stepSeconds(touch.seconds);
        box.release();
        box.stepSeconds(0.3f);
        EXPECT_EQ(box.scene->getPuzzleLayerExpansionState(), touch.expected) << touch.seconds;
    }
}

TEST(BoardStateTest, EnemiesCountWhatTheyGainFromPanels) {
    BoardBox box;
    auto* gain = box.addStatus<Battle::ColorGainStatusNode>(box.unit(), "color", "red", "val", 2.0f);
    std::vector<BurstBlockInfo> records;
    for (BlockAttribute color : {kRed, kBlue, kRed}) {
        // The record is added before the arguments are worked out, so size() counts it already and
        // the panels lie at x = 180, 260 and 340.
        records.emplace_back().init(box.put(color, 100 + 80 * static_cast<float>(records.size()), 200));
    }
    gain->calcBreakCount(records);
    EXPECT_EQ(gain->getBurstBlockInfo().size(), 1u);
    // Two of the three panels are red and each gives 2, so 4 in all, although just one record is
    // kept for them.
    EXPECT_FLOAT_EQ(gain->getHealValue(), 4);
    box.enterState(StateId::PartyRotate);
    box.enterState(StateId::AbilitySkillDamage);
    // The count belongs to one turn and is back at 0 once the battle has passed through these
    // states.
    EXPECT_EQ(gain->getBreakCount(), 0);
}

TEST(BoardStateTest, TheLightsBehindThePanelsLastAsLongAsTheyShould) {
    BoardBox box;
    Node* lights = nullptr;
    for (Node* child : box.board->getChildren()) {
        // The lights have no accessor in use here and are found by their place in the drawing
        // order, 200.
        if (child->getLocalZOrder() == 200) lights = child;
    }
    ASSERT_NE(lights, nullptr);
    box.board->startFeverBackgroundLoop();
    // Ten seconds are meant to outlast a single run of the animation: the loop has to go on by
    // itself.
    box.stepSeconds(10);
    EXPECT_TRUE(lights->isVisible());
    box.board->playFeverBackgroundWhiteout(true);
    box.step();
    // Checked after one frame, so that a whiteout which hides the lights immediately does not pass
    // for one that ends properly.
    EXPECT_TRUE(lights->isVisible());
    EXPECT_TRUE(box.stepUntil([&] { return !lights->isVisible(); }, 5)) << "a whiteout ends by itself";
}

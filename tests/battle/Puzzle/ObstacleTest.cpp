/*
 * Puts special panels on a BoardBox, one by one or a few together, and checks how they answer to
 * cracks, bursts, countdowns, ice and statuses. Most rules stand in tables whose rows each get a
 * fresh box, so no row inherits a status or a panel. What a panel does at once is read straight
 * after the call, and what takes an animation is awaited with stepUntil under a limit in seconds.
 * Labels and marks are looked up by name in the node tree below the panel, which checks the
 * display together with the data.
 */
#include "Classes/Battle/Common/Status/Board/PanelBreakStatusNode.h"
#include "Classes/Battle/Common/Status/Board/StatusPanelStatusNode.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Status/Tolerance/ToleranceStatusNode.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockCoreBase.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/text/Label.h"
#include "tests/battle/Puzzle/BoardBox.h"

using Battle::StateId::Laser;
using Battle::StateId::PlayerInput;
using BlockState = Block::BlockState;
using Battle::StatusNodeBase;
using Drelm::Framework::UI::UILayer;

namespace {

constexpr auto kRed = BlockAttribute::Red;

// Searches depth first and returns the first match, or nullptr. A child that is a UILayer is asked
// for the component by name before the search goes down into it. The root itself is not asked.
template <class T>
T* findBelow(Node* root, const std::string& name) {
    for (Node* child : root->getChildren()) {
        if (auto* layer = dynamic_cast<UILayer*>(child)) {
            if (auto* found = layer->GetUIComponentAtAll<T>(name)) return found;
        }
        if (auto* found = findBelow<T>(child, name)) return found;
    }
    return nullptr;
}

// The words for a missing label make the comparison fail with a readable text instead of following
// a null pointer.
std::string textOn(Block* block, const char* label) {
    auto* found = findBelow<engine::Label>(block, label);
    return found ? found->getString() : "no label";
}

}  // namespace

TEST(ObstacleTest, ACrackDoesTheRightThingToEachPanel) {
    struct Case {
        BlockType type;
        unsigned value;
        bool frozen, iceBreaks;
        unsigned valueAfter;
        BlockState stateAfter;
    };
    // Ice takes up the crack: a frozen Durable panel keeps its 3. With the status that breaks ice,
    // the same crack also reaches the panel and leaves 2. A count of 1 falls to 0, and with that
    // the panel is Cracked. A Magnet keeps both its value and its state.
    const Case cases[] = {{BlockType::Normal, 0, false, false, 0, BlockState::Cracked},
                          {BlockType::Normal, 0, true, false, 0, BlockState::Idle},
                          {BlockType::Durable, 3, false, false, 2, BlockState::Idle},
                          {BlockType::Durable, 3, true, false, 3, BlockState::Idle},
                          {BlockType::Durable, 3, true, true, 2, BlockState::Idle},
                          {BlockType::Durable, 1, false, false, 0, BlockState::Cracked},
                          {BlockType::Magnet, 5, false, false, 5, BlockState::Idle}};
    for (const Case& c : cases) {
        // The three Durable rows with the value 3 give the same trace; which of them failed shows
        // in the expected value.
        SCOPED_TRACE(static_cast<int>(c.type) * 100 + static_cast<int>(c.value));
        BoardBox box;
        if (c.iceBreaks) {
            box.addStatus<Battle::PanelBreakStatusNode>(box.unit(), "block_type", std::string("frozen"),
                                                        "option", std::string("all"));
        }
        Block* block = box.put(c.type, kRed, 100, 200, c.value);
        if (c.frozen) block->setFrozenStatus(1);
        block->crack();
        EXPECT_EQ(block->data.getBlockValue(), c.valueAfter);
        EXPECT_EQ(block->getCurrentState(), c.stateAfter);
        // Holds for each row: whether or not the crack goes through to the panel, the ice is gone
        // after it.
        EXPECT_FALSE(block->isFrozenStatus());
    }
}

TEST(ObstacleTest, ALockedPanelShowsItsCountAndOpensInSteps) {
    BoardBox box;
    Block* block = box.put(BlockType::Durable, kRed, 100, 200);
    EXPECT_EQ(textOn(block, "label_white"), "5");
    EXPECT_FLOAT_EQ(block->getScale(), 1.5f);
    // The panel was put without a value and shows 5, so it takes five cracks to reach 0. Before
    // the last one it would still be Idle, and the burst below needs it Cracked.
    for (int i = 0; i < 5; ++i) block->crack();
    EXPECT_EQ(block->getCurrentState(), BlockState::Cracked);
    int nodes = Node::getLiveCount();
    block->burst();
    EXPECT_EQ(textOn(block, "label_red"), "0");
    // Unlike a normal panel, which is at BurstEnd as soon as burst() returns, this one plays its
    // opening first.
    EXPECT_EQ(block->getCurrentState(), BlockState::Bursting);
    EXPECT_TRUE(box.stepUntil([&] { return block->getCurrentState() == BlockState::BurstEnd; }, 2));
    // The same Block goes on as another type, so the scale of 1.5 must not stay with it.
    block->data.setType(BlockType::Normal);
    block->updateAppearance();
    EXPECT_FLOAT_EQ(block->getScale(), 1);
    box.stepSeconds(2);
    EXPECT_LT(Node::getLiveCount(), nodes);  // the blast has gone, too
}

TEST(ObstacleTest, PoisonIsClearedWhereThePartyIsProtected) {
    struct Case {
        const char* name;
        int state;
        BlockType crackedBy;
        float tolerance, y;
        bool poisons;
    };
    // The laser protects only if the state is Laser and the laser itself broke the panel; the
    // fourth row has the state alone and is poisoned. The last row differs from the first only in
    // its height, 900 instead of 200.
    const Case cases[] = {{"nothing protects", PlayerInput, BlockType::Normal, 0, 200, true},
                          {"tolerance", PlayerInput, BlockType::Normal, 3, 200, false},
                          {"the laser breaks it", Laser, BlockType::Laser, 0, 200, false},
                          {"another panel while the laser is on", Laser, BlockType::Normal, 0, 200, true},
                          {"above the visible board", PlayerInput, BlockType::Normal, 0, 900, false}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        BoardBox box;
        if (c.state != PlayerInput) box.enterState(c.state);
        // Each row gets this status, so a tolerance of 0 is also shown to protect from nothing.
        box.addStatus<Battle::ToleranceStatusNode>(box.unit(), "target", std::string("poison"), "val",
                                                   c.tolerance);
        Block* block = box.put(BlockType::Poison, kRed, 100, c.y, 60);
        block->data.setCountDown(3);
        block->crack();
        // Set after crack() and before burst(), so that the burst finds the value of this row,
        // whatever the crack has left there.
        block->crackedBy = c.crackedBy;
        block->burst();
        EXPECT_TRUE(box.stepUntil([&] { return block->getCurrentState() == BlockState::BurstEnd; }, 2));
        // The bool is compared as a number: true asks for exactly one message, false for none.
        EXPECT_EQ(box.count(Battle::MessageType::PoisonAdded), c.poisons);
        StatusNodeBase* poison = nullptr;
        for (auto* status : box.unit()->GetChildren<StatusNodeBase>()) {
            if (status->getEffect() == "poison") poison = status;
        }
        ASSERT_EQ(poison != nullptr, c.poisons);
        // The assertion above has made sure that a missing poison was expected, so there is
        // nothing more to look at in this row.
        if (!poison) continue;
        EXPECT_FLOAT_EQ(poison->getValue(), 10000);
        EXPECT_FLOAT_EQ(poison->GetModel()->GetValue<float>("rate"), 0.03f);
    }
}

TEST(ObstacleTest, AStatusThatComesWhileAPanelBurstsDoesntHoldItUp) {
    BoardBox box;
    Block* block = box.put(BlockType::Hacking, kRed, 100, 200);
    box.step();
    block->crack();
    block->burst();
    // Five frames bring the burst under way without ending it; the status has to arrive in the
    // middle.
    box.step(5);
    box.addStatus<Battle::PanelBreakStatusNode>(box.unit(), "block_type", "hacking", "option", "burst");
    // Called by hand to let the running panel react to the new status. If that replaced what the
    // burst waits for, BurstEnd would not come within the four seconds.
    block->getCore()->onUpdateBlockStatus();
    EXPECT_TRUE(box.stepUntil([&] { return block->getCurrentState() == BlockState::BurstEnd; }, 4));
}

// Of the four panels, the bomb on the board and the frozen worm count down. The bomb at height 900
// and the frozen bomb keep their 3, so ice holds up a bomb but not a worm.
TEST(ObstacleTest, BombsCountOnceTheyLieOnTheBoard) {
    BoardBox box;
    Block* bomb = box.put(BlockType::TimeBomb, kRed, 100, 200);
    Block* above = box.put(BlockType::FixTimeBomb, kRed, 200, 900);
    Block* frozenBomb = box.put(BlockType::TimeBomb, kRed, 300, 200);
    Block* frozenWorm = box.put(BlockType::Worm, kRed, 400, 200);
    frozenBomb->setFrozenStatus(1);
    frozenWorm->setFrozenStatus(1);
    BlockManager* manager = box.board->getBlockManager();
    // The countdown starts at 3 and shows 2, 1 and 0 after the three turns.
    for (unsigned turn = 1; turn <= 3; ++turn) {
        box.step();
        manager->startBlockGimmickAction(BlockManager::COUNT_DOWN);
        bomb->startGimmickAction(BlockManager::COUNT_DOWN);  // not twice at once
        EXPECT_EQ(bomb->data.getCountDown(), 3 - turn);
        EXPECT_EQ(frozenWorm->data.getCountDown(), 3 - turn);
        EXPECT_EQ(textOn(bomb, "label"), std::to_string(3 - turn));
        EXPECT_FALSE(manager->isAllBlocksStopGimmick());
        // The next turn may begin only when the gimmicks have stopped, since a call during one is
        // not counted, as the second call above shows.
        EXPECT_TRUE(box.stepUntil([&] { return manager->isAllBlocksStopGimmick(); }, 2)) << turn;
    }
    EXPECT_EQ(above->data.getCountDown(), 3u);
    EXPECT_EQ(frozenBomb->data.getCountDown(), 3u);
    // At 0 the bomb has nothing left to count and may explode instead.
    EXPECT_TRUE(bomb->canGimmickAction(BlockManager::EXPLODE));
    EXPECT_FALSE(bomb->canGimmickAction(BlockManager::COUNT_DOWN));
}

// A panel that thaws in the frame of its last step shows no timeline that could end it.
TEST(ObstacleTest, TheLastStepOfAPanelThatStoodStillEndsAtOnce) {
    BoardBox box;
    Block* bomb = box.put(BlockType::TimeBomb, kRed, 100, 200);
    bomb->data.setCountDown(1);
    bomb->setFrozenStatus(1);
    box.step(3);
    // No frame may pass between the thaw and the step, or the panel could start moving again and
    // the case would be lost.
    bomb->setFrozenStatus(0);
    bomb->startGimmickAction(BlockManager::COUNT_DOWN);
    EXPECT_EQ(bomb->data.getCountDown(), 0u);
    EXPECT_FALSE(bomb->isPlayingGimmick());
}

TEST(ObstacleTest, MagnetsGoRoundTheirColours) {
    struct Case {
        unsigned value;
        BlockAttribute from, to;
    };
    // The value decides where a colour goes: Red turns Blue with 5 and with 7 + 32, but Green with
    // 7. Green with 5 goes to Red, although 5 otherwise swaps Red and Blue. With 0 the colour
    // stays.
    const Case cases[] = {
        {5, kRed, BlockAttribute::Blue},      {5, BlockAttribute::Blue, kRed},
        {5, BlockAttribute::Green, kRed},     {7, kRed, BlockAttribute::Green},
        {7 + 32, kRed, BlockAttribute::Blue}, {0, BlockAttribute::Yellow, BlockAttribute::Yellow}};
    for (const Case& c : cases) {
        BoardBox box;
        Block* magnet = box.put(BlockType::Magnet, c.from, 100, 200, c.value);
        EXPECT_EQ(magnet->onInvokeMagnet(), 0);
        EXPECT_EQ(magnet->getBlockAttribute(), c.to) << c.value;
        EXPECT_EQ(textOn(magnet, "magnetCount"), "3");
    }
    BoardBox box;
    Block* magnet = box.put(BlockType::Magnet, kRed, 100, 200, 64 + 3);
    // Two calls use up a countdown of 2: the first answers 5, the second 0. The colour is looked
    // at only after both.
    magnet->data.setCountDown(2);
    EXPECT_EQ(magnet->onInvokeMagnet(), 5);
    EXPECT_EQ(magnet->onInvokeMagnet(), 0);
    EXPECT_EQ(magnet->getBlockAttribute(), BlockAttribute::Green);
    EXPECT_EQ(magnet->data.getCountDown(), 0u);
}

TEST(ObstacleTest, WhoeverWaitsForAMagnetIsToldOnce) {
    BoardBox box;
    Block* magnet = box.put(BlockType::Magnet, kRed, 100, 200, 3);
    int told = 0;
    magnet->playTimeLine("Attract", [&] { ++told; });
    EXPECT_EQ(told, 0);
    // Destroys the magnet while the timeline still runs. Whoever waits must be told all the same,
    // and not again during the two seconds that follow.
    magnet->coercionDestroy();
    box.stepSeconds(2);
    EXPECT_EQ(told, 1);
}

TEST(ObstacleTest, IceBreaksOnTheBoardAndComesBack) {
    BoardBox box;
    Block* block = box.put(kRed, 100, 200);
    int nodes = Node::getLiveCount();
    block->setFrozenStatus(1);
    EXPECT_TRUE(findBelow<Node>(block, "ice"));
    block->crack();
    EXPECT_EQ(block->getCurrentState(), BlockState::Idle);
    EXPECT_FALSE(findBelow<Node>(block, "ice"));
    // The new ice comes shortly after the old one broke. Whatever ends later for the old ice must
    // not take the new one with it, hence the long wait before looking again.
    box.stepSeconds(0.1f);
    block->setFrozenStatus(1);
    box.stepSeconds(2);
    EXPECT_TRUE(findBelow<Node>(block, "ice"));
    block->setFrozenStatus(0);
    box.step();
    // Back to the count from before the first ice, so neither of the two has left a node behind.
    EXPECT_EQ(Node::getLiveCount(), nodes);
}

TEST(ObstacleTest, EnhancementsShowHowMuch) {
    struct Case {
        float factor;
        const char* shown;
    };
    // Factors below 1 have limits of their own: 0.3 is normal, while its reciprocal, about 3.3,
    // would lie above the 3 that is big.
    for (Case c :
         {Case{2.5f, "normal"}, {3, "big"}, {1.5f, "small"}, {1, "small"}, {0.1f, "big"}, {0.3f, "normal"}}) {
        BoardBox box;
        Block* block = box.put(kRed, 100, 200);
        block->data.enhanceValue = c.factor;
        block->setEnhanced(true);
        for (const char* name : {"big", "normal", "small"}) {
            Node* mark = findBelow<Node>(block, name);
            // All three marks must exist, also the hidden ones; exactly one of them is visible.
            ASSERT_TRUE(mark);
            EXPECT_EQ(mark->isVisible(), std::string(name) == c.shown) << c.factor << name;
        }
    }
}

TEST(ObstacleTest, StatusesOnAPanelAreShownInTurn) {
    BoardBox box;
    using Text = std::string;
    for (auto [kind, factor] : {std::pair(Text("attack"), 0.5f), std::pair(Text("defense"), -0.2f)}) {
        box.addStatus<Battle::StatusPanelStatusNode>(box.unit(), "block_type", Text("normal"), "color",
                                                     Text("red"), "status", kind, "val", factor);
    }
    Block* block = box.put(kRed, 100, 200);
    block->setStatusEnhanced(true, nullptr);
    auto* layer = block->getCore()->getChildByTag<UILayer*>(110000);
    ASSERT_TRUE(layer);
    std::string shown;
    for (int i = 0; i < 240; ++i, box.step()) {
        const std::string now = layer->getCCBAnimationManager()->running()->name;
        // Adds a name only when the animation changes, by comparing the end of the text. The size
        // is checked first because the subtraction would wrap round: " stay_01" has 8 characters
        // and "stay_1002" has 9.
        if (shown.size() < now.size() || shown.substr(shown.size() - now.size()) != now) shown += " " + now;
    }
    EXPECT_EQ(shown, " stay_01 stay_1002 stay_01");
    block->setStatusEnhanced(false, nullptr);
    EXPECT_FALSE(block->getCore()->getChildByTag(110000));
}

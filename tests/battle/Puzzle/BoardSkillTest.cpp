// Skills that act on the board, as their messages ask for it.
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Board/DarkPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/DimensionShieldStatusNodeBase.h"
#include "Classes/Battle/Common/Status/Board/InvalidateChangeBlockStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/ChangePanelMaxStatusNode.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Skill/BlockChange.h"
#include "Classes/Battle/Puzzle/Skill/PuzzleSkillInfo.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Make.h"
#include "tests/battle/Puzzle/BoardBox.h"

#include <algorithm>

using Battle::BattleManager;
using Battle::CharacterNode;
using Battle::Message;
namespace MessageType = Battle::MessageType;
namespace StateId = Battle::StateId;

namespace {

constexpr auto kRed = BlockAttribute::Red, kBlue = BlockAttribute::Blue, kGreen = BlockAttribute::Green;
using Names = std::vector<std::string>;

// Notes each skill when it begins.
class NotingBoard : public PuzzleLayer {
public:
    bool canInvokePuzzleSkill(const SkillRequest& request) override {
        // Noted are the type and how many messages the request carries, which shows whether
        // several were joined into one. The skill itself is not passed on to the base class.
        begun.emplace_back(request->getMessageType(), request->getMessages().size());
        return true;
    }
    std::vector<std::pair<int, std::size_t>> begun;
};

class BoardSkillTest : public testing::Test {
protected:
    // Takes names and values in pairs, sets the first pair and calls itself with the rest. The
    // constexpr test ends this, as there is no overload for a message without a pair.
    template <class T, class... Rest>
    void addValues(Message& message, const char* name, T value, Rest... rest) {
        message.SetValue(name, value);
        if constexpr (sizeof...(rest) > 0) addValues(message, rest...);
    }
    template <class... Values>
    void post(int type, Values... values) {
        auto* message = new Message(type);
        if constexpr (sizeof...(values) > 0) addValues(*message, values...);
        box.battle->PostMessage(message);
    }
    // Whether the battle may go on to another state.
    bool isFree(float mostSeconds = 10) {
        // The target must differ from the current state, or the wait could succeed without any
        // change: from Init it is TryAgain, from elsewhere Init. The battle stays in that state,
        // so a test that needs the player's turn afterwards has to enter PlayerInput again.
        const int other =
            box.battle->getCurrentState().isState(StateId::Init) ? StateId::TryAgain : StateId::Init;
        box.battle->ChangeState(other);
        return box.stepUntil([&] { return box.battle->getCurrentState().isRunning(other); }, mostSeconds);
    }
    // None stands for any colour here, so panels without a colour cannot be counted apart from
    // coloured ones.
    int count(BlockType type, BlockAttribute color = BlockAttribute::None) const {
        return static_cast<int>(box.board->getBlockManager()
                                    ->getBlocks([=](Block* block) {
                                        return block->getBlockType() == type &&
                                               (color == BlockAttribute::None ||
                                                block->getBlockAttribute() == color);
                                    })
                                    .size());
    }

    BoardBox box;
};

}  // namespace

TEST_F(BoardSkillTest, RunInTheirOrderAndNeverAtOnce) {
    // The box's own board steps back first, so that the NotingBoard added below is the one to take
    // up the skills.
    box.board->leaveStates();
    auto* board = engine::make<NotingBoard>();
    box.scene->addChild(board);
    board->scheduleUpdate();
    for (int type : {64, 9512, 64, 64, 90, 62, 90, 78, 59}) post(type);
    box.battle->Update(0.01f);
    // Updating the battle alone begins no skill; they begin while isFree() steps frames.
    EXPECT_TRUE(board->begun.empty());
    EXPECT_TRUE(isFree());
    using Begun = std::vector<std::pair<int, std::size_t>>;
    // Nine messages become seven requests. The first 64 stays alone because 9512 follows it, while
    // the next two 64s are neighbours and are joined. The two 90s are joined as well, although a
    // 62 was posted between them, and that 62 then runs before the pair.
    EXPECT_EQ(board->begun, (Begun{{64, 1}, {9512, 1}, {64, 2}, {62, 1}, {90, 2}, {78, 1}, {59, 1}}));
}

TEST_F(BoardSkillTest, EveryOneEndsWhateverItFinds) {
    struct Case {
        int type;
        const char* animation;
    };
    std::vector<Case> cases;
    for (int type : {40, 59, 60, 61, 62, 63, 64,  65,  66,  74,  75,  76,  78,  79,   81,   83,
                     84, 89, 90, 91, 97, 98, 100, 102, 104, 108, 109, 110, 111, 9512, 9513, 9517}) {
        // 32 types with three animation names make 96 cases. Each runs with and without files, on
        // the board as it starts and again after it was filled, so 384 skills in all. They share
        // one box, so each meets whatever the earlier ones left behind.
        for (const char* animation : {"", "change_block", "unknown"}) cases.push_back({type, animation});
    }
    for (bool isFull : {false, true}) {
        if (isFull) {
            box.board->generateInitialBlocks();
            box.stepSeconds(4);
        }
        for (const char* files : {"with all files", "without any file"}) {
            const bool areThere = std::string(files) == "with all files";
            // The data folder serves as an assets path under which the animations are not to be
            // found. A skill that waited for the end of its animation must then still finish.
            engine::Files::setAssetsPath(areThere ? AppBox::assetsFolder() : box.app.dataFolder());
            for (const Case& skill : cases) {
                post(skill.type, "animation", skill.animation);
                // Gives the posted skill two frames to start before isFree() asks for another
                // state.
                box.step(2);
                EXPECT_TRUE(isFree()) << skill.type << " " << skill.animation << ", " << files;
            }
        }
        // The path belongs to the engine and not to this box. It must be set back before the
        // second round fills the board, and for the tests that follow.
        engine::Files::setAssetsPath(AppBox::assetsFolder());
    }
}

TEST_F(BoardSkillTest, ThoseThatComeWhileWormsSpreadRunAfterwards) {
    struct Speaker : Battle::IStateDelegate {
        // Called when the InvokeMagnet phase begins, so a board skill is asked for in the same
        // state in which the worms spread.
        void speak() { BattleManager::getInstance()->PostMessage(new Message(MessageType::PanelBreak)); }
    };
    // The round without worms shows that the state also goes on when there is nothing to spread.
    for (int worms : {0, 3}) {
        BoardBox other;
        Speaker speaker;
        other.battle->GetState(StateId::InvokeMagnet)
            ->SetDelegator(Battle::State::PhaseBegin, &speaker, &Speaker::speak);
        for (int i = 0; i < 8; ++i) {
            Block* block = other.put(i < worms ? BlockType::Worm : BlockType::Normal, kRed,
                                     80 + 70 * static_cast<float>(i), 200);
            // The panels stand in a row from x = 80 to x = 570, the worms first. Only these get a
            // countdown.
            block->data.setCountDown(i < worms ? 3 : 0);
        }
        other.battle->ChangeState(StateId::InvokeMagnet);
        EXPECT_TRUE(other.stepUntil([&] {
            return other.battle->getCurrentState().isState(StateId::AbilitySkillDamage);
        })) << worms;
        // The worms have doubled: three have become six, and none stays none.
        EXPECT_EQ(other.board->getBlockManager()->getBlocks(BlockType::Worm).size(),
                  static_cast<std::size_t>(2 * worms));
        // A skill posted after the spreading must still be carried out. The status is added before
        // the message, so that the darkness is in force when the skill runs; the eighth panel
        // tells whether it came.
        other.addStatus<Battle::DarkPanelStatusNode>(other.unit());
        other.battle->PostMessage(new Message(MessageType::DarkPanel));
        EXPECT_TRUE(other.stepUntil([&] { return other.panels[7]->data.darkOut; }, 3)) << worms;
    }
}

TEST_F(BoardSkillTest, PanelsChangeIntoOthers) {
    Block* red = box.put(kRed, 100, 200);
    Block* blue = box.put(kBlue, 200, 200);
    Block* jammer = box.put(BlockType::Jammer, BlockAttribute::None, 300, 200);
    Block* magnet = box.put(BlockType::Magnet, kRed, 400, 200);
    CharacterNode* unit = Battle::PartyNode::currentUnit();
    // A count of 0 sets no limit here: each panel outside the ignore list changes, be it a normal
    // one, a jammer or a magnet. The blue one is spared because kind and colour both match the
    // entry in the list.
    post(MessageType::ChangeBlock, "invoker", unit, "new_block_type", BlockType::TimeBomb, "new_attribute",
         kGreen, "count", 0, "val", short{7}, "min_time_count", 2, "max_time_count", 4, "ignore_block_list",
         std::vector<std::pair<BlockType, BlockAttribute>>{{BlockType::Normal, kBlue}}, "animation",
         "change_block");
    ASSERT_TRUE(box.stepUntil([&] { return red->getBlockType() == BlockType::TimeBomb; }, 1));
    EXPECT_FALSE(red->isVisible()) << "its change is shown first";
    EXPECT_TRUE(box.stepUntil([&] { return red->isVisible(); }, 3));
    // The number comes from the invoker, which is unit 1.
    EXPECT_EQ(red->data.getUnitIndex(), 1);
    EXPECT_EQ(red->data.getBlockValue(), 7u);
    EXPECT_EQ(red->getBlockAttribute(), kGreen);
    // The countdown is drawn from min_time_count to max_time_count, both ends included, so the
    // test checks the range and not one value.
    EXPECT_GE(red->data.getCountDown(), 2u);
    EXPECT_LE(red->data.getCountDown(), 4u);
    EXPECT_EQ(blue->getBlockType(), BlockType::Normal);
    EXPECT_EQ(jammer->getBlockType(), BlockType::TimeBomb);
    EXPECT_EQ(magnet->getBlockType(), BlockType::TimeBomb);

    box.addStatus<Battle::InvalidateChangeBlockStatusNode>(box.unit(), "block_type", "jammer");
    post(MessageType::ChangeBlock, "invoker", unit, "new_block_type", BlockType::Jammer);
    EXPECT_TRUE(isFree());
    // The earlier jammer has become a time bomb above, so a count of 0 means that no panel was
    // turned into one while the status is there.
    EXPECT_EQ(count(BlockType::Jammer), 0);
}

TEST_F(BoardSkillTest, TheBoardMayGoInTheMiddle) {
    // Each round destroys its box after a different number of frames, from 0 to 39, so the four
    // skills are cut off while waiting, at work or done. Nothing is expected explicitly; the test
    // passes if tearing down does no harm.
    for (int frames = 0; frames < 40; ++frames) {
        BoardBox other;
        for (int i = 0; i < 4; ++i) other.put(kRed, 100 + 100 * static_cast<float>(i), 200);
        for (int type : {59, 62, 64, 9512}) {
            auto* message = new Message(type);
            message->SetValue("new_block_type", BlockType::Magnet);
            other.battle->PostMessage(message);
        }
        other.step(frames);
    }
}

TEST_F(BoardSkillTest, WhichPanelsCanChange) {
    struct Case {
        BlockType from, to;
        bool expected;
    };
    for (const Case& change : {Case{BlockType::Normal, BlockType::Normal, true},
                               {BlockType::Jammer, BlockType::Jammer, false},
                               {BlockType::CrackBomb, BlockType::CrackBomb, true},
                               {BlockType::Magnet, BlockType::Bomb, false},
                               {BlockType::Paint, BlockType::CrackBomb, false},
                               {BlockType::Magnet, BlockType::Normal, true}}) {
        Block* block = box.put(change.from, kRed, 100, 200);
        // The rule is asked directly and no skill runs, so it does not matter that the panels lie
        // on one spot. The same kind twice is not refused as such: Normal and CrackBomb may change
        // into themselves, Jammer may not.
        EXPECT_EQ(PuzzleLayer::canChangeBlock(block, change.to, {}), change.expected)
            << static_cast<int>(change.from) << " " << static_cast<int>(change.to);
    }
}

TEST_F(BoardSkillTest, ARangeIsMadeOfCells) {
    Block* inside = box.put(kRed, 100, 400);
    Block* outside = box.put(kRed, 500, 100);
    // The lists for height and width hold two entries and the one for the radius holds one, so
    // only the first cell can be complete. The panels lie at the upper left and the lower right of
    // the board.
    const auto change = [&](const char* base, int cells, Names position) {
        post(MessageType::ChangeBlock, "new_block_type", BlockType::Normal, "new_attribute", kBlue,
             "block_change", 1, "base_type", std::atoi(base), "square_count", cells, "position_list",
             position, "value_h_list", Names{"1", "9"}, "value_w_list", Names{"1", "9"}, "value_rad_list",
             Names{"5"});
        EXPECT_TRUE(isFree());
    };
    change("0", 0, {"0"});
    EXPECT_EQ(inside->getBlockAttribute(), kRed) << "no grid";
    // Position 0 of a grid with two cells a side reaches the upper left panel. If the second entry
    // with its 9 by 9 cells counted too, the range would be far larger; the other panel staying
    // red shows that it is left out.
    change("0", 2, {"0", "0"});  // the second is incomplete
    EXPECT_EQ(inside->getBlockAttribute(), kBlue);
    EXPECT_EQ(outside->getBlockAttribute(), kRed);
    // Position 3 reaches the lower right panel, as when four cells are counted from 0 in rows from
    // the upper left.
    change("1", 2, {"3"});
    EXPECT_EQ(outside->getBlockAttribute(), kBlue);
}

TEST_F(BoardSkillTest, CrashPanelsGrowAndShrink) {
    Block* small = box.put(BlockType::Bomb, kRed, 100, 200, 3);
    Block* big = box.put(BlockType::Bomb, kRed, 250, 200, 8);
    Block* other = box.put(BlockType::Bomb, kRed, 400, 200, 8);
    // Takes 3 from the value of two bombs. Both with 8 are chosen and come to 8 - 3 = 5, which is
    // too little for a bomb, so they turn Normal but keep the 5. The one with 3 is left out.
    post(MessageType::PanelScaling, "create", -3, "count", 2);
    EXPECT_TRUE(isFree());
    EXPECT_EQ(small->getBlockType(), BlockType::Bomb);
    for (Block* block : {big, other}) {
        EXPECT_EQ(block->data.getBlockValue(), 5u);
        EXPECT_EQ(block->getBlockType(), BlockType::Normal);
    }
}

TEST_F(BoardSkillTest, KindsChangePlaces) {
    Block* red = box.put(kRed, 100, 200);
    Block* blue = box.put(kBlue, 250, 200);
    // The unknown name in the middle is passed over, and red and blue are still paired with each
    // other.
    post(MessageType::ExchangeBlock, "block_list", Names{"red", "what", "blue"});
    EXPECT_TRUE(isFree());
    EXPECT_EQ(red->getBlockAttribute(), kBlue);
    EXPECT_EQ(blue->getBlockAttribute(), kRed);
}

TEST_F(BoardSkillTest, IceAndVirusesReachWhatTheyName) {
    Block* bomb = box.put(BlockType::TimeBomb, kRed, 100, 200);
    Block* fixed = box.put(BlockType::FixTimeBomb, kRed, 200, 200);
    Block* plain = box.put(kRed, 300, 200);
    Block* magnet = box.put(BlockType::Magnet, kRed, 400, 200);
    // Both skills are posted at once because they run one after the other; a single isFree() then
    // waits for both.
    post(MessageType::PanelFrozen, "target", BlockType::TimeBomb, "break_count", 1);
    post(MessageType::VirusPanel, "damage_type", "fix", "val", 2.7f, "attribute", kRed);
    EXPECT_TRUE(isFree());
    EXPECT_TRUE(bomb->isFrozenStatus());
    // Naming TimeBomb as the target reaches FixTimeBomb too, but no normal panel.
    EXPECT_TRUE(fixed->isFrozenStatus());
    EXPECT_FALSE(plain->isFrozenStatus());
    // The fixed damage is kept as a whole number with the fraction cut off, so 2.7 becomes 2 and
    // is not rounded to 3.
    EXPECT_EQ(plain->data.virusValueFix, 2);
    // The colour matches, yet a magnet does not take the virus.
    EXPECT_FALSE(magnet->isVirusStatus());

    post(MessageType::Cure, "bad_status", "virus");
    post(MessageType::Releaser);
    EXPECT_TRUE(isFree());
    EXPECT_FALSE(plain->isVirusStatus());
    EXPECT_FALSE(bomb->isFrozenStatus());
}

TEST_F(BoardSkillTest, PanelsBreakWithoutATap) {
    for (int i = 0; i < 4; ++i) box.put(i < 3 ? kRed : kBlue, 100 + 100 * static_cast<float>(i), 200);
    Block* crash = box.put(BlockType::Bomb, kRed, 500, 200);
    std::vector<Vec2> broken;
    bool isOver = false;
    // Of three red panels, one blue and one red bomb, two are to break. Blue fails the colour and
    // the bomb is held back by "crash", so two of the three red ones go.
    box.board->startBlockBreak(
        true, {"block_all"}, {"crash"}, "red", 2,
        [&](const std::vector<Vec2>& points) {
            broken = points;
            isOver = true;
        },
        "normal");
    EXPECT_TRUE(box.stepUntil([&] { return isOver; }, 3));
    EXPECT_EQ(broken.size(), 2u);
    EXPECT_EQ(count(BlockType::Normal, kBlue), 1);
    EXPECT_TRUE(crash->isOnBoard());
    // Each broken panel leaves one waiting to replace it.
    EXPECT_EQ(box.board->getBlockManager()->getReserveCount(), 2);
}

TEST_F(BoardSkillTest, TimeBombsCountDownAndGoOff) {
    Block* bomb = box.put(BlockType::TimeBomb, kRed, 300, 200);
    bomb->data.setCountDown(1);
    box.step(2);
    const auto act = [&] {
        // A failed ASSERT leaves just this lambda, and the test goes on after it.
        ASSERT_TRUE(box.board->canStartBlockGimmick());
        box.board->startGimmickAction();
        EXPECT_TRUE(box.board->isGimmickActionRunning());
        EXPECT_TRUE(box.stepUntil([&] { return !box.board->isGimmickActionRunning(); }));
    };
    // The countdown goes from 1 to 0 in the first action and the bomb stays. It goes off in the
    // second, which finds it at 0.
    act();
    EXPECT_EQ(bomb->data.getCountDown(), 0u);
    EXPECT_TRUE(bomb->isOnBoard());
    act();
    EXPECT_FALSE(bomb->isOnBoard());
    EXPECT_FALSE(box.board->canStartBlockGimmick());
    EXPECT_EQ(box.board->getBlockManager()->allBlocks().size(), 1u) << "a new one has come";
}

TEST_F(BoardSkillTest, AnInfectedBombHurtsTwice) {
    // Far more than a bomb can take, so the damage is not cut short by the party running out of
    // hit points. The maximum is raised too, to make room for that value.
    constexpr long long kHp = 1'000'000'000;
    box.unit()->GetModel()->SetValue("max_hp", kHp);
    const auto explode = [&](bool isInfected) {
        // Filled up before each explosion, so the difference at the end is the damage of this bomb
        // alone.
        box.party()->GetModel()->SetValue("hp", kHp);
        Block* bomb = box.put(BlockType::FixTimeBomb, kRed, 300, 200, 20);
        // The virus gets the same 20 as the bomb's own value, and so adds exactly the same damage
        // again.
        if (isInfected) bomb->setVirusStatus(true, 0, 20);
        bomb->data.setCountDown(0);
        box.board->startGimmickAction();
        EXPECT_TRUE(box.stepUntil([&] { return !box.board->isGimmickActionRunning(); }));
        EXPECT_FALSE(bomb->isOnBoard());
        return kHp - Battle::PartyNode::ofBattle()->getCurrentHp();
    };
    const long long plain = explode(false);
    EXPECT_GT(plain, 0);
    EXPECT_EQ(explode(true), 2 * plain);
}

TEST_F(BoardSkillTest, ASmallerBoardLeavesTheWaitingPanelsTheirTime) {
    box.board->generateInitialBlocks();
    box.stepSeconds(3);
    // Eight panels are set waiting on a board that is already full.
    box.board->refillBlocks(8);
    box.addStatus<Battle::ChangePanelMaxStatusNode>(box.unit(), "val", -10.0f);
    post(MessageType::ChangePanelMax, "val", -10.0f, "targets", std::vector<Battle::NodeBase*>{box.unit()});
    box.step(6);
    // Six frames are a tenth of a second. More than four of the eight must still be waiting then:
    // lowering the maximum must not use them up in one go.
    EXPECT_GT(box.board->getBlockManager()->getReserveCount(), 4);
}

TEST_F(BoardSkillTest, ShieldsAppearWithTheirSkillAndGoWithTheirStatus) {
    const auto shown = [&] {
        int found = 0;
        // The shield is recognised by its place in the drawing order, 10000; each match adds one.
        for (Node* child : box.board->getChildren()) found += child->getLocalZOrder() == 10000;
        return found;
    };
    box.enterState(StateId::EnemySkill);
    auto* status = box.addStatus<Battle::DimensionShieldStatusNodeBase>(
        box.boardNode(), "type", 1, "x", 300.0f, "y", 200.0f, "w", 200.0f, "h", 100.0f);
    // The status is there already, but a refresh must not show the shield ahead of the skill that
    // brings it in.
    box.board->refreshBoardMarks();
    EXPECT_EQ(shown(), 0) << "the skill shows it";
    post(MessageType::DimensionShield);
    EXPECT_TRUE(box.stepUntil([&] { return shown() == 1; }, 5));
    EXPECT_TRUE(isFree());

    // isFree() has left the battle in another state, and a panel can be touched in this one.
    box.enterState(Battle::StateId::PlayerInput);
    // The panel is put at the x and y given to the shield, so the touch lands on the shield and
    // does not take hold of the panel.
    box.touch(box.put(kRed, 300, 200));
    EXPECT_FALSE(box.board->isTouchingBlock());
    box.release();
    // The status is gone from here on and its pointer must not be used again. The refresh notices
    // that, and the shield may take some frames to vanish.
    box.battle->DestroyNodeNow(status);
    box.board->refreshBoardMarks();
    EXPECT_TRUE(box.stepUntil([&] { return shown() == 0; }, 3));
}

// Turn after turn with whatever skills there are: the player is always on again.
#include "Classes/Battle/Common/Skill/SkillModelBase.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Message/AnimationLayer.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "libs/framework/Battle/Message.h"
#include "tests/battle/view/scene/RunningBattle.h"

#include <random>

using namespace Battle;

namespace {

// Upper limit for one wait in the seeded test. It is a ceiling and not a delay, since the wait
// ends as soon as the player is on.
constexpr int kLongestTurn = 20000;  // frames: a whole board of colour breaks takes its time

// One generator, seeded by the test parameter, picks the skills, their values, the pauses and the
// taps, so a failing seed can be run again with the same draws. A draw that is added, removed or
// moved shifts those after it and turns a known seed into another battle.
class BoardSkillsTest : public RunningBattle<BattleSceneBase>, public testing::WithParamInterface<unsigned> {
protected:
    // Gives 0 to n - 1: with n = 4 a raw number of 10 becomes 2. n has to be above zero, as a
    // remainder by zero is undefined.
    int draw(int n) { return static_cast<int>(chance() % static_cast<unsigned>(n)); }

    // Fills in the same keys whichever type was drawn, so a type also meets values that are odd
    // for it: a count of zero, a negative create, a look it may not know.
    void postSkill() {
        // 59 stands here three times among 32 entries and is therefore drawn three times as often
        // as another type.
        static constexpr int kTypes[] = {40, 59, 59,  59,  60,  61,  62,  63,   64,   65,  66,
                                         74, 75, 76,  78,  79,  81,  83,  84,   89,   90,  91,
                                         97, 98, 100, 102, 104, 110, 111, 9512, 9513, 9517};
        static constexpr BlockType kPanels[] = {
            BlockType::Bomb,   BlockType::CrackBomb, BlockType::TimeBomb,
            BlockType::Magnet, BlockType::Worm,      BlockType::Normal,
            BlockType::Paint,  BlockType::Durable,   BlockType::ColorBreak};
        static constexpr const char* kLooks[] = {"", "change_block", "something"};
        auto* message = new Message(kTypes[draw(std::size(kTypes))]);
        message->SetValue("animation", kLooks[draw(3)]);
        message->SetValue("count", draw(8));
        // Kept in a variable because the range of val further down depends on it.
        const BlockType kind = kPanels[draw(std::size(kPanels))];
        message->SetValue("new_block_type", kind);
        // 1 + draw(6) gives 1 to 6, so the attribute with the value 0 is not asked for.
        // block_attribute below stays within 1 to 5.
        message->SetValue("new_attribute", static_cast<BlockAttribute>(1 + draw(6)));
        // Of time bombs it is a percentage: even a board full of them leaves the party alive.
        message->SetValue("val", static_cast<short>(draw(kind == BlockType::TimeBomb ? 3 : 100)));
        // Both limits are drawn apart, so the lower one can come out above the upper one, such as
        // 3 and 1.
        message->SetValue("min_time_count", draw(4));
        message->SetValue("max_time_count", draw(4));
        message->SetValue("block_attribute", 1 + draw(5));
        // Runs from -4 to 4, with zero among them.
        message->SetValue("create", draw(9) - 4);
        battle().PostMessage(message);
    }

    std::mt19937 chance{GetParam()};
};

}  // namespace

// Up to three skills a turn are posted at random moments, then comes either a fever or the release
// of one resting panel. What is checked is that the battle finds its way back to the player's
// input, so a skill that leaves a state hanging fails with the turn and the name of that state.
TEST_P(BoardSkillsTest, NoneStopsTheBattle) {
    Model* enemy = models.area->children()[0]->children()[0]->children()[0];
    for (const char* points : {"hp", "max_hp"})
        enemy->SetValue(points, 1'000'000'000LL);  // it outlives all turns
    models.unit->SetValue("max_hp", 1'000'000'000LL);
    // The battle's own generators get the seed too, and before the start, so that what is drawn
    // while the battle is set up also follows from it.
    RandomGenerator::initializeAll(GetParam());
    start();
    // Stays the right board through the fevers: the scene shows another one meanwhile and has put
    // this one back when the player is on again.
    PuzzleLayer* board = scene->getPuzzleLayer();
    for (int turn = 0; turn < 12; ++turn) {
        PartyNode::ofBattle()->setCurrentHp(1'000'000'000);  // so does the party
        // Zero to three skills with 0 to 39 frames after each. With a pause of zero two messages
        // meet in the same frame.
        for (int skill = draw(4); skill > 0; --skill) {
            postSkill();
            app.step(draw(40));
        }
        // An assertion and not an expectation, since the tap below makes sense only in the
        // player's turn.
        ASSERT_TRUE(waitFor(StateId::PlayerInput, kLongestTurn))
            << "turn " << turn << ": " << battle().getCurrentStateName();
        // One turn in six goes to a fever. It is left after at most 899 frames, perhaps in the
        // middle, and the wait of the next turn sees it through, with new skills falling into it.
        if (draw(6) == 0) {
            scene->onTapFeverButton(nullptr);
            app.step(draw(900));
            continue;
        }
        // Panels that already move on to another state or are hidden are left out. The pointers
        // are used before another frame runs, so none of them can go stale.
        const std::vector<Block*> blocks = board->getBlockManager()->getBlocks([](Block* block) {
            return block->getCurrentState() == Block::BlockState::Idle && block->isVisible();
        });
        // Without this draw would be called with zero.
        if (blocks.empty()) continue;
        board->releaseTouchedBlock(blocks[static_cast<std::size_t>(draw(static_cast<int>(blocks.size())))]);
        // At most 199 frames, so the skills of the next turn may arrive while panels are still
        // breaking.
        app.step(draw(200));
    }
}

// Range leaves out its end, which makes the seeds 1 to 5. They are written unsigned to match the
// type of the parameter.
INSTANTIATE_TEST_SUITE_P(Seeds, BoardSkillsTest, testing::Range(1u, 6u));

// From the words of the master data to the panels.
class SkillWordsTest : public RunningBattle<BattleSceneBase> {
protected:
    // Takes one effect the whole way: the words become a model, the model a node tree below the
    // current unit, and the unit is told to use it. It returns once the player is on again and the
    // node is gone, so the next effect starts without this one's skill under the unit.
    void useSkill(const std::string& effect) {
        auto* model = static_cast<SkillModelBase*>(SampleBattle::add("UnitSkillModelBase", nullptr));
        model->init(("[effect:" + effect + "]").c_str());
        // Has to agree with the index given to setInvokeSkillIndex below, by which the unit is
        // told which skill to use.
        model->SetValue("skill_index", 1);
        auto* skill = battle().CreateNodeTree(model);
        UnitNode* unit = PartyNode::currentUnit();
        battle().AddChildNow(unit, skill);
        unit->setInvokeSkillIndex(1);
        scene->ExecuteSkill(unit);
        // The skill's own state must be seen first. The player is still on when the skill is asked
        // for, so the wait for PlayerInput alone could be over before anything had happened.
        EXPECT_TRUE(app.stepUntil([&] { return state() == StateId::Skill; }, 300)) << effect;
        EXPECT_TRUE(waitFor(StateId::PlayerInput, 2000)) << effect << ": " << battle().getCurrentStateName();
        battle().DestroyNodeNow(skill);
    }
    // Asks the scene for its board anew at each call and counts the panels there that meet the
    // condition.
    template <class Condition>
    int count(const Condition& condition) {
        return static_cast<int>(scene->getPuzzleLayer()->getBlockManager()->getBlocks(condition).size());
    }
};

// The cases share one board and build on each other, so their order counts. All 46 panels turn
// red, three of them become bombs of value 6, two of those grow by 1 to 7, and then one is set to
// 8. Later a status is laid on the panels and the next case takes it off again.
TEST_F(SkillWordsTest, TheBoardDoesWhatTheySay) {
    models.unit->SetValue("is_skill_multiple", 1);
    start();
    // The panels need this time to fall in; the first case counts on a full board of 46.
    app.stepSeconds(4);
    const auto isOf = [](BlockType type) { return [type](Block* b) { return b->getBlockType() == type; }; };
    const struct {
        const char* effect;
        std::function<bool(Block*)> condition;
        // Both bounds are included. They are equal where the number is certain, while 0 and 46 let
        // through whatever a full board can hold: that case turns the panels blue for the one
        // after it.
        int least, most;
    } cases[] = {
        {"force_change_block, new_block:block_red, target:block_all, animation:change_block",
         [](Block* b) { return b->getBlockAttribute() == BlockAttribute::Red; }, 46, 46},
        {"force_change_block, new_block:crash, target:block_red, count:3, val:6, animation:change_block",
         isOf(BlockType::Bomb), 3, 3},
        {"crash_growth, val:1, count:2", [](Block* b) { return b->data.getBlockValue() == 7; }, 2, 2},
        {"change_crash_panel, index:1, val:8, count:1", [](Block* b) { return b->data.getBlockValue() == 8; },
         1, 1},
        {"exchange_block, block01:crash, block02:red", isOf(BlockType::Normal), 3, 3},
        {"force_change_block, new_block:block_blue, target:block_all, animation:change_block",
         isOf(BlockType::Bomb), 0, 46},
        {"dis_panel, turn:3, target:block_blue", [](Block* b) { return b->data.grayOut; }, 30, 46},
        {"invalidate_dis_panel, turn:3, target:unit_all, block_type:block_blue",
         [](Block* b) { return b->data.grayOut; }, 0, 0},
        {"panel_freeze, target:block_all, count:5, break_count:2",
         [](Block* b) { return b->isFrozenStatus(); }, 5, 5},
        {"releaser", [](Block* b) { return b->isFrozenStatus(); }, 0, 0},
        {"panel_virus, target:block_all, count:4, val:0.1, damage_type:rate",
         [](Block* b) { return b->isVirusStatus(); }, 4, 4},
        {"cure, bad_status:virus", [](Block* b) { return b->isVirusStatus(); }, 0, 0},
    };
    for (const auto& skill : cases) {
        useSkill(skill.effect);
        // Gives changes that go on after the player's turn has begun a second to finish before the
        // panels are counted.
        app.stepSeconds(1);
        const int found = count(skill.condition);
        EXPECT_GE(found, skill.least) << skill.effect;
        EXPECT_LE(found, skill.most) << skill.effect;
        // The log tells of a value that was stored as one type and read as another, which a right
        // count alone would not show.
        EXPECT_FALSE(AppBox::logged("is of another type")) << skill.effect;
    }
}

// Goes through effects whose result is not counted on the board. For these it is enough that the
// turn ends, that both effect layers empty again and that the log has no complaint.
TEST_F(SkillWordsTest, TheBattleGoesOnAndNothingStaysOnTheScreen) {
    Model* enemy = models.area->children()[0]->children()[0]->children()[0];
    for (const char* points : {"hp", "max_hp"}) enemy->SetValue(points, 1'000'000'000LL);
    models.unit->SetValue("is_skill_multiple", 1);
    start();
    app.stepSeconds(4);
    const auto shown = [&] {
        return scene->getEffectLayer()->getChildrenCount() + scene->getAnimationLayer()->getChildrenCount();
    };
    // Taken after the board has settled, because the layers may hold children of their own that
    // belong there throughout.
    const int usual = shown();
    for (const char* effect :
         {"force_change_magnet, target:block_red, count:1, red:1, generate:1, turn:3",
          "change_range_block, new_block:block_green, position:40, value_h:2, value_w:2, block_change:1",
          "charge_panel, turn:5, x:320, y:200, color:blue, val:10, animation:unit",
          "dark, target:unit_all, turn:1, animation:change_block",
          "dimension_shield, turn:1, position:40",
          "dis_panel, turn:1, target:block_green",
          "dis_bomb, turn:1, target:block_green",
          "dis_heart, turn:1",
          "invalidate_dis_panel, target:unit_all, turn:1, block_type:block_green",
          "invalidate_crash_panel, target:unit_all, turn:2, count:11",
          "enhance_block, target:unit_all, block_type:normal, color01:block_red, val:1.5",
          "status_panel, target:unit_all, block_type:normal, color01:block_red, status:heal, val:-0.5",
          "multicolor_chain, target:unit_all, turn:2, color01:block_red, color02:block_blue, "
          "animation:chain_all",
          "panel_break, target:unit_all, turn:2, block_type01:jammer",
          "change_bomb_range, target:unit_all, turn:2, val:1.5",
          "panel_max, target:unit_all, turn:2, val:5",
          "scale_bomb, val:2",
          "cure_block, val:2",
          "ability_lock, target:unit_all, turn:1",
          "remove_enhancement, target:unit_all",
          "laser, type:horizontal, size:80, x:320, y:100",
          "damage_block_break, color:red, block:block_red, val:1",
          "break_block_only, color01:red, count:3",
          "break_attack, target:enemy_all, block:block_all, color:red, count:5, val:1",
          "break_heal_ratio, block:block_all, count:3, val:0.1",
          "break_enchance_unit, block:block_all, count:3, status:attack, val:0.1, turn:1",
          "puzzle_situation, target:enemy_all, block:block_all, count:4, val:1",
          "situation_heal_ratio, block:block_all, val:0.1",
          "situation_enhance_unit, block:block_all, status:attack, val:0.1, turn:1"}) {
        // Puts the party back to 100 before each effect, so that the enemies' blows do not add up
        // over the long list.
        PartyNode::ofBattle()->setCurrentHp(100);
        useSkill(effect);
        // Fewer children than usual are fine too; what counts is that nothing was added for good.
        EXPECT_TRUE(app.stepUntil([&] { return shown() <= usual; }, 300))
            << effect << ": " << shown() - usual;
        EXPECT_FALSE(AppBox::logged("is of another type")) << effect;
        // A misspelt effect would otherwise pass, as one that is ignored leaves nothing on the
        // screen either.
        EXPECT_FALSE(AppBox::logged("Unknown skill effect")) << effect;
    }
}

// Three things are made to appear in the effect layer one after the other: a time bomb that runs
// out, a bomb that is cracked and a change of a panel. isSeen has to follow each of them directly,
// while its effect is still there.
TEST_F(SkillWordsTest, WhatExplodesIsSeenAndLeavesTheScreen) {
    models.unit->SetValue("max_hp", 10000LL);
    models.unit->GetParent()->SetValue("hp", 10000LL);
    start();
    app.stepSeconds(4);
    const int usual = scene->getEffectLayer()->getChildrenCount();
    PuzzleLayer* board = scene->getPuzzleLayer();
    // Rewrites the panel that lies at this point, whichever it is by then. The returned reference
    // keeps the block alive after it has left the board, so that isOnBoard can still be asked.
    const auto turnInto = [&](BlockType type, int value) {
        Block* block = board->findTouchedBlock({320, 100});
        block->data.setType(type);
        block->data.setBlockValue(static_cast<unsigned>(value));
        // The data alone does not change the picture, so it is drawn anew after type and value are
        // set.
        block->updateAppearance();
        return engine::RefPtr<Block>(block);
    };
    // Expects something extra in the layer now and nothing extra three seconds later.
    const auto isSeen = [&] {
        EXPECT_GT(scene->getEffectLayer()->getChildrenCount(), usual);
        app.stepSeconds(3);
        EXPECT_LE(scene->getEffectLayer()->getChildrenCount(), usual);
    };
    const auto bomb = turnInto(BlockType::FixTimeBomb, 3);
    // At zero the bomb is due, and startGimmickAction sets it off without a turn having to pass.
    bomb->data.setCountDown(0);
    board->startGimmickAction();
    EXPECT_TRUE(bomb->isOnBoard()) << "it goes when its explosion has been seen";
    isSeen();
    EXPECT_FALSE(bomb->isOnBoard());
    // The bomb's value is a percentage: 3 percent of 10000 are 300, which leaves 9700.
    EXPECT_EQ(PartyNode::ofBattle()->getCurrentHp(), 9700);

    turnInto(BlockType::Bomb, 6)->crack();
    app.step(3);
    isSeen();

    // The first callback changes the panel, the second reports the end. For an unknown name both
    // come without a picture, so one change is counted straight after the loop, and the known name
    // brings the second while its effect runs.
    int changes = 0, ends = 0;
    for (const char* name : {"change_time_bomb_red", "unknown"}) {
        scene->getEffectLayer()->showBlockChangeEffect(
            name, [&] { ++changes; }, [&] { ++ends; });
    }
    EXPECT_EQ(changes, 1) << "nothing is shown for the unknown one";
    isSeen();
    EXPECT_EQ(changes, 2);
    EXPECT_EQ(ends, 2);
}

// Turn after turn with whatever skills there are: the player is always on again.
#include "Classes/Battle/Common/Record/RandomGenerator.h"
#include "Classes/Battle/Common/Skill/SkillModelBase.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "libs/framework/Battle/Message.h"
#include "tests/battle/view/scene/RunningBattle.h"

#include <random>

using namespace Battle;

namespace {

constexpr int kLongestTurn = 20000;  // frames: a whole board of colour breaks takes its time

class BoardSkillsTest : public RunningBattle<BattleSceneBase>, public testing::WithParamInterface<unsigned> {
protected:
    int draw(int n) { return static_cast<int>(chance() % static_cast<unsigned>(n)); }

    void postSkill() {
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
        const BlockType kind = kPanels[draw(std::size(kPanels))];
        message->SetValue("new_block_type", kind);
        message->SetValue("new_attribute", static_cast<BlockAttribute>(1 + draw(6)));
        // Of time bombs it is a percentage: even a board full of them leaves the party alive.
        message->SetValue("val", static_cast<short>(draw(kind == BlockType::TimeBomb ? 3 : 100)));
        message->SetValue("min_time_count", draw(4));
        message->SetValue("max_time_count", draw(4));
        message->SetValue("block_attribute", 1 + draw(5));
        message->SetValue("create", draw(9) - 4);
        battle().PostMessage(message);
    }

    std::mt19937 chance{GetParam()};
};

}  // namespace

TEST_P(BoardSkillsTest, NoneStopsTheBattle) {
    Model* enemy = models.area->children()[0]->children()[0]->children()[0];
    for (const char* points : {"hp", "max_hp"})
        enemy->SetValue(points, 1'000'000'000LL);  // it outlives all turns
    models.unit->SetValue("max_hp", 1'000'000'000LL);
    for (int key = 0; key < 4; ++key) {
        RandomGenerator::getInstance(static_cast<RandomKey>(key))->initialize(GetParam());
    }
    start();
    PuzzleLayer* board = scene->getPuzzleLayer();
    for (int turn = 0; turn < 12; ++turn) {
        PartyNode::ofBattle()->setCurrentHp(1'000'000'000);  // so does the party
        for (int skill = draw(4); skill > 0; --skill) {
            postSkill();
            app.step(draw(40));
        }
        ASSERT_TRUE(waitFor(StateId::PlayerInput, kLongestTurn))
            << "turn " << turn << ": " << battle().getCurrentStateName();
        if (draw(6) == 0) {
            scene->onTapFeverButton(nullptr);
            app.step(draw(900));
            continue;
        }
        const std::vector<Block*> blocks = board->getBlockManager()->getBlocks([](Block* block) {
            return block->getCurrentState() == Block::BlockState::Idle && block->isVisible();
        });
        if (blocks.empty()) continue;
        board->releaseTouchedBlock(blocks[static_cast<std::size_t>(draw(static_cast<int>(blocks.size())))]);
        app.step(draw(200));
    }
}

INSTANTIATE_TEST_SUITE_P(Seeds, BoardSkillsTest, testing::Range(1u, 6u));

// From the words of the master data to the panels.
class SkillWordsTest : public RunningBattle<BattleSceneBase> {
protected:
    void useSkill(const std::string& effect) {
        auto* model = static_cast<SkillModelBase*>(SampleBattle::add("UnitSkillModelBase", nullptr));
        model->init(("[effect:" + effect + "]").c_str());
        model->SetValue("skill_index", 1);
        auto* skill = battle().CreateNodeTree(model);
        UnitNode* unit = PartyNode::currentUnit();
        battle().AddChildNow(unit, skill);
        unit->setInvokeSkillIndex(1);
        scene->ExecuteSkill(unit);
        EXPECT_TRUE(app.stepUntil([&] { return state() == StateId::Skill; }, 300)) << effect;
        EXPECT_TRUE(waitFor(StateId::PlayerInput, 2000)) << effect << ": " << battle().getCurrentStateName();
        battle().DestroyNodeNow(skill);
    }
    template <class Condition>
    int count(const Condition& condition) {
        return static_cast<int>(scene->getPuzzleLayer()->getBlockManager()->getBlocks(condition).size());
    }
};

TEST_F(SkillWordsTest, TheBoardDoesWhatTheySay) {
    models.unit->SetValue("is_skill_multiple", 1);
    start();
    app.stepSeconds(4);
    const auto isOf = [](BlockType type) { return [type](Block* b) { return b->getBlockType() == type; }; };
    const struct {
        const char* effect;
        std::function<bool(Block*)> condition;
        int least, most;
    } cases[] = {
        {"force_change_block, new_block:block_red, target:block_all, animation:change_block",
         [](Block* b) { return b->getBlockAttribute() == BlockAttribute::Red; }, 46, 46},
        {"force_change_block, new_block:crash, target:block_red, count:3, val:6, animation:change_block",
         isOf(BlockType::Bomb), 3, 3},
        {"change_crash_panel, index:1, val:8, count:1", [](Block* b) { return b->data.getBlockValue() == 8; },
         1, 1},
        {"exchange_block, block01:crash, block02:red", isOf(BlockType::Normal), 3, 3},
        {"force_change_block, new_block:block_blue, target:block_all, animation:change_block",
         isOf(BlockType::Bomb), 0, 46},
        {"panel_freeze, target:block_all, count:5, break_count:2",
         [](Block* b) { return b->isFrozenStatus(); }, 5, 5},
        {"releaser", [](Block* b) { return b->isFrozenStatus(); }, 0, 0},
        {"panel_virus, target:block_all, count:4, val:0.1, damage_type:rate",
         [](Block* b) { return b->isVirusStatus(); }, 4, 4},
        {"cure, bad_status:virus", [](Block* b) { return b->isVirusStatus(); }, 0, 0},
    };
    for (const auto& skill : cases) {
        useSkill(skill.effect);
        const int found = count(skill.condition);
        EXPECT_GE(found, skill.least) << skill.effect;
        EXPECT_LE(found, skill.most) << skill.effect;
        EXPECT_FALSE(AppBox::logged("is of another type")) << skill.effect;
    }
}

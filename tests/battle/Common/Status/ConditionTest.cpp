#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Status/Condition/IEveryTimeCountingCondition.h"
#include "Classes/Battle/Common/Status/Condition/PanelConditions.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionModel.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionNodeBase.h"
#include "Classes/Battle/Common/Status/Hindrance/AbilityLockStatusNode.h"
#include "Classes/Battle/Common/Status/OverTime/PoisonStatusNode.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "tests/battle/Common/Duel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

using Block = std::map<std::string, std::string>;

// Conditions of an ability of unit 1, as its text would make them
struct ConditionTest : testing::Test {
    Duel duel{{{Fighter::Red, 1000, 0, 0}, {Fighter::Blue, 1000, 0, 0}},
              {{Fighter::Green, 1000, 0, 0}, {Fighter::Red, 1000, 0, 0}}};
    StatusConditionManager& battle = *StatusConditionManager::getInstance();

    void SetUp() override {
        for (int i : {1, 2}) duel.unit(i)->viewIndex = i;
        duel.addAbility(duel.unit(1));
    }
    NodeBase* ability() { return duel.unit(1)->GetChildren<AbilitySkillNodeBase>().at(0); }

    StatusConditionNodeBase* make(Block block, NodeBase* parent = nullptr) {
        auto* model = new StatusConditionModel;
        model->initSettingConditionParams();
        model->init(std::move(block));
        auto* condition = attach(model, parent);
        if (condition) condition->addOptionalParam(model);
        return condition;
    }
    // What a stored battle leaves of it
    StatusConditionNodeBase* resume(StatusConditionNodeBase* condition) {
        auto* model = new StatusConditionModel;
        EXPECT_TRUE(model->ReadFromJsonStr(condition->GetModel()->ConvToJsonStr()));
        duel.manager->DestroyNodeNow(condition);
        return attach(model, nullptr);
    }
    StatusConditionNodeBase* attach(Model* model, NodeBase* parent) {
        NodeBase* node = Director::GetInstance()->CreateNodeWithModel(duel.manager.get(), model);
        if (node) duel.manager->AddChildNow(parent ? parent : ability(), node);
        return static_cast<StatusConditionNodeBase*>(node);
    }

    void hit(CharacterNode* by, CharacterNode* on) { battle.onAttackToTarget(by, on); }
    void turn(int total, int floor = 1) { battle.onUpdateBattleTurn(total, static_cast<float>(floor)); }
    static int countOf(StatusConditionNodeBase* condition) {
        return dynamic_cast<IEveryTimeCountingCondition&>(*condition).getTotalCount();
    }
    void tap(std::vector<BurstBlockInfo> panels) { battle.onCrackPanel(panels); }
    static std::vector<BurstBlockInfo> panels(int count, BlockAttribute color,
                                              BlockType type = BlockType::Normal,
                                              BlockType cracker = BlockType::Normal) {
        BurstBlockInfo panel;
        panel.attribute = color;
        panel.blockType = type;
        panel.crackerType = cracker;
        return std::vector<BurstBlockInfo>(static_cast<std::size_t>(count), panel);
    }
};

TEST_F(ConditionTest, FollowTheClock) {
    const struct {
        const char* name;
        Block block;
        const char* holds;  // in the turns 1 to 6, of which 4 begins the second floor of three
    } cases[] = {
        {"every turn", {{"condition", "every_turn"}}, "++++++"},
        {"every third", {{"condition", "every_turn"}, {"each", "3"}}, "+--+--"},
        {"by the floor", {{"condition", "every_turn"}, {"each", "2"}, {"count_type", "floor"}}, "+-++-+"},
        {"floors' first turns", {{"condition", "every_floor"}}, "+--+--"},
        {"every second floor", {{"condition", "every_floor"}, {"each", "2"}}, "+-----"},
        {"one floor", {{"condition", "floor"}, {"index", "2"}}, "---+++"},
        {"no floor", {{"condition", "floor"}}, "------"},
        {"the last floor", {{"condition", "boss_floor"}}, "------"},
        {"a countdown", {{"condition", "turn"}, {"turn", "3"}, {"child", "never"}}, "+++---"},
        {"from the start on", {{"condition", "turn"}}, "++++++"},
    };
    for (const auto& c : cases) {
        const bool hasChild = c.block.count("child");
        StatusConditionNodeBase* condition = make(c.block);
        if (hasChild) make({{"condition", "floor"}}, condition);
        std::string holds;
        for (int i = 1; i <= 6; ++i) {
            battle.onUpdateFloor(i < 4 ? 1 : 2, 3);
            turn(i, i < 4 ? i : i - 3);
            holds += condition->isConditionActive() ? '+' : '-';
            condition->onDecreaseStatusConditionTurn();
        }
        EXPECT_EQ(holds, c.holds) << c.name;
        duel.manager->DestroyNodeNow(condition);
    }
}

TEST_F(ConditionTest, AStoredBattleRemembersSome) {
    const struct {
        Block block;
        bool holdsAfterwards;
    } cases[] = {
        {{{"condition", "every_turn"}}, false},
        {{{"condition", "save_every_turn"}}, true},
        {{{"condition", "save_every_floor"}}, true},
        {{{"condition", "skill_start"}, {"invoker", "2"}}, true},
        {{{"condition", "every_enemy_attack_damage"}, {"extra_turn", "2"}}, true},
        {{{"condition", "enemy_attack_damage"}, {"extra_turn", "1"}}, true},
        {{{"condition", "just_enemy_attack_damage"}}, false},
    };
    for (const auto& c : cases) {
        StatusConditionNodeBase* condition = make(c.block);
        turn(1);
        battle.onSkillInvoke(duel.unit(2));
        hit(duel.enemy(1), duel.unit(1));
        EXPECT_TRUE(condition->isConditionActive()) << c.block.at("condition");
        condition = resume(condition);
        EXPECT_EQ(condition->isConditionActive(), c.holdsAfterwards) << c.block.at("condition");
        duel.manager->DestroyNodeNow(condition);
    }
}

TEST_F(ConditionTest, StackedTurnsGrowUntilTheAbilityIsLocked) {
    auto* stack = make({{"condition", "stack_every_turn"}, {"max_invoke_count", "2"}});
    for (int i = 1; i <= 3; ++i) {
        turn(i);
        EXPECT_EQ(countOf(stack), std::min(i, 2));
        stack->onDecreaseStatusConditionTurn();
        EXPECT_TRUE(stack->isConditionActive());
    }
    dynamic_cast<IEveryTimeCountingCondition&>(*stack).countingConditionReset();  // a turn that doesn't count
    stack = resume(stack);
    stack->onDecreaseStatusConditionTurn();
    EXPECT_EQ(countOf(stack), 2);
    duel.addStatus<AbilityLockStatusNode>(duel.unit(1));
    stack->onDecreaseStatusConditionTurn();
    EXPECT_EQ(countOf(stack), 0);
    EXPECT_FALSE(stack->isConditionActive());
}

TEST_F(ConditionTest, AttacksOfTheUnitAndOnIt) {
    auto* attack = make({{"condition", "unit_attack_target"}, {"color", "enemy_green"}});
    hit(duel.unit(1), duel.enemy(2));
    EXPECT_FALSE(attack->isConditionActive()) << "another colour";
    hit(duel.unit(2), duel.enemy(1));
    EXPECT_FALSE(attack->isConditionActive()) << "another unit";
    hit(duel.unit(1), duel.enemy(1));
    EXPECT_TRUE(attack->isConditionActive());
    battle.onUnitAttackEnd();
    EXPECT_FALSE(attack->isConditionActive());

    auto* hurt = make({{"condition", "enemy_attack_damage"}, {"extra_turn", "1"}});
    auto* hits = make({{"condition", "just_enemy_attack_damage"}, {"max_invoke_count", "2"}});
    auto* window = make({{"condition", "every_enemy_attack_damage"}, {"extra_turn", "2"}});
    hit(duel.enemy(1), duel.unit(2));
    EXPECT_FALSE(hurt->isConditionActive() || hits->isConditionActive() || window->isConditionActive());
    for (int i = 0; i < 3; ++i) hit(duel.enemy(1), duel.unit(1));
    EXPECT_EQ(countOf(hits), 2);
    EXPECT_EQ(countOf(window), 3);

    std::string holds;
    for (int i = 0; i < 4; ++i) {
        for (auto* condition : {hurt, hits, window}) {
            holds += condition->isConditionActive() ? '+' : '-';
            condition->onDecreaseStatusConditionTurn();
        }
        holds += ' ';
    }
    EXPECT_EQ(holds, "+++ +-+ --+ --- ");
}

TEST_F(ConditionTest, PanelsThatTheTapsBreak) {
    const auto red = BlockAttribute::Red, none = BlockAttribute::None;
    const auto normal = BlockType::Normal;
    const struct {
        const char* name;
        Block block;
        const char* holds;
    } cases[] = {
        {"a long chain", {{"condition", "panel_chain"}, {"count", "5"}}, "-+++"},
        {"of two taps in a row",
         {{"condition", "panel_chain"}, {"count", "3"}, {"range", "2"}, {"meet", "2"}},
         "-+++"},
        {"the first tap", {{"condition", "panel_chain"}, {"count", "5"}, {"index", "1"}}, "----"},
        {"jammers have no colour",
         {{"condition", "panel_chain"}, {"count", "1"}, {"type", "jammer"}, {"color", "red"}},
         "----"},
        {"jammers", {{"condition", "panel_chain"}, {"count", "2"}, {"type", "jammer"}}, "---+"},
        {"blasts count in the sum",
         {{"condition", "panel_total"}, {"count", "18"}, {"color", "red"}},
         "--++"},
        {"sum of single taps", {{"condition", "panel_total"}, {"count", "10"}, {"range", "1"}}, "--++"},
    };
    for (const auto& c : cases) {
        StatusConditionNodeBase* condition = make(c.block);
        std::string holds;
        for (const auto& broken :
             {panels(3, red), panels(5, red), panels(10, red, normal, BlockType::CrackBomb),
              panels(2, none, BlockType::Jammer)}) {
            tap(broken);
            holds += condition->isConditionActive() ? '+' : '-';
        }
        EXPECT_EQ(holds, c.holds) << c.name;
        condition->onDecreaseStatusConditionTurn();
        EXPECT_FALSE(condition->isConditionActive()) << c.name;
        duel.manager->DestroyNodeNow(condition);
    }

    auto* every = make({{"condition", "every_panel_chain"}, {"count", "2"}, {"max_invoke_count", "2"}});
    auto uncounted = panels(9, red);
    for (auto& panel : uncounted) panel.burstStatus &= ~BurstBlockInfo::PanelCondition;
    tap(uncounted);
    EXPECT_FALSE(every->isConditionActive());
    for (bool holds : {true, true, false}) {
        tap(panels(2, red));
        EXPECT_EQ(every->isConditionActive(), holds);
    }
    EXPECT_EQ(countOf(every), 2);
}

TEST_F(ConditionTest, TheStateOfTheBattle) {
    duel.area->SetValue("area_id", 7);
    duel.area->SetValue("stage_id", 2);
    duel.party()->setCurrentHp(1000);  // half
    duel.unit(2)->GetModel()->SetValue("tribe_main", "dragon");
    battle.onUpdateFloor(1, 1);
    const struct {
        const char* name;
        Block block;
        bool holds;
    } cases[] = {
        {"always", {{"condition", "always"}}, true},
        {"at the lower bound", {{"condition", "hp_rate"}, {"lower", "50"}}, true},
        {"above it", {{"condition", "hp_rate"}, {"lower", "51"}}, false},
        {"between", {{"condition", "hp_rate"}, {"lower", "0"}, {"upper", "50"}}, true},
        {"too many", {{"condition", "hp_rate"}, {"upper", "49"}}, false},
        {"no bounds", {{"condition", "hp_rate"}}, true},
        {"in front", {{"condition", "active_unit"}}, true},
        {"not second", {{"condition", "index"}, {"index", "2"}}, false},
        {"the quest", {{"condition", "quest_id"}, {"quest", "7"}}, true},
        {"another stage", {{"condition", "quest_id"}, {"quest", "7"}, {"stage", "1"}}, false},
        {"a blue unit", {{"condition", "with_unit"}, {"color", "block_blue"}}, true},
        {"no green one", {{"condition", "with_unit"}, {"color", "block_green"}}, false},
        {"not in front", {{"condition", "with_unit"}, {"color", "block_blue"}, {"index", "1"}}, false},
        {"the last", {{"condition", "with_unit"}, {"color", "block_blue"}, {"index", "5"}}, true},
        {"by its id", {{"condition", "with_unit"}, {"id", "102"}}, true},
        {"nothing but children", {{"logic", "or"}}, true},
    };
    for (const auto& c : cases) {
        StatusConditionNodeBase* condition = make(c.block);
        EXPECT_EQ(condition->isConditionActive(), c.holds) << c.name;
        duel.manager->DestroyNodeNow(condition);
    }
    EXPECT_EQ(make({{"condition", "full_moon"}}), nullptr);
}

TEST_F(ConditionTest, EnemiesAndStatusesThatAreThere) {
    auto* green = make({{"condition", "with_enemy"}, {"color", "enemy_green"}});
    auto* field = make({{"condition", "with_field"}});
    EXPECT_FALSE(green->isConditionActive() || field->isConditionActive());
    duel.addStatus<PoisonStatusNode>(BattleNode::getInstance()->getFieldNode());
    battle.onEnemySkillEnd();
    battle.onUpdateStatusNode();
    EXPECT_TRUE(green->isConditionActive() && field->isConditionActive());
    duel.enemy(1)->damaged(1000, false);
    EXPECT_TRUE(green->isConditionActive()) << "the attack goes on";
    battle.onUnitAttackExit();
    EXPECT_FALSE(green->isConditionActive());
}

TEST_F(ConditionTest, ChildrenByTheirLogic) {
    for (auto [logic, holds] : {std::pair("and", false), {"or", true}, {"not", false}, {"xor", false}}) {
        auto* group = make({{"logic", logic}});
        make({{"condition", "floor"}}, group);
        make({{"condition", "always"}}, group);
        EXPECT_EQ(group->isConditionActive(), holds) << logic;
    }
}

// One that is told of a turn may end another.
struct Destroyer : StatusConditionNodeBase, IEveryTurnConditionNode {
    void onUpdateBattleTurn(int, int) override { GetManager()->DestroyNodeNow(victim); }
    NodeBase* victim = nullptr;
};

TEST_F(ConditionTest, ThoseThatGoDuringAnEventAreNotTold) {
    auto* destroyer = new Destroyer;
    destroyer->bind(duel.manager.get(), nullptr);
    duel.manager->AddChildNow(ability(), destroyer);
    destroyer->victim = make({{"condition", "every_turn"}});
    auto* last = make({{"condition", "every_turn"}});
    turn(1);
    EXPECT_TRUE(last->isConditionActive());
}

}  // namespace

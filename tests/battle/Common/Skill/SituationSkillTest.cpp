// Effects that draw their strength from the numbers on panels
#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakSkillNodeBase.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Barrier/AttributeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/EnhanceStatusNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "tests/battle/Common/Skill/SkillDuel.h"

#include <gtest/gtest.h>

using namespace Battle;
using Names = std::vector<std::string>;

namespace {

struct Table : SkillDuel {
    // All fighters are None and have no defense, so neither color nor defense alters the expected
    // damage. The party starts at its full 900000.
    Table()
        : SkillDuel({{Fighter::None, 450000, 1000, 0}, {Fighter::None, 450000, 1000, 0}},
                    {{Fighter::None, 100000, 2000, 0}, {Fighter::None, 100000, 500, 0}}, 900000) {}

    // The board answers with panels that bear these numbers.
    void useWith(CharacterNode* user, const std::string& text, const std::vector<unsigned>& numbers) {
        // The skill doesn't act at once: it sends a question to the board and waits. The rest of
        // this function plays the board's part.
        ask(user, text);
        // Holds the blocks for as long as the skill works with the plain pointers in picked.
        std::vector<RefPtr<Block>> panels;
        std::vector<Block*> picked;
        for (unsigned number : numbers) {
            BlockData record;
            record.setType(BlockType::Normal);
            record.setBlockValue(number);
            record.setCountDown(1);
            panels.emplace_back(Block::create(nullptr, record));
            picked.push_back(panels.back());
        }
        // The message itself carries the skill to call back. The answer has to come from there,
        // because this test keeps no pointer to the skill.
        last(MessageType::PuzzleSituation)
            ->GetValue<BlockBreakSkillNodeBase*>("skill")
            ->onBlockBreakList(user, static_cast<int>(numbers.size()), picked);
        // The callback leaves further messages behind, and their effects are what the tests
        // measure.
        hearAll();
    }
    void ask(CharacterNode* user, const std::string& text) {
        // Each text gets the same ending, which asks for durable panels, so the cases needn't
        // repeat it.
        const std::string skill = "[effect:" + text + ", block01:durable, count:-1]";
        // useSkill is chosen by the static type of the user, so the cast has to find out first.
        // Whoever isn't a unit must be an enemy.
        if (auto* one = dynamic_cast<UnitNode*>(user)) return useSkill(one, skill);
        useSkill(static_cast<EnemyNode*>(user), skill);
    }
    long long lost() const { return 900000 - party()->getCurrentHp(); }
};

// Here the question alone is checked and no answer is given. The numbered keys block01 and
// ignore01 arrive as lists.
TEST(SituationSkillTest, TheBoardIsAskedAlsoForDurablePanels) {
    Table table;
    table.ask(table.enemy(1), "puzzle_situation, target:unit_all, ignore01:crash");
    const Message* asked = table.last(MessageType::PuzzleSituation);
    EXPECT_EQ(asked->GetValue<Names>("type_list"), Names{"durable"});
    EXPECT_EQ(asked->GetValue<Names>("ignore_list"), Names{"crash"});
    EXPECT_FALSE(asked->GetValue<bool>("invoke_crash"));
}

// Enemy 1 attacks with 2000. Numbers are counted in units of start_count: 5, 10 and 0 make 1 + 2 +
// 0 = 3, so the blow is 2000 * 10 * 3 + 1000 = 61000. Without start_count, 3 counts as 3 when
// val_type is val, but as one panel when it is count. The fixed kind replaces attack with
// base_damage and deals at least 1, even with a minimum of 0.4. The gravity row takes 5 percent of
// 900000 twice.
TEST(SituationSkillTest, NumbersMakeTheBlow) {
    const struct {
        const char* text;
        std::vector<unsigned> numbers;
        long long damage;
    } cases[] = {
        {"puzzle_situation, val:10, min_damage:1000, start_count:5, val_type:val", {5, 10, 0}, 61000},
        {"puzzle_situation, val:10, min_damage:1000, start_count:5, val_type:val", {}, 1000},
        {"puzzle_situation, val:0.1, min_damage:0, val_type:val", {3}, 600},
        {"puzzle_situation, val:0.1, min_damage:0, val_type:count", {3}, 200},
        {"puzzle_situation, val:0.1, min_damage:0", {3}, 0},  // nobody says what counts
        {"puzzle_situation_fix, base_damage:100000, min_damage:1000, start_count:5, val_type:val",
         {5, 10},
         301000},
        {"puzzle_situation_fix, base_damage:100000, min_damage:0.4, start_count:5, val_type:val", {}, 1},
        {"puzzle_situation_gravity, val:0.05, start_count:5, val_type:val", {5, 5}, 90000},
    };
    for (const auto& row : cases) {
        Table table;
        table.useWith(table.enemy(1), std::string(row.text) + ", target:unit_one", row.numbers);
        EXPECT_EQ(table.lost(), row.damage) << row.text;
        // The board waits for an answer, whatever happens.
        EXPECT_EQ(table.count(MessageType::PuzzleSituationEffect), 1) << row.text;
    }
    Table table;
    // One panel with the number 1 and a factor of 1 gives 2000 for each target, so two units make
    // 4000.
    table.useWith(table.enemy(1),
                  "puzzle_situation, target:unit_all, val:1, min_damage:0, val_type:val, "
                  "break_type:situation",
                  {1});
    const Message* shown = table.last(MessageType::PuzzleSituationEffect);
    EXPECT_EQ(shown->GetValue<std::string>("animation"), "parallel");
    EXPECT_EQ(shown->GetValue<std::string>("breakType"), "situation");
    EXPECT_EQ(table.lost(), 4000) << "one hit for each unit";
}

// The same counting as for damage: 5 and 10 make three times 5000, plus the lowest value of 1000.
// The ratio is taken from the maximum, so 10 gives 2 * 10000 + 1000. Fractions are dropped,
// turning 2.9 into 2, and a negative lowest value heals 0 instead of hurting.
TEST(SituationSkillTest, NumbersMakeTheHeal) {
    const struct {
        const char* text;
        std::vector<unsigned> numbers;
        long long heal;
    } cases[] = {
        {"situation_heal_fix, val:5000, lowest_val:1000", {5, 10}, 16000},
        {"situation_heal_fix, val:2.9, lowest_val:0", {5}, 2},
        {"situation_heal_ratio, val:0.1, lowest_val:1000", {10}, 21000},
        {"situation_heal_ratio, val:0.1, lowest_val:-5", {}, 0},
    };
    for (const auto& row : cases) {
        Table table;
        // Leaves 50000 of 100000, enough room that no heal in the table reaches the cap.
        table.enemy(1)->damaged(50000, false);
        table.useWith(table.enemy(1),
                      std::string(row.text) + ", target:enemy_one, start_count:5, val_type:val", row.numbers);
        EXPECT_EQ(table.enemy(1)->getHp(), 50000 + row.heal) << row.text;
        EXPECT_EQ(table.last(MessageType::BlockBreakHeal)->GetValue<long long>("enemy_heal_actual"),
                  row.heal);
    }
}

TEST(SituationSkillTest, NumbersMakeTheStatus) {
    Table table;
    table.useWith(table.enemy(1),
                  "situation_degrade_unit, target:unit_all, status:attack, turn:2, calc:add, "
                  "val:10, lowest_val:200, start_count:5, val_type:val",
                  {5, 10, 0});
    for (int i : {1, 2}) {
        const auto changes = table.unit(i)->GetChildren<EnhanceStatusNode>();
        ASSERT_EQ(changes.size(), 1u);
        // 10 * 3 + 200 = 230, stored as a negative number because the effect weakens. The text
        // itself gives only positive values.
        EXPECT_EQ(changes[0]->GetModel()->GetValue<float>("val"), -230);
        EXPECT_EQ(changes[0]->GetModel()->GetValue<int>("turn"), 2);
    }
    EXPECT_EQ(table.count(MessageType::BlockBreakDegradeUnit), 1);

    // 0.1 * 4 + 0.1 is a reduction of 0.5. With 17 it would be 1.8, which is capped at 1.
    for (const auto& [number, rate] : {std::pair(4u, 0.5f), {17u, 1.0f}}) {
        table.useWith(table.enemy(2),
                      "situation_reduction, target:myself, turn:1, val:0.1, lowest_val:0.1, "
                      "val_type:val",
                      {number});
        const auto barriers = table.enemy(2)->GetChildren<AttributeBarrierStatusNode>();
        // Both rounds use the same table, so the barrier just added is the last one in the list.
        ASSERT_FALSE(barriers.empty());
        EXPECT_FLOAT_EQ(barriers.back()->getReductionRate(), rate);
    }
}

// The texts are described without the ending that ask adds. For an enemy's attack, targeting
// enemies or naming an animation is an error, while a status needs the animation that suits it. A
// share of 0.1 is accepted for healing, but 150 is refused as 100 percent or more.
TEST(SituationSkillTest, Descriptions) {
    const struct {
        const char *text, *asEnemy;
    } cases[] = {
        {"puzzle_situation, target:unit_all", "ロックパネルを吸収して全体攻撃"},
        {"puzzle_situation, target:unit_one, block_color:block_red", "赤のロックパネルを吸収して攻撃"},
        {"puzzle_situation, target:enemy_all",
         "エラー: エネミースキルで利用する場合は、targetにenemyは設定しない"},
        {"puzzle_situation_fix, target:unit_one, animation:damage_one_red01",
         "エラー: エネミースキルでは、アニメーションは使用不可"},
        {"situation_enhance_enemy, target:enemy_all, turn:3, status:attack, animation:enemy_enhance_attack",
         "3ターンロックパネルを吸収して攻撃力UP"},
        {"situation_enhance_enemy, target:enemy_all, turn:3, status:defense, animation:enemy_enhance_attack",
         "エラー: 強化ステータス(防御力)に対応するアニメーションを設定する"},
        {"situation_heal_ratio, target:enemy_one, val:0.1, animation:enemy_heal",
         "ロックパネルを吸収してHPを回復"},
        {"situation_heal_ratio, target:enemy_one, val:150, animation:enemy_heal",
         "エラー: 割合回復で 100% 以上が指定されています"},
        {"situation_reduction, target:enemy_one", ""},
    };
    Table table;
    for (const auto& row : cases) {
        const auto texts = table.describe("[effect:" + std::string(row.text) + "]");
        // Only the unit and enemy texts are compared; the crash text isn't looked at here.
        EXPECT_EQ(texts[0], "U");
        EXPECT_EQ(texts[1], row.asEnemy) << row.text;
    }
}

}  // namespace

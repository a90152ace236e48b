// Effects that grow with the panels that they break
#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakDamageSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakSkillNodeBase.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Enhance/EnhanceStatusNode.h"
#include "tests/battle/Common/Skill/SkillDuel.h"

#include <gtest/gtest.h>

using namespace Battle;
using Names = std::vector<std::string>;

namespace {

// A blow at 1000 attack comes out as exactly power times 1000, because neither side has an
// attribute or a fourth value. With no red fighter at the table, a target such as unit_red finds
// nobody. The enemies' 100000 hit points outlast every blow struck here, and the party starts at
// 5000, so that heals and damage both have room to show.
struct Table : SkillDuel {
    Table()
        : SkillDuel({{Fighter::None, 10000, 1000, 0}, {Fighter::None, 10000, 1000, 0}},
                    {{Fighter::None, 100000, 500, 0}, {Fighter::None, 100000, 500, 0}}, 5000) {
        // The heals below are worked out from this value: 1500 x 0.25 x 4 panels = 1500, before
        // the lowest value is added.
        unit(1)->GetModel()->SetValue("heal", 1500LL);
        unit(1)->GetModel()->SetValue("rarity", 5);
    }

    // The board answers with a number of panels.
    template <class User>
    void breakPanels(User* user, const std::string& text, int panels) {
        useSkill(user, "[effect:" + text + "]");
        const Message* asked = last(MessageType::BlockBreak);
        ASSERT_NE(asked, nullptr) << text;
        asked->GetValue<BlockBreakSkillNodeBase*>("skill")->onBlockBreak(user, panels);
        hearAll();
    }
    // Enemies are numbered from 1. A blow at enemy_one may land on either of them, so the tests
    // add up both losses instead of naming the victim.
    long long lost(int index) const { return 100000 - enemy(index)->getHp(); }
};

// Only the question is checked here, and nobody answers it. The word block_all takes the place of
// normal, and block_nothing in turn takes the place of block_all, so the list keeps one entry in
// those rows. Ordinary words are kept in their order, and "durable" comes last in each ignore list
// although no row asks for it. Without block_status the message says "normal".
TEST(BreakSkillTest, TheBoardIsAskedForPanels) {
    const struct {
        const char* text;
        Names types, ignored;
        const char *color, *status;
    } cases[] = {
        {"block01:normal, block02:block_all", {"block_all"}, {"durable"}, "", "normal"},
        {"block01:block_nothing, block02:block_all, block_status:protect",
         {"block_nothing"},
         {"durable"},
         "",
         "protect"},
        {"block01:crash, block02:jammer, ignore01:magnet, block_color:block_red",
         {"crash", "jammer"},
         {"magnet", "durable"},
         "block_red",
         "normal"},
    };
    for (const auto& row : cases) {
        Table table;
        table.useSkill(table.unit(1),
                       "[effect:break_attack, target:enemy_one, count:3, " + std::string(row.text) + "]");
        const Message* asked = table.last(MessageType::BlockBreak);
        EXPECT_EQ(asked->GetValue<Names>("type_list"), row.types) << row.text;
        EXPECT_EQ(asked->GetValue<Names>("ignore_list"), row.ignored) << row.text;
        EXPECT_EQ(asked->GetValue<std::string>("block_color"), row.color) << row.text;
        EXPECT_EQ(asked->GetValue<std::string>("block_status"), row.status) << row.text;
        EXPECT_EQ(asked->GetValue<int>("count"), 3);
        EXPECT_TRUE(asked->GetValue<bool>("invoke_crash"));
    }
}

// The power is val times the panels, plus lowest_val. With 1000 attack, four panels at 0.5 make
// 2000, and the lowest value brings it to 2100; with no panels the 100 remains. The fixed kind
// leaves attack out: 150 x 3 = 450. Its last row comes to 0 and still takes 1 hit point.
TEST(BreakSkillTest, EachPanelAddsToTheBlow) {
    const struct {
        const char* text;
        int panels;
        long long damage;
    } cases[] = {
        {"break_attack, target:enemy_one, block01:block_all, val:0.5, lowest_val:100", 4, 2100},
        {"break_attack, target:enemy_one, block01:block_all, val:0.5, lowest_val:100", 0, 100},
        {"break_attack_fix, target:enemy_one, block01:block_all, val:150, lowest_val:0", 3, 450},
        {"break_attack_fix, target:enemy_one, block01:block_all, val:150, lowest_val:0", 0, 1},
    };
    for (const auto& row : cases) {
        Table table;
        table.breakPanels(table.unit(1), row.text, row.panels);
        EXPECT_EQ(table.lost(1) + table.lost(2), row.damage) << row.text;
        // The effect message repeats the panel count and the kinds asked for, even when the count
        // is 0, so it has to be posted for a blow without panels as well.
        const Message* shown = table.last(MessageType::BlockBreakAttackEffect);
        ASSERT_NE(shown, nullptr);
        EXPECT_EQ(shown->GetValue<int>("count"), row.panels);
        EXPECT_EQ(shown->GetValue<Names>("type_list"), Names{"block_all"});
    }
    Table table;
    table.breakPanels(table.enemy(1),
                      "break_attack, target:unit_all, block01:block_all, val:0.1, lowest_val:0", 2);
    // Both units are hit, and both losses come out of the one party total: 500 attack x 0.1 x 2
    // panels = 100 for each unit, 200 together.
    EXPECT_EQ(table.party()->getCurrentHp(), 5000 - 200);
    EXPECT_EQ(table.last(MessageType::PuzzleSituationAttackEffect)->GetValue<std::string>("animation"),
              "parallel");
}

// Ratio heals start from the unit's heal value, fixed ones from val alone. A level-up of 20 raises
// the part that comes from the panels by 20 percent: 150 x 6 = 900 becomes 1080. It leaves
// lowest_val as it is, so the row with no panels heals 70 and not 84.
TEST(BreakSkillTest, EachPanelAddsToTheHeal) {
    const struct {
        const char* text;
        int panels, levelUp;
        long long heal;
    } cases[] = {
        {"break_heal_ratio, block01:block_all, val:0.25, lowest_val:100", 4, 0, 1600},
        {"break_heal_ratio, block01:block_all, val:0.02, lowest_val:100", 10, 0, 399},  // in single precision
        {"break_heal_fix, block01:block_all, val:150, lowest_val:0", 6, 20, 1080},
        {"break_heal_fix, block01:block_all, val:150, lowest_val:70", 0, 20, 70},
    };
    for (const auto& row : cases) {
        Table table;
        // The level-up goes in as the third argument of useSkill, which breakPanels has no way to
        // pass on, so the answer is given by hand below.
        table.useSkill(table.unit(1), "[effect:" + std::string(row.text) + "]", row.levelUp);
        table.last(MessageType::BlockBreak)
            ->GetValue<BlockBreakSkillNodeBase*>("skill")
            ->onBlockBreak(table.unit(1), row.panels);
        EXPECT_EQ(table.party()->getCurrentHp(), 5000 + row.heal) << row.text;
    }
    Table table;
    // One enemy lacks 1200 hit points and the other is full. The heal of 5000 therefore counts as
    // 1200 in all, since it can't go past the maximum, but both enemies still get an entry in
    // damage_info.
    table.enemy(1)->damaged(1200, false);
    table.breakPanels(table.enemy(2),
                      "break_heal_fix, target:enemy_all, block01:block_all, val:5000, lowest_val:0", 1);
    const Message* shown = table.last(MessageType::BlockBreakHeal);
    EXPECT_EQ(shown->GetValue<long long>("enemy_heal_actual"), 1200);
    EXPECT_EQ(shown->GetValue<std::vector<DamageInfo>>("damage_info").size(), 2u);
}

// The same table serves all three skills, so the message counts run on from one step to the next.
// Eight panels at 0.05 make 0.4, and with the lowest 0.1 the attack of 1000 rises by half to 1500.
TEST(BreakSkillTest, EachPanelAddsToTheChange) {
    Table table;
    table.breakPanels(
        table.unit(1),
        "break_enchance_unit, target:unit_all, block01:block_all, status:attack, turn:3, val:0.05, "
        "lowest_val:0.1, calc:mul",
        8);
    for (int i : {1, 2}) EXPECT_EQ(table.unit(i)->getAttack(), 1500);
    EXPECT_EQ(table.count(MessageType::BlockBreakEnhance), 1);
    table.breakPanels(
        table.unit(1),
        "break_degrade_enemy, target:enemy_one, block01:block_all, status:attack, turn:3, val:0.02, "
        "lowest_val:0",
        10);
    // Ten panels at 0.02 take a fifth from one enemy, 500 to 400, while the other keeps 500. The
    // sum is 900 whichever of them was chosen.
    EXPECT_EQ(table.enemy(1)->getAttack() + table.enemy(2)->getAttack(), 900);
    EXPECT_EQ(table.count(MessageType::BlockBreakDegradeEnemy), 1);
    // The board waits for the answer, whoever is there.
    table.breakPanels(table.unit(1), "break_enchance_unit, target:unit_red, block01:block_all, status:attack",
                      1);
    EXPECT_EQ(table.count(MessageType::BlockBreakEnhance), 2);
}

TEST(BreakSkillTest, AColorIsBrokenWhole) {
    // The first pair fixes the element type, which lets the second be a bare brace. Ten panels
    // give 1000 x 0.3 x 10 = 3000, and none still gives the smallest blow of 1.
    for (const auto& [panels, damage] : {std::pair(10, 3000LL), {0, 1LL}}) {
        Table table;
        table.useSkill(table.unit(1),
                       "[effect:damage_block_break, target:enemy_one, color:blue, block_color:yellow, "
                       "val:0.3]");
        const Message* asked = table.last(MessageType::BlockBreakDamage);
        EXPECT_EQ(asked->GetValue<int>("attribute"), 3);
        EXPECT_EQ(asked->GetValue<int>("block_attribute"), 4);
        // This node is no BlockBreakSkillNodeBase, and its onBlockBreak takes the number alone,
        // without the user. That is why breakPanels can't be used here.
        asked->GetValue<BlockBreakDamageSkillNode*>("skill")->onBlockBreak(panels);
        EXPECT_EQ(table.lost(1) + table.lost(2), damage);
    }
}

TEST(BreakSkillTest, Descriptions) {
    // A null pointer means that the row makes no claim about that side. "U" and "E" stand for the
    // full sentences which say that units or enemies can't have the effect.
    const struct {
        const char *text, *asUnit, *asEnemy;
    } cases[] = {
        {"[effect:break_attack_fix, target:enemy_one, block01:block_red, val:150, lowest_val:200]",
         "1体に200ダメージ(赤パネルを吸収し効果150UP)",
         "エラー: エネミースキルを利用する場合、targetは必ずプレイヤーを対象"},
        {"[effect:break_attack, target:unit_one, block01:block_red, val:1]",
         "エラー: ユニットスキルを利用する場合、targetは必ずエネミーを対象", "赤パネルを吸収して攻撃"},
        {"[effect:break_attack, target:unit_all, block01:block_nothing, block_status:protect, val:1]",
         "エラー: ユニットスキルを利用する場合、targetは必ずエネミーを対象",
         "プロテクト状態のパネルを吸収して全体攻撃"},
        {"[effect:break_enchance_unit, target:unit_all, turn:3, status:attack, calc:mul, lowest_val:0.5, "
         "val:0.1, "
         "block01:block_red]",
         "3ターン全ユニットの攻撃力50%UP(赤パネルを吸収し効果10%×パネル破壊数UP)", "E"},
        {"[effect:break_enchance_enemy, target:enemy_all, turn:2, status:defense, block01:block_red]", "U",
         "2ターン赤パネルを吸収して防御力UP"},
        {"[effect:break_heal_fix, block01:block_red, val:100, lowest_val:500]",
         "HP500回復(赤パネルを1個吸収する毎にHP100回復)", "エラー: ユニットスキルのアニメーションは使用不可"},
        {"[effect:break_heal_ratio, block01:block_blue, val:0.15]", "HP回復(青パネルを吸収し効果中UP)",
         nullptr},
        {"[effect:break_block_only, count:3, color01:block_red]", "赤パネルを全て除去", "赤パネルを破壊"},
        {"[effect:crash_growth, count:0, val:5]", "CP特大強化", "Cパネル強化(サイズ:+5)"},
        {"[effect:crash_growth, count:0, val:-3]", nullptr, "Cパネル縮小(サイズ:-3)"},
        {"[effect:scale_bomb, count:0, val:1]", "ボムを強化", "ボムパネル強化"},
    };
    Table table;
    for (const auto& row : cases) {
        // One node gives the text for both sides, the unit's first and the enemy's second, so
        // every row can be added to unit 1. Nothing is invoked, which is why a single table is
        // enough.
        auto texts = table.addSkill<UnitSkillNodeBase>(table.unit(1), row.text)->getDescription();
        for (std::string& text : texts) {
            if (text == "エラー: ユニットスキルの利用不可") text = "U";
            if (text == "エラー: エネミースキルの利用不可") text = "E";
        }
        if (row.asUnit) {
            EXPECT_EQ(texts[0], row.asUnit) << row.text;
        }
        if (row.asEnemy) {
            EXPECT_EQ(texts[1], row.asEnemy) << row.text;
        }
    }
}

}  // namespace

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Enhance/BreakCountEnhanceStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/EnhanceStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/DelayStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/SleepStatusNode.h"
#include "Classes/Battle/Common/Status/Look/SetBackgroundStatusNode.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Status/Tolerance/ToleranceSkillTurnDelayStatusNode.h"
#include "tests/battle/Common/Skill/SkillDuel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

// Two units, the first of which acts, and two enemies
struct Arena : SkillDuel {
    Arena()
        : SkillDuel({{Fighter::Red, 3000, 100, 0}, {Fighter::Blue, 3000, 100, 0}},
                    {{Fighter::Green, 1000, 100, 0}, {Fighter::Red, 1000, 100, 0}}, 3000) {
        for (int i : {1, 2}) unit(i)->GetModel()->SetValue("max_skill_point", 20);
    }
    // By a unit, or by an enemy when it begins with "!"
    void use(std::string text) {
        if (text[0] == '!') {
            useSkill(enemy(1), "[" + text.substr(1) + "]");
        } else {
            useSkill(unit(1), "[" + text + "]");
        }
    }
    // "u1 sleep 3, e2 ...": who has which status, and a value of it
    std::string statuses(const char* key = "turn") const {
        std::string all;
        auto add = [&](const std::string& who, const NodeBase* holder) {
            for (auto* status : holder->GetChildren<StatusNodeBase>()) {
                all += (all.empty() ? "" : ", ") + who + " " + status->getEffect() + " " +
                       status->GetModel()->GetParam(key)->GetValueAsString();
            }
        };
        for (int i : {1, 2}) add("u" + std::to_string(i), unit(i));
        for (int i : {1, 2}) add("e" + std::to_string(i), enemy(i));
        add("party", party());
        add("field", battleField());
        return all;
    }
};

TEST(StatusSkillTest, EffectsPutTheirStatusesOnTheirTargets) {
    const struct {
        const char *text, *key, *statuses;
        int message;
    } cases[] = {
        {"!effect:barrier_attack_skill_color, target:myself, color:red, option:guard, val:0.5, turn:3",
         "target", "e1 barrier_attack_skill_color red", MessageType::EnemyToEnemyEnhance},
        {"!effect:barrier_attack_skill_common, target:enemy_all, barrier_target:unit_red/unit_blue, "
         "option:invalid, turn:3",
         "invoke_condition",
         "e1 barrier_attack_skill_common unit_red/unit_blue, e2 barrier_attack_skill_common "
         "unit_red/unit_blue",
         MessageType::EnemyToEnemyEnhance},
        {"effect:barrier_attack_skill_color, target:enemy_all, color:red, option:guard, turn:3", "turn", "",
         0},
        {"effect:break_count_enhance_unit, target:myself, turn:-1, status:attack, val:0, count01:10, "
         "val01:1000, "
         "count02:20, val02:2000, count04:1, val04:1",
         "break_counts", "u1 break_count_enhance_unit 10,20", MessageType::SkillPointCharge},
        {"!effect:ability_lock, target:unit_all, turn:2", "turn", "u1 ability_lock 2, u2 ability_lock 2",
         MessageType::AbilityLock},
        {"!effect:change_attribute, target:myself, turn:3, color:blue", "attribute", "e1 change_attribute 3",
         MessageType::EnemyToEnemyEnhance},
        {"effect:damage_up, target:unit_blue, turn:2, val:1.5, type01:attack, type02:all, type03:gravity",
         "status", "u2 damage_up all, u2 damage_up gravity", 0},
        {"effect:field_damage_up, target:unit_red, turn:2, val:1.5, type01:attack, name:red_field", "target",
         "field field_damage_up unit_red", MessageType::FieldEnchant},
        {"effect:damage_barrier, target:unit_all, turn:2, val:2500.7", "count",
         "u1 damage_barrier 2500, u2 damage_barrier 2500", MessageType::DamageBarrier},
        {"effect:change_bomb_range, turn:2, val:1.5, rate:1", "val",
         "u1 change_bomb_range 1.500000, u2 change_bomb_range 1.500000", MessageType::ChangeBombRange},
        {"effect:change_bomb_range, turn:2, val:1.5, rate:0.41", "turn", "", 0},  // the first draw is 41
        {"effect:panel_max, target:myself, turn:2, val:4", "val", "u1 panel_max 4.000000",
         MessageType::ChangePanelMax},
        {"effect:counter, target:myself, turn:2, val:1.5", "val", "u1 counter 1.500000",
         MessageType::SkillPointCharge},
        {"effect:counter_new, target:unit_all, turn:2, val:1, invoke_condition:enemy_all, "
         "counter_target:attacker",
         "index", "u1 counter_new 1, u2 counter_new 1", MessageType::SkillPointCharge},
        {"!effect:invalidate_change_block, target:unit_one, turn:2, block_type01:block_red, "
         "block_type02:jammer",
         "block_type", "u1 invalidate_change_block block_red, u1 invalidate_change_block jammer",
         MessageType::EnemyToUnitEnhance},
        {"effect:invalidate_dis_panel, target:myself, turn:2, block_type:block_green", "block_type",
         "u1 invalidate_dis_panel block_green", MessageType::InvalidateDisPanel},
        {"effect:provocation, target:myself, turn:2, rate:0.5", "rate", "u1 provocation 0.500000",
         MessageType::SkillPointCharge},
        {"effect:tolerance, target:, turn:3, count:-1, tolerance_effect:all", "target",
         "u1 tolerance hungup, u1 tolerance sleep, u1 tolerance virus, u1 tolerance poison, u1 tolerance "
         "hacking, "
         "u2 tolerance virus, u2 tolerance poison",
         MessageType::SkillPointCharge},
        {"!effect:tolerance_delay, target:enemy_all, turn:3, count:2", "val",
         "e1 tolerance_delay 2.000000, e2 tolerance_delay 2.000000", MessageType::ToleranceDelay},
        {"effect:tolerance_skill_turn_delay, target:, turn:3, rate:0.5", "rate",
         "u1 tolerance_skill_turn_delay 0.500000, u2 tolerance_skill_turn_delay 0.500000",
         MessageType::ToleranceSkillTurnDelay},
        {"effect:enhance_fever_status, fix_val:300, val:1", "count", "party enhance_fever_status 300", 0},
        {"effect:change_fever_ui, type:nirra", "option", "u1 change_fever_ui nirra", 0},
        {"effect:freq_sp_turn, target:myself, turn:2, count:-7", "count", "u1 freq_sp_turn -1",
         MessageType::SkillPointCharge},
        {"effect:enhance_sp_boost, target:unit_all, count:2", "count",
         "u1 enhance_sp_boost 2, u2 enhance_sp_boost 2", MessageType::SkillPointCharge},
        {"effect:enhance_sp_boost, target:unit_all, count:0", "count", "", 0},
        {"effect:set_background, turn:-1, background_id:3, switching_mode:go_back, duration:1", "index",
         "party set_background 3", MessageType::ChangeBackground},
        {"!effect:play_bgm, turn:-1, bgm_path:BGM/BattleBoss0000, fade_mode:cross_fade, fade_time:25", "val",
         "party play_bgm 10.000000", 0},
    };
    for (const auto& row : cases) {
        Arena arena;
        arena.use(row.text);
        EXPECT_EQ(arena.statuses(row.key), row.statuses) << row.text;
        if (row.message != 0) {
            EXPECT_GT(arena.count(row.message), 0) << row.text;
        }
    }
}

TEST(StatusSkillTest, RemovingTakesWhatSkillsGave) {
    const struct {
        const char *text, *left;
    } cases[] = {
        {"target_effect:all", "u1 guts 1, u2 sleep 2"},
        {"target_effect:enhance", "u1 sleep 1, u1 guts 1, u2 sleep 2"},
        {"target_effect:enhance, target_type:debuff",
         "u1 enhance 1, u1 sleep 1, u1 guts 1, u2 sleep 2, party enhance 1"},
        {"target_effect:enhance, status:heal",
         "u1 enhance 1, u1 sleep 1, u1 guts 1, u2 sleep 2, party enhance 1"},
    };
    for (const auto& row : cases) {
        Arena arena;
        arena.addStatus<EnhanceStatusNode>(arena.unit(1), "effect", "enhance", "status", "attack", "val",
                                           0.5f);
        arena.addStatus<SleepStatusNode>(arena.unit(1), "effect", "sleep");
        arena.addStatus<StatusNodeBase>(arena.unit(1), "effect", "guts");
        arena.addStatus<SleepStatusNode>(arena.unit(2), "effect", "sleep", "skill_kind_type", 2);
        arena.addStatus<EnhanceStatusNode>(arena.party(), "effect", "enhance", "status", "attack", "val",
                                           0.5f);
        arena.use("!effect:remove_enhancement, target:unit_all, " + std::string(row.text));
        EXPECT_EQ(arena.statuses("skill_kind_type"), row.left) << row.text;
        EXPECT_EQ(arena.count(MessageType::RemoveEnhancement), 1);
    }
}

TEST(StatusSkillTest, OneDrawTakesAStatusFromEachCharacter) {
    Arena arena;
    for (int i : {1, 2}) {
        for (const char* value : {"attack", "heal"}) {
            arena.addStatus<EnhanceStatusNode>(arena.unit(i), "effect", "enhance", "status", value, "val",
                                               0.5f);
        }
    }
    arena.use("!effect:remove_enhancement, target:unit_all, target_effect:all, count:1");
    for (int i : {1, 2}) EXPECT_EQ(arena.unit(i)->GetChildren<StatusNodeBase>().size(), 1u);
    EXPECT_EQ(arena.draws(RandomKey::Battle), 3);
}

TEST(StatusSkillTest, TheFeversGaugeFillsAndDrains) {
    const struct {
        const char* text;
        int before, points, level;
    } cases[] = {
        {"effect:enhance_fever, val:250", 0, 3, 1},        {"effect:degrade_fever, val:1000", 7, 0, 1},
        {"effect:enhance_fever, fix_val:-5", 3, 1, 1},     {"effect:enhance_fever, level:2", 4, 0, 3},
        {"effect:enhance_fever, animation:none", 4, 4, 1},
    };
    for (const auto& row : cases) {
        Arena arena;
        auto* battle = BattleNode::getInstance();
        battle->setFeverLevel(1);
        battle->setFeverGaugeLevel(1);
        battle->setFeverPoint(row.before, false);
        arena.use(row.text);
        EXPECT_EQ(battle->getFeverPoint(), row.points) << row.text;
        EXPECT_EQ(battle->getFeverLevel(), row.level) << row.text;
        EXPECT_EQ(arena.count(MessageType::FeverGaugeChange), 1) << row.text;
    }
    Arena arena;
    arena.begin(StateId::FeverAttack);
    BattleNode::getInstance()->setFeverGaugeLevel(1);
    BattleNode::getInstance()->setFeverPoint(0, false);
    arena.addSkill<BombSkillNodeBase>(arena.unit(1), "[effect:enhance_fever, val:250]")
        ->invokeFever(arena.unit(1), 2, 1, 3);
    EXPECT_EQ(BattleNode::getInstance()->getFeverPoint(), 2);
}

TEST(StatusSkillTest, SkillGaugesMove) {
    Arena arena;
    auto points = [&] {
        return std::make_pair(arena.unit(1)->GetModel()->GetValue<int>("skill_point"),
                              arena.unit(2)->GetModel()->GetValue<int>("skill_point"));
    };
    arena.use("effect:sp_boost, target:unit_all, val:3, animation:sp_boost_one02");
    EXPECT_EQ(points(), std::make_pair(0, 3)) << "not its own";
    arena.use("effect:sp_boost, target:myself, val:99, animation:sp_boost_one02");
    EXPECT_EQ(points(), std::make_pair(20, 3));
    arena.use("effect:sp_boost, target:unit_all, val:2147483647, animation:sp_boost_one02");
    arena.unit(1)->addSkillPoint(2147483647, false);
    EXPECT_EQ(points(), std::make_pair(20, 20)) << "as much as there is room for";
    arena.use("!effect:fix_speed, target:unit_all, turn:1");
    EXPECT_EQ(points(), std::make_pair(1, 1));

    arena.addStatus<DelayStatusNode>(arena.enemy(1), "effect", "enhance");
    arena.use("!effect:fix_speed, target:myself, turn:2");
    EXPECT_EQ(arena.statuses(), "");
    EXPECT_EQ(arena.enemy(1)->getTurn(), 2);
}

TEST(StatusSkillTest, SkillsAreSetBackUnlessThatIsWithstood) {
    const struct {
        const char *text, *amounts;
        int draws;
    } cases[] = {
        {"val:-2, animation:skill_turn_delay_yellow", "-2 0 ", 1},
        {"val:-2, animation:skill_turn_delay_red", "-2 -2 ", 0},
        {"val_1:2, val_2:2, animation:skill_turn_delay_red", "-2 -2 ", 2},
    };
    for (const auto& row : cases) {
        Arena arena;
        arena.addStatus<ToleranceSkillTurnDelayStatusNode>(arena.unit(2), "rate", 1.0f);
        arena.use("!effect:skill_turn_delay, target:unit_all, type:zero_limit, " + std::string(row.text));
        std::string amounts;
        for (const DamageInfo& record :
             arena.last(MessageType::SkillTurnDelay)->GetValue<std::vector<DamageInfo>>("damage_info")) {
            amounts += std::to_string(record.value) + " ";
            EXPECT_EQ(record.damageType, 8);
        }
        EXPECT_EQ(amounts, row.amounts) << row.text;
        EXPECT_EQ(arena.draws(RandomKey::Roulette), row.draws) << row.text;
    }
}

TEST(StatusSkillTest, WhatAnEnemyPutsOnInItsPhaseLosesNoTurnThere) {
    for (auto [phase, left] :
         {std::pair(StateId::EnemyStartAttack, "u1 sleep 2"), {StateId::Skill, "u1 sleep 1"}}) {
        Arena arena;
        arena.enemy(1)->setTurn(1, false);
        BattleNode::getInstance()->getAreaNode()->getCurrentFloor()->onDecreaseEnemyTurn();
        arena.begin(phase);
        arena.use("!effect:sleep, target:unit_index_1, turn:2, rate:1");
        arena.enter(StateId::DecreaseStatusTurn);
        EXPECT_EQ(arena.statuses(), left);
    }
}

TEST(StatusSkillTest, AToleranceGoesWithTheLastThatItKeptOff) {
    Arena arena;
    arena.giveStatus(arena.unit(1), "tolerance", "target", "sleep", "turn", 9, "val", 2.0f);
    for (const char* left : {"u1 tolerance 9", "", "u1 sleep 3"}) {
        arena.use("!effect:sleep, target:unit_index_1, turn:3, rate:1");
        EXPECT_EQ(arena.statuses(), left);
    }
}

TEST(StatusSkillTest, BrokenPanelsMakeStronger) {
    const struct {
        const char* check;
        std::vector<int> taps;
        float value;
    } cases[] = {{"total", {2}, 1.1f},
                 {"total", {2, 2}, 1.2f},
                 {"max", {2, 2}, 1.1f},
                 {"max", {7, 1}, 1.5f},
                 {"", {7}, 1.1f}};
    for (const auto& row : cases) {
        Arena arena;
        auto* status = arena.addStatus<BreakCountEnhanceStatusNode>(
            arena.unit(1), "val", 1.1f, "break_counts", "3,6", "break_vals", "1.2,1.5", "break_check_type",
            row.check, "break_target_color", "block_red,block_blue", "turn", 5);
        for (int count : row.taps) {
            BurstBlockInfo red, green;
            red.attribute = BlockAttribute::Red;
            green.attribute = BlockAttribute::Green;
            std::vector<BurstBlockInfo> records(static_cast<std::size_t>(count), red);
            records.resize(records.size() + 9, green);
            status->addBurstInfo(records);
        }
        EXPECT_EQ(status->getEnhanceVal(), row.value) << row.check;
        status->updateStatusTurn();
        EXPECT_EQ(status->getEnhanceVal(), 1.1f);
    }
}

TEST(StatusSkillTest, DescriptionsTellWhatAnEffectDoes) {
    const struct {
        const char* text;
        std::vector<std::string> descriptions;
    } cases[] = {
        {"[effect:barrier_attack_skill_tribe, tribe:dragon, option:guard, val:0.5, turn:3]",
         {"U", "3ターン種族ドラゴンユニットのスキルによる直接ダメージを50%軽減", "C"}},
        {"[effect:ability_lock, target:unit_all, turn:-1]", {"U", "全ユニットにアビリティ無効", "C"}},
        {"[effect:change_attribute, turn:2, color:blue]", {"U", "2ターン青属性に変化", "C"}},
        {"[effect:damage_up, target:enemy_all, turn:3, val:0.8, type01:attack]",
         {"エラー: 必ずダメージUP時にのみ設定する(ダメージDOWNは設定しない)",
          "3ターン敵全体の与えるダメージ20%DOWN", "C"}},
        {"[effect:damage_up, target:unit_all, turn:3, val:1.5, type01:attack, type02:skill]",
         {"全ユニットの通常攻撃・スキルの威力をUP", "エラー: 不適切なパラメータ値 [unit_all] を設定", "C"}},
        {"[effect:damage_barrier, target:myself, val:500]", {"自身にバリア500展開", "E", "C"}},
        {"[effect:change_bomb_range, target:unit_all, turn:-1, val:1.6]",
         {"解除されるまで全ユニットにボムの爆風特大強化", "ボムの爆風を60%UP", "C"}},
        {"[effect:panel_max, turn:2, val:0]", {"2ターンパネル上限DOWN", "2ターンパネル上限DOWN", "C"}},
        {"[effect:counter_new, target:myself, turn:3, val:2, counter_target:attacker]",
         {"3ターン自身に攻撃力の2倍カウンター付与", "3ターン攻撃をカウンター", "C"}},
        {"[effect:invalidate_change_block, turn:2, block_type01:jammer]",
         {"U", "2ターンお邪魔パネルへの変換禁止", "C"}},
        {"[effect:provocation, turn:-1]", {"解除されるまでインサイト", "E", "C"}},
        {"[effect:tolerance, turn:-1, count:2, tolerance_effect:virus]",
         {"2回までウィルス無効付与", "エラー: ターンを指定する場合は、count = -1に設定すること", "C"}},
        {"[effect:remove_enhancement, target_effect:enhance, target_type:buff]",
         {"U", "ステータスUPのプラス効果を解除", "C"}},
        {"[effect:remove_enhancement, target_effect:enhance_block, status:block_red, target_type:buff]",
         {"U", "赤パネル強化の効果を解除", "C"}},
        {"[effect:enhance_fever, val:150]",
         {"フィーバーゲージを15%UP", "フィーバーゲージ増加", "フィーバーゲージを15%UP"}},
        {"[effect:enhance_fever, level:2]", {"フィーバーレベルを2UP", "フィーバーレベル増加", "C"}},
        {"[effect:enhance_fever_status, fix_val:300]",
         {"フィーバーゲージを300UP", "フィーバーゲージ増加", "フィーバーゲージを300UP"}},
        {"[effect:sp_boost, target:unit_all, val:99]",
         {"全ユニットのスキルターン99短縮", "全ユニットのスキルターンMAX！", "C"}},
        {"[effect:enhance_sp_boost, target:myself, count:1]", {"自身のスキルターン1短縮", "E", "C"}},
        {"[effect:set_background, turn:-1, background_id:3]",
         {"背景をID:3に変更する", "背景をID:3に変更する", "C"}},
    };
    Arena arena;
    for (const auto& row : cases) EXPECT_EQ(arena.describe(row.text), row.descriptions) << row.text;
}

}  // namespace

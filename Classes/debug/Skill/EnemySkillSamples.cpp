// Skills for enemies.
#include "Classes/debug/Skill/SkillSamples.h"

namespace Battle {
namespace {

// Here unit_one and unit_all mean the party's side, and enemy_all the side of the enemy using the
// skill. By the names, val has no single unit: in critical it multiplies attack (100 is x100), in
// damage_hp it is a share of HP (0.5), in damage_gravity 0.5 is 50% damage, and in
// damage_fix_absolute 3000 is the damage itself. In charge it is what is added to the normal
// strength, so val:2 is called three times: 1 + 2 = 3. For critical and spread, the entry with
// color:none is the attributeless twin of the one before it. Check the effect before copying a
// number to another.
const std::vector<SkillSample> kAttack{
    {"連続攻撃(5回,攻撃力x1)", "[effect:rush, count:5, val:1]"},
    {"連続攻撃(無属性,3回,攻撃力x1)", "[effect:rush, count:5, val:1, color:none]"},
    {"クリティカル(攻撃力x100)", "[effect:critical, val:100, animation:enemy_critical]"},
    {"クリティカル(無属性,攻撃力x100)", "[effect:critical, val:100, color:none, animation:enemy_critical]"},
    {"全体攻撃(攻撃力x1)", "[effect:spread, val:1]"},
    {"全体攻撃(無属性,攻撃力x1)", "[effect:spread, val:1, color:none]"},
    {"チャージ(次の攻撃が威力3倍)", "[effect:charge, status:attack, val:2, animation:enemy_charge]"},
    {"自爆(攻撃力x100)", "[effect:kamikaze, val:100]"},
    {"HP比例攻撃(単体,赤,HPx0.5)", "[effect:damage_hp, target:unit_one, color:red, val:0.5]"},
    {"完全固定攻撃(単体,赤,ダメージ3000)",
     "[effect:damage_fix_absolute, target:unit_one, color:red, val:3000]"},
    {"割合ダメージ攻撃(50％ダメージ)", "[effect:damage_gravity, val:0.5, animation:fevergauge_down]"},
    {"状態異常攻撃(単体,x1.5,3T,100%ウィルス)",
     "[effect:damage_abnormal, target:unit_one, val:1.5, turn:3, status:virus, rate:1, val_abnormal:0.5, "
     "animation:enemy_virus]"},
    {"属性キラー攻撃(単体,対赤属性)",
     "[effect:damage_anti_color, target:unit_one, color:red, val1:100, val2:1]"},
    {"種族キラー攻撃(単体,対ヒューマン)",
     "[effect:damage_anti_tribe, target:unit_one, tribe:human, val1:100, val2:1]"},
    {"タイプキラー攻撃(単体,対バランス)",
     "[effect:damage_anti_type, target:unit_one, type:balance, val1:100, val2:1]"},
    {"状態異常キラー攻撃(単体,対ウィルス)",
     "[effect:damage_anti_abnormal, target:unit_one, target_effect01:virus, val1:100, val2:1, option:0]"},
    {"ｺｽﾄｷﾗｰ攻撃(単体,30以上のユニット)",
     "[effect:damage_anti_cost, target:unit_one, lower:30, val1:100, val2:1, cost_type:unit]"},
    {"ｺｽﾄｷﾗｰ攻撃(全体,135以上のパーティ)",
     "[effect:damage_anti_cost, target:unit_all, lower:135, val1:100, val2:1, cost_type:party]"},
    {"damage_hp(HP+ability)",
     "[effect:damage_hp, target:unit_one, color:red, val:0.5, animation:damage_one_red05]"},
};

// The val of heal is a share of maximum HP, so 0.5 gives back 5000 to an enemy with a maximum of
// 10000; this differs from heal_fix among the ability samples, where 100 means 100 points. The two
// color_gain entries cover a skill of one effect and a skill of two. In the second, the whole
// effect is written out again for blue, with its own turn and val, because one color_gain names a
// single block_color. The last entry is aimed at unit_one, which is a party member and not the
// enemy's own side.
const std::vector<SkillSample> kHeal{
    {"回復(全,最大HPの50%)", "[effect:heal, target:enemy_all, val:0.5, animation:enemy_heal]"},
    {"カラーゲイン(単スキル)", "[effect:color_gain, turn:6, val:100, block_color:block_green]"},
    {"カラーゲイン(複合スキル)",
     "[effect:color_gain, turn:6, val:100, block_color:block_red],[effect:color_gain, turn:6, val:100, "
     "block_color:block_blue]"},
    {"ターン回復(ウイルスコンパイラ, 味方に付与)",
     "[effect:virus_compiler, target:unit_one, turn:2, animation:heal01_unit01]"},
};

// Buffs and ailments share this table, and the sign of val depends on the effect. degrade_unit
// takes the size of the loss as a positive number (val:1000 with calc:add is called -1000), while
// status_panel and skill_turn_delay write a loss as negative (-100, -3). With calc:mul,
// enhance_enemy's val:2 is called +200%, the original plus twice as much. tolerance can be limited
// by turns or by uses, with -1 in the field that is not the limit: turn:3, count:-1 or turn:-1,
// count:5. The name red_field is also what the ability condition with_field asks for, so the two
// must stay alike.
const std::vector<SkillSample> kEnhance{
    {"スキルターン遅延(全,-3T,yellow)",
     "[effect:skill_turn_delay, target:unit_all, val:-3, animation:skill_turn_delay_yellow]"},
    {"スキルターン遅延(全,-99T,red)",
     "[effect:skill_turn_delay, target:unit_all, val:-99, animation:skill_turn_delay_red]"},
    {"スキルターン遅延(全,-9999T, 0limit)",
     "[effect:skill_turn_delay, target:unit_all, val:-9999, lower:0, animation:skill_turn_delay_red]"},
    {"チャージパネル/スキルターン遅延",
     "[effect:charge_panel, turn:5, x:320, y:200, color:blue, val:2, skill_id:9999999999999998, "
     "animation:charge_panel]"},
    {"ターン書き換え無効(全,3T)",
     "[effect:tolerance_delay, target:enemy_all, turn:3, count:-1, animation:tolerance_delay01]"},
    {"ターン書き換え無効(自分自身,3T)",
     "[effect:tolerance_delay, target:myself, turn:3, count:-1, animation:tolerance_delay01]"},
    {"チャージパネル/ターン書き換え無効",
     "[effect:charge_panel, turn:5, x:320, y:200, color:blue, val:2, skill_id:9999999999999999, "
     "animation:charge_panel]"},
    {"STﾊﾟﾈﾙ(赤,3T,ALL2T攻100DW)",
     "[effect:status_panel, target:unit_all, block_type:normal, color01:block_red, turn:3, val:-100, "
     "status:attack, calc:add, option:2, buff_animation:attack_break01]"},
    {"STﾊﾟﾈﾙ(青,3T,ALL2T回100DW)",
     "[effect:status_panel, target:unit_all, block_type:normal, color01:block_blue, turn:3, val:-100, "
     "status:heal, calc:add, option:2, buff_animation:attack_break01]"},
    {"STﾊﾟﾈﾙ(緑,3T,ALL2T防100DW)",
     "[effect:status_panel, target:unit_all, block_type:normal, color01:block_green, turn:3, val:-100, "
     "status:defense, calc:add, option:2, buff_animation:attack_break01]"},
    {"STﾊﾟﾈﾙ(黄,3T,ALL2T防100DW)",
     "[effect:status_panel, target:unit_all, block_type:normal, color01:block_yellow, turn:3, val:-100, "
     "status:defense, calc:add, option:2, buff_animation:attack_break01]"},
    {"攻撃力UP(全,3T,+200%)",
     "[effect:enhance_enemy, target:enemy_all, turn:3, status:attack, val:2, calc:mul, "
     "animation:enemy_enhance_attack]"},
    {"防御力UP(全,3T,+1000)",
     "[effect:enhance_enemy, target:enemy_all, turn:3, status:defense, val:1000, calc:add, "
     "animation:enemy_enhance_defense]"},
    {"行動頻度UP(全,3T,1ターンに)",
     "[effect:freq_turn, target:enemy_all, turn:3, val:1, animation:enemy_freq_turn]"},
    {"ダメージ軽減(全,3T,全攻撃を50％軽減)",
     "[effect:reduction, target:enemy_all, turn:3, color:all, val:0.5, animation:reduction_one01]"},
    {"ダメージ軽減(全,3T,ｺﾞｯﾄﾞor攻撃を1に)",
     "[effect:reduction, target:enemy_all, reduction_target:unit_god/unit_attack/or, turn:3, val:1, "
     "animation:reduction_one02]"},
    {"状態異常無効(全,3T,ウィルス無効)",
     "[effect:tolerance, target:enemy_all, turn:3, count:-1, tolerance_effect:virus, "
     "animation:enemy_tolerance]"},
    {"状態異常無効(全,5回,スリープ無効)",
     "[effect:tolerance, target:enemy_all, turn:-1, count:5, tolerance_effect:sleep, "
     "animation:enemy_tolerance]"},
    {"カウンター(4T,全攻撃を攻撃者に)",
     "[effect:enemy_counter, target:myself, invoke_condition:unit_all, counter_target:attacker, turn:4, "
     "val:0.2, animation:enemy_counter],[effect:enemy_message, val1:1.4, val2:1.9]"},
    {"カウンター(全,3T,全攻撃を攻撃者に)",
     "[[effect:enemy_counter, target:enemy_all, turn:3, invoke_condition:unit_all, counter_target:attacker, "
     "val:10, animation:enemy_counter]"},
    {"スキルバリア新仕様(全,3T,赤緑黄半減)",
     "[effect:barrier_attack_skill_common, target:enemy_all, turn:3, option:guard, val:0.5, "
     "animation:crash_panel_reduce04_unit02, barrier_target:unit_red/unit_green/unit_yellow/or]"},
    {"スキルバリア(全,3T,全2倍反射)",
     "[effect:barrier_attack_skill_color, target:enemy_all, turn:3, option:reflect, color:all, val:2, "
     "animation:crash_panel_reduce04_unit02]"},
    {"スキルバリア(全,3T,ゴッド50%軽減)",
     "[effect:barrier_attack_skill_tribe, target:enemy_all, turn:3, option:guard, tribe:god, val:0.5, "
     "animation:crash_panel_reduce04_unit02]"},
    {"スキルバリア(全,3T,攻撃タイプ無効)",
     "[effect:barrier_attack_skill_type, target:enemy_all, turn:3, option:invalid, type:unit_attack, val:0, "
     "animation:crash_panel_reduce04_unit02]"},
    {"属性変更(全,3T,赤属性に)",
     "[effect:change_attribute, target:enemy_all, turn:3, color:red, animation:change_attribute_red]"},
    {"攻撃力DOWN(全,3T,-50％)",
     "[effect:degrade_unit, target:unit_all, turn:3, status:attack, val:0.5, calc:mul]"},
    {"防御力DOWN(全,3T,-1000)",
     "[effect:degrade_unit, target:unit_all, turn:3, status:defense, val:1000, calc:add]"},
    {"回復力DOWN(全,3T,-100％)",
     "[effect:degrade_unit, target:unit_all, turn:3, status:heal, val:1, calc:mul]"},
    {"タップ数DOWN(全,3T,-2回)",
     "[effect:degrade_unit, target:unit_all, turn:3, status:action, val:2, calc:add]"},
    {"タップ時間制限(全,3T,10秒)",
     "[effect:time_limit, target:unit_all, turn:3, count:10, animation:enemy_time_limit]"},
    {"暗闇(全,3T)", "[effect:dark, target:unit_all, turn:3, animation:enemy_dark]"},
    {"ウィルス(全,3T,100％,HP×0.1)",
     "[effect:virus, target:unit_all, turn:3, rate:1, val:0.1, animation:enemy_virus]"},
    {"ウィルス(全,3T,100％,固定値)",
     "[effect:virus, target:unit_all, turn:3, rate:1, val:1000, damage_type:fix, animation:enemy_virus]"},
    {"スリープ(全,3T,50％,個別確率計算)",
     "[effect:sleep, target:unit_all, turn:3, rate:0.5, calc_type:target_one, animation:sleep03]"},
    {"ハッキング(全,3T,50％,個別確率計算)",
     "[effect:hacking, target:unit_all, turn:3, rate:0.5, calc_type:target_one, animation:hacking01]"},
    {"スキルバインド(全,3T,50％,個別確率計算)",
     "[effect:hungup, target:unit_all, turn:3, rate:0.5, calc_type:target_one, animation:hungup03]"},
    {"フィーバーバインド(全,3T,100％)", "[effect:hungup_fever, turn:3, animation:fevergauge_lock]"},
    {"スキルターン減少", "[effect:sp_boost, target:unit_all, val:1, animation:sp_boost_one02]"},
    {"アビリティロック(全,3T)", "[effect:ability_lock, target:unit_all, turn:3]"},
    {"効果音再生(全)", "[effect:play_sound_effect, file_name:sse_018, val:0.25]"},
    {"virus(HP+ability)", "[effect:virus, target:unit_all, turn:3, rate:1, val:0.5, animation:enemy_virus]"},
    {"reduction(HP+ability)",
     "[effect:reduction, target:enemy_all, turn:3, color:all, val:0.3, animation:reduction_one01]"},
    {"多色チェイン(暗闇,2T)", "[effect:multicolor_chain, target:unit_all, block_status:dark, turn:2]"},
    {"多色チェイン(無効,2T)", "[effect:multicolor_chain, target:unit_all, block_status:disable, turn:2]"},
    {"多色チェイン(強化,2T)", "[effect:multicolor_chain, target:unit_all, block_status:enhance, turn:2]"},
    {"多色チェイン(プロテクト,2T)",
     "[effect:multicolor_chain, target:unit_all, block_status:protect, turn:2]"},
    {"ダメージUP(全,カウンター、3T)",
     "[effect:damage_up, target:enemy_all, turn:3, val:2, type01:all, type02:counter]"},
    {"ダメージUP(全,カウンター、3T)",
     "[effect:damage_up, target:unit_all, turn:3, val:2, type01:all, type02:counter]"},
    {"リジェネフィールド",
     "[effect:field_regenerate, turn:3, target:or/unit_all/enemy_all, type:fix, val:10000, name:heal_field, "
     "animation:enemy_field]"},
    {"ウィルスフィールド",
     "[effect:field_virus, target:or/unit_all/enemy_all, turn:3, rate:1, val:1000, damage_type:fix, "
     "name:virus_field, animation:enemy_field]"},
    {"レッドフィールド(ostrel)",
     "[effect:field_enhance, target:or/unit_all/enemy_all, turn:3, status:attack, val:2, calc:mul, "
     "name:ostrel_field, animation:ostrel_field]"},
    {"ブルーフィールド(ostrel)",
     "[effect:field_enhance, target:or/unit_blue/enemy_blue, turn:3, status:attack, val:2, calc:mul, "
     "name:ostrel_field, animation:ostrel_field]"},
    {"イエローフィールド(ostrel)",
     "[effect:field_enhance, target:or/unit_yellow/enemy_yellow, turn:3, status:attack, val:2, calc:mul, "
     "name:ostrel_field, animation:ostrel_field]"},
    {"グリーンフィールド(ostrel)",
     "[effect:field_enhance, target:or/unit_green/enemy_green, turn:3, status:attack, val:2, calc:mul, "
     "name:ostrel_field, animation:ostrel_field]"},
    {"ウィルスフィールド(ostrel)",
     "[effect:field_virus, target:or/unit_all/enemy_all, turn:3, rate:1, val:1000, damage_type:fix, "
     "name:virus_field, animation:ostrel_field]"},
    {"エネミーレッドフィールド",
     "[effect:field_enhance, target:enemy_red, turn:3, status:attack, val:2, calc:mul, name:red_field, "
     "animation:enemy_field]"},
    {"エネミーグリーンフィールド",
     "[effect:field_enhance, target:enemy_green, turn:3, status:attack, val:2, calc:mul, name:green_field, "
     "animation:enemy_field]"},
    {"エネミーブルーフィールド",
     "[effect:field_enhance, target:enemy_blue, turn:3, status:attack, val:2, calc:mul, name:blue_field, "
     "animation:enemy_field]"},
    {"エネミーイエローフィールド",
     "[effect:field_enhance, target:enemy_yellow, turn:3, status:attack, val:2, calc:mul, name:yellow_field, "
     "animation:enemy_field]"},
    {"フィールドダメージ軽減(敵味方,3T,全攻撃を100％軽減)",
     "[effect:field_reduction, target:or/unit_all/enemy_all, turn:3, color:all, val:1.0, name:ostrel_field, "
     "animation:ostrel_field]"},
    {"フィールドダメージ軽減(全ユニット,3T,全攻撃を100％軽減)",
     "[effect:field_reduction, target:unit_all, turn:3, color:all, val:1.0, name:ostrel_field, "
     "animation:ostrel_field]"},
    {"ダメージUPフィールド(緑ユニット、緑エネミー,3T,通常攻撃のダメージ×2)",
     "[effect:field_damage_up, target:or/unit_green/enemy_green, turn:3, val:2, type01:attack, "
     "option:killer]"},
    {"ダメージUPフィールド(全,3T,全ダメージ×2)",
     "[effect:field_damage_up, target:or/unit_all/enemy_all, turn:3, val:2, type01:all, option:killer]"},
    {"ダメージUPフィールド(緑ユニット、緑エネミー,3T,通常攻撃のダメージ×2)",
     "[effect:field_damage_up, target:or/unit_green/enemy_green, turn:3, val:2, type01:attack, "
     "option:killer, name:green_field, animation:enemy_field]"},
    {"ダメージUPフィールド(全,3T,全ダメージ×2)",
     "[effect:field_damage_up, target:or/unit_all/enemy_all, turn:3, val:2, type01:all, option:killer, "
     "name:green_field, animation:enemy_field]"},
};

// Whole-board entries are written in two ways. For force_change_block count:0 goes with "all" in
// the names, and count:5 with five panels, but panel_freeze, panel_virus and scale_bomb use
// count:-1 for all. Damage values are ratios such as 0.1 unless damage_type:fix makes them points
// such as 1000. A drop's rate is a probability, 0.7 for 70%. The number in a paint entry's name is
// how many of its seven flags, red to jammer, are 1. The gap check sets areas 100 wide at x 120,
// 320 and 520, which leaves 100 between neighbours.
const std::vector<SkillSample> kPuzzle{
    {"パネル変換(ワーム)",
     "[effect:force_change_block, new_block:worm, target:block_all, color:block_random, count:2, val:1, "
     "min_time_count:2, max_time_count:5, animation:change_block]"},
    {"ドロップ変化(ワーム)",
     "[effect:drop_block, turn:3, block_type:worm, color:block_all, val:2, rate:1, min_time_count:2, "
     "max_time_count:5, animation:drop_worm]"},
    {"ドロップ変化(ワーム)",
     "[effect:drop_block, turn:3, block_type:worm, color:block_all, val:2, rate:0.3, min_time_count:2, "
     "max_time_count:5, animation:drop_worm]"},
    {"パネル変換(ポイズン)",
     "[effect:force_change_block, new_block:poison, target:block_all, ignore01:jammer, ignore02:damage, "
     "count:5, valList01:2, valList02:3, animation:change_block]"},
    {"パネル変換(ポイズン)",
     "[effect:force_change_block, new_block:poison, target:block_red, count:0, valList01:2, valList02:3, "
     "animation:change_block]"},
    {"ドロップ変化(ポイズン)",
     "[effect:drop_block, turn:3, block_type:poison, color:block_all, val01:1, val02:2, rate:0.5, "
     "animation:drop_poison]"},
    {"ドロップ変化(ポイズン)",
     "[effect:drop_block, turn:3, block_type:poison, color:block_all, val01:1, val02:2, rate:0.5, "
     "color:block_red, animation:drop_poison]"},
    {"チャージパネル",
     "[effect:charge_panel, turn:5, x:160, y:200, color:red, val:2, skill_id:9999999999999998, "
     "animation:charge_panel]"},
    {"チャージパネル(重なるチェック)",
     "[effect:charge_panel, turn:5, x:340, y:220, color:red, val:2, skill_id:9999999999999998, "
     "animation:charge_panel]"},
    {"チャージパネル",
     "[effect:charge_panel, turn:5, x:480, y:200, color:green, val:2, skill_id:9999999999999998, "
     "animation:charge_panel]"},
    {"チャージパネル",
     "[effect:charge_panel, turn:3, x:320, y:320, color:yellow, val:5, skill_id:9999999999999998, "
     "animation:charge_panel]"},
    {"ｳｲﾙｽﾊﾟﾈﾙ(ワーム)", "[effect:panel_virus, target:worm, count:-1, val:1.2]"},
    {"ｳｲﾙｽﾊﾟﾈﾙ(赤を全てｳｲﾙｽ)", "[effect:panel_virus, target:block_red, count:-1, val:1.2]"},
    {"ｳｲﾙｽﾊﾟﾈﾙ(赤を全てｳｲﾙｽ:固定)",
     "[effect:panel_virus, target:block_red, count:-1, val:1000, damage_type:fix]"},
    {"ｳｲﾙｽﾊﾟﾈﾙﾄﾞﾛｯﾌﾟ(緑を全てｳｲﾙｽ)",
     "[effect:drop_virus, turn:-1, block_type:normal, block_color:block_green, rate:1, val:1.2, "
     "animation:drop_virus]"},
    {"ｳｲﾙｽﾊﾟﾈﾙﾄﾞﾛｯﾌﾟ(緑を全てｳｲﾙｽ:固定)",
     "[effect:drop_virus, turn:-1, block_type:normal, block_color:block_green, rate:1, val:1000, "
     "damage_type:fix, animation:drop_virus]"},
    {"エリアギミック！",
     "[effect:dimension_shield, turn:1, square_count:3, base_type:1, size:20, angle:0, position:4]"},
    {"エリアギミック(場所指定)",
     "[effect:dimension_shield, turn:2, base_type:1, angle:0, x:320, y:241, w:100, h:100]"},
    {"エリアギミック隙間確認！",
     "[effect:dimension_shield, turn:2, base_type:1, angle:0, x:120, y:241, w:100, "
     "h:100],[effect:dimension_shield, turn:2, base_type:1, angle:0, x:320, y:241, w:100, "
     "h:100],[effect:dimension_shield, turn:2, base_type:1, angle:0, x:520, y:241, w:100, h:100]"},
    {"エリアギミック4箇所！",
     "[effect:dimension_shield, turn:2, base_type:1, angle:0, x:160, y:160, w:100, "
     "h:100],[effect:dimension_shield, turn:2, base_type:1, angle:0, x:480, y:160, w:100, "
     "h:100],[effect:dimension_shield, turn:2, base_type:1, angle:0, x:160, y:360, w:100, "
     "h:100],[effect:dimension_shield, turn:2, base_type:1, angle:0, x:480, y:360, w:100, h:100]"},
    {"ペイントパネル変換(全)",
     "[effect:force_change_paint, target:block_all, count:1, red:1, green:1, blue:1, yellow:1, heart:1, "
     "crash:1, jammer:1, val:2, color:block_blue, animation:change_block]"},
    {"ペイントパネル変換(6)",
     "[effect:force_change_paint, target:block_all, count:1, red:1, green:1, blue:1, yellow:1, heart:1, "
     "crash:1, jammer:0, val:2, color:block_blue, animation:change_block]"},
    {"ペイントパネル変換(5)",
     "[effect:force_change_paint, target:block_all, count:1, red:1, green:1, blue:1, yellow:1, heart:1, "
     "crash:0, jammer:0, val:2, color:block_blue, animation:change_block]"},
    {"ペイントパネル変換(4)",
     "[effect:force_change_paint, target:block_all, count:1, red:1, green:1, blue:1, yellow:1, heart:0, "
     "crash:0, jammer:0, val:2, color:block_blue, animation:change_block]"},
    {"ペイントパネル変換(3)",
     "[effect:force_change_paint, target:block_all, count:1, red:1, green:1, blue:1, yellow:0, heart:0, "
     "crash:0, jammer:0, val:2, color:block_blue, animation:change_block]"},
    {"ペイントパネル変換(2)",
     "[effect:force_change_paint, target:block_all, count:1, red:1, green:1, blue:0, yellow:0, heart:0, "
     "crash:0, jammer:0, val:2, color:block_blue, animation:change_block]"},
    {"ペイントパネル変換(1)",
     "[effect:force_change_paint, target:block_all, count:1, red:1, green:0, blue:0, yellow:0, heart:0, "
     "crash:0, jammer:0, val:2, color:block_blue, animation:change_block]"},
    {"パネル変換(邪,D以外を5個赤邪魔に)",
     "[effect:force_change_block, new_block:jammer, target:block_all, ignore01:jammer, ignore02:damage, "
     "count:5, color:block_red, val:1, animation:change_block]"},
    {"パネル変換(5個緑邪魔に)",
     "[effect:force_change_block, new_block:jammer, target:block_all, count:5, color:block_green, val:1, "
     "animation:change_block]"},
    {"パネル変換(邪,D以外を5個邪魔に)",
     "[effect:force_change_block, new_block:jammer, target:block_all, ignore01:jammer, ignore02:damage, "
     "count:5, val:1, animation:change_block]"},
    {"パネル変換(邪,D以外を5個邪魔に)",
     "[effect:force_change_block, new_block:jammer, target:block_all, ignore01:jammer, ignore02:damage, "
     "count:5, val:1, animation:change_block]"},
    {"パネル変換(邪,D以外を5個Dに)",
     "[effect:force_change_block, new_block:damage, target:block_all, ignore01:jammer, ignore02:damage, "
     "count:5, val:0.1, animation:change_block]"},
    {"パネル変換(邪,D以外を5個D(固定値)に)",
     "[effect:force_change_block, new_block:damage, target:block_all, ignore01:jammer, ignore02:damage, "
     "count:5, val:1000, damage_type:fix, animation:change_block]"},
    {"パネル変換(赤を全て緑時限2~5に)",
     "[effect:force_change_block, new_block:time_bomb, target:block_red, count:0, color:block_green, val:1, "
     "min_time_count:2, max_time_count:5, animation:change_block]"},
    {"パネル変換(5個ハッキング)",
     "[effect:force_change_block, new_block:hacking, target:block_all,count:5, val:1, "
     "animation:change_block]"},
    {"マグネット生成(4Tx2,赤青,黄青緑赤)",
     "[effect:force_change_magnet, target:block_all, color:block_red, count:1, red:1, green:1, blue:1, "
     "yellow:1, heart:0, reverse:1, generate:0, turn:4, animation:change_block],[effect:force_change_magnet, "
     "target:block_all, color:block_blue, count:1, red:1, green:1, blue:1, yellow:1, heart:0, reverse:1, "
     "generate:0, turn:4, animation:change_block]"},
    {"CP縮小(10個までのCPを-3)", "[effect:crash_growth, val:-3, count:10, animation:change_block]"},
    {"ボム縮小(全てのボムを-5)", "[effect:scale_bomb, val:-5, count:-1, animation:change_block]"},
    {"ﾊﾟﾈﾙﾌﾟﾛﾃｸﾄ(赤を全てプロテクト)", "[effect:panel_freeze, target:block_red, count:-1]"},
    {"ﾊﾟﾈﾙﾌﾟﾛﾃｸﾄ(時限式を全てプロテクト)", "[effect:panel_freeze, target:time_bomb, count:-1]"},
    {"ﾊﾟﾈﾙﾌﾟﾛﾃｸﾄ(ランダムで10個プロテクト)", "[effect:panel_freeze, target:block_all, count:10]"},
    {"パネル破壊", "[effect:break_block_only, count:15, color01:block_green, color02:block_heart]"},
    {"盤面拡張(3T,パネル +20)",
     "[effect:panel_max, turn:3, val:20, target:unit_all, animation:panel_max_UP]"},
    {"盤面拡張(3T,パネル -30)",
     "[effect:panel_max, turn:3, val:-30, target:unit_all, animation:panel_max_DOWN]"},
    {"パネル出現率(3T,ハートをDOWN)",
     "[effect:change_panel_ratio, turn:3, block_type:heart, val:0.05, animation:block_incidence04]"},
    {"ドロップ変化(3T,赤を70%で緑時限2~5)",
     "[effect:drop_block, turn:3, block_type:time_bomb, color:block_red, val:1, rate:0.7, "
     "block_color:block_green, min_time_count:2, max_time_count:5, animation:bomb_influence04]"},
    {"ドロップ変化(3T,全を10%でDP)",
     "[effect:drop_block, turn:3, block_type:damage, color:block_all, val:0.1, rate:0.1, "
     "animation:bomb_influence04]"},
    {"ドロップ変化(3T,全を50%でDP(固定値))",
     "[effect:drop_block, turn:3, block_type:damage, color:block_all, val:1000, rate:0.5, damage_type:fix, "
     "animation:bomb_influence04]"},
    {"ドロップ変化(3T,全を10%で赤DP)",
     "[effect:drop_block, turn:3, block_type:damage, color:block_all, val:0.1, rate:0.1, color:block_red, "
     "animation:bomb_influence04]"},
    {"ドロップ変化(3T,全を10%でカラー邪魔)",
     "[effect:drop_block, turn:3, block_type:jammer, color:block_all, val:1, rate:0.1, "
     "block_color:block_red, animation:block_incidence04]"},
    {"ドロップ変化(3T,全を10%でカラー邪魔)",
     "[effect:drop_block, turn:3, block_type:jammer, color:block_all, val:1, rate:0.1, "
     "block_color:block_blue, animation:block_incidence04]"},
    {"ドロップ変化(3T,赤を70%で赤ハッキングパネル)",
     "[effect:drop_block, turn:3, block_type:hacking, color:block_red, val:1, rate:0.7, "
     "block_color:block_red, animation:drop_hacking]"},
    {"ﾌﾟﾛﾃｸﾄﾄﾞﾛｯﾌﾟ(3T,全を30%でﾌﾟﾛﾃｸﾄ)",
     "[effect:drop_freeze, turn:3, block_type:block_all, rate:0.3, animation:drop_protect]"},
    {"ﾌﾟﾛﾃｸﾄﾄﾞﾛｯﾌﾟ(3T,時限を100%でﾌﾟﾛﾃｸﾄ)",
     "[effect:drop_freeze, turn:3, block_type:time_bomb, rate:1, animation:drop_protect]"},
    {"ﾌﾟﾛﾃｸﾄﾄﾞﾛｯﾌﾟ(3T,固定時限を100%でﾌﾟﾛﾃｸﾄ)",
     "[effect:drop_freeze, turn:3, block_type:time_bomb, rate:1, min_time_count:3, max_time_count:3, "
     "animation:drop_protect]"},
    {"CP生成延長(全,3T,4延長)",
     "[effect:crash_condition, target:unit_all, turn:3, val:4, animation:enemy_crash_extend]"},
    {"ボム爆風軽減(全,3T,100%,半分に)",
     "[effect:change_bomb_range, target:unit_all, turn:3, rate:1, val:0.5, animation:bomb_small]"},
    {"ディスハート(3T)", "[effect:dis_heart, turn:3, animation:enemy_dis_heart]"},
    {"ディスパネル(3T,赤無効)", "[effect:dis_panel, turn:3, target:block_red, animation:enemy_dis_red]"},
    {"ディスボム(3T,赤ボム無効)", "[effect:dis_bomb, turn:3, target:block_red, animation:enemy_disBomb_red]"},
    {"ディスボム(3T,青ボム無効)",
     "[effect:dis_bomb, turn:3, target:block_blue, animation:enemy_disBomb_blue]"},
    {"ディスボム(3T,黄ボム無効)",
     "[effect:dis_bomb, turn:3, target:block_yellow, animation:enemy_disBomb_yellow]"},
    {"ディスボム(3T,緑ボム無効)",
     "[effect:dis_bomb, turn:3, target:block_green, animation:enemy_disBomb_green]"},
    {"ディスボム(3T,回復ボム無効)",
     "[effect:dis_bomb, turn:3, target:block_heart, animation:enemy_disBomb_heart]"},
    {"パネル変換無効(全,3T,全パネル)",
     "[effect:invalidate_change_block, target:unit_all, turn:3, block_type01:block_all, "
     "animation:panel_conversion_off]"},
    {"パネル変換無効(全,3T,プラスパネル)",
     "[effect:invalidate_change_block, target:unit_all, turn:3, block_type01:block_positive, "
     "animation:panel_conversion_off]"},
    {"CP無効(全,3T,11以下無効)",
     "[effect:invalidate_crash_panel, target:unit_all, turn:3, count:11, animation:enemy_dis_crashPanel]"},
    {"CP生成条件延長(全,1T,7CP,13SCP)",
     "[effect:degrade_crash, target:unit_all, count:7, special:13, turn:1, animation:enemy_crash_extend]"},
    {"パネル吸収攻撃(単体,赤,青×0.1+1000)",
     "[effect:break_attack, target:unit_one, color:red, val:0.1, lowest_val:1000, count:-1, "
     "block01:block_blue]"},
    {"パネル吸収攻撃(無属性,単体,赤,青×0.1+1000)",
     "[effect:break_attack, target:unit_one, color:none, val:0.1, lowest_val:1000, count:-1, "
     "block01:block_blue]"},
    {"パネル吸収攻撃(単体,赤,マイナス以外×1.0)",
     "[effect:break_attack, target:unit_one, color:red, val:1.0, lowest_val:0, count:-1, block01:block_all, "
     "ignore01:block_negative]"},
    {"パネル吸収固定攻撃(単体,赤,ボム×500)",
     "[effect:break_attack_fix, target:unit_one, val:1000, lowest_val:500, count:-1, color:red, "
     "block01:crack_bomb]"},
    {"パネル吸収回復(全,10ﾗﾝﾀﾞﾑ×0.1+1000)",
     "[effect:break_heal_ratio, target:enemy_all, val:0.1, lowest_val:1000, count:10, block01:block_all, "
     "animation:enemy_heal]"},
    {"パネル吸収固定回復(全,邪/D以外×1000)",
     "[effect:break_heal_fix, target:enemy_all, val:1000, lowest_val:0, count:-1, block01:block_all, "
     "ignore01:jammer, ignore02:damage, animation:enemy_heal]"},
    {"パネル吸収バフ(全,ATK:CP×100)",
     "[effect:break_enchance_enemy, target:enemy_all, turn:3, val:100, lowest_val:0, count:-1, "
     "status:attack, block01:crash, calc:add, animation:enemy_enhance_attack]"},
    {"ロックパネル吸収バフ(全,ATK)",
     "[effect:situation_enhance_enemy, target:enemy_all, turn:3, val:1000, lowest_val:200, val_type:val, "
     "count:-1, status:attack, start_count:5, block01:durable, calc:add, animation:enemy_enhance_attack]"},
    {"ロックパネル吸収バフ(全,defense)",
     "[effect:situation_enhance_enemy, target:enemy_all, turn:3, val:1000, lowest_val:200, val_type:val, "
     "count:-1, status:defense, start_count:5, block01:durable, calc:add, animation:enemy_enhance_defense]"},
    {"ロックパネル吸収ダメージ軽減(全,3T,全攻撃を50％軽減)",
     "[effect:situation_reduction, target:enemy_all, turn:3, color:all, val:0.5, val_type:val, count:-1, "
     "start_count:5, block01:durable, calc:add, animation:reduction_one01]"},
    {"ロックパネル吸収回復(0.1+1000)",
     "[effect:situation_heal_ratio, target:enemy_all, val:0.1, lowest_val:1000, count:-1, block01:durable, "
     "start_count:5, block01:durable, val_type:val, animation:enemy_heal]"},
    {"ロックパネル吸収固定回復(5000)",
     "[effect:situation_heal_fix, target:enemy_all, val:5000, lowest_val:1000, count:-1, block01:durable, "
     "start_count:5, block01:durable, val_type:val, animation:enemy_heal]"},
    {"赤パネル出現率操作禁止(3T)", "[effect:invalidate_change_panel_ratio, turn:3, block_color:red]"},
    {"パネル破壊攻撃(盤面状況)",
     "[effect:puzzle_situation, target:unit_one, val:10.0, min_damage:1000, start_count:5, count:3, "
     "block01:durable, val_type:val, break_type:situation]"},
    {"パネル破壊攻撃(盤面状況/固定)",
     "[effect:puzzle_situation_fix, target:unit_one, val:1.0, min_damage:1000, base_damage:100000, "
     "start_count:5, count:3, block01:durable, val_type:val, break_type:absorb]"},
    {"パネル破壊攻撃(無属性)(盤面状況/固定)",
     "[effect:puzzle_situation_fix, target:unit_one, color:none, val:1.0, min_damage:1000, "
     "base_damage:100000, start_count:5, count:3, block01:durable, val_type:val, break_type:absorb]"},
    {"パネル破壊攻撃(盤面状況/割合)",
     "[effect:puzzle_situation_gravity, target:unit_one, val:0.2, start_count:5, count:3, block01:durable, "
     "val_type:val, break_type:absorb_gravity, animation:fevergauge_down]"},
    {"耐久パネル部分変換(10)",
     "[effect:change_range_block, block_change:1, base_type:1, square_count:3, position01:4, value_rad01:3, "
     "new_block:durable, target:block_red, color:block_green, val:10, count:5, "
     "animation:change_range_block]"},
    {"耐久パネル部分変換(3)",
     "[effect:change_range_block, block_change:1, base_type:1, square_count:3, position01:4, value_rad01:3, "
     "new_block:durable, target:block_red, color:block_green, val:3, count:5, animation:change_range_block]"},
    {"パネル変換(邪,D以外を5個、耐久パネルに)",
     "[effect:force_change_block, new_block:durable, target:block_all, ignore01:jammer, ignore02:damage, "
     "count:5, color:block_green, val:3, animation:change_block]"},
    {"パネル吸収攻撃(単体,プロテクト,青×1.0)",
     "[effect:break_attack, target:unit_one, color:red, val:1.0, lowest_val:0, count:-1, "
     "block01:block_nothing, block_status:protect, block02:block_blue]"},
    {"パネル吸収攻撃(単体,プロテクト×1.0)",
     "[effect:break_attack, target:unit_one, color:red, val:1.0, lowest_val:0, count:-1, "
     "block01:block_nothing, block_status:protect]"},
    {"自傷ダメージ,ロックパネル吸収回復",
     "[effect:suicide, target:myself, val:0.5], [effect:situation_heal_fix, target:myself, val:150000, "
     "lowest_val:20000, count:1, block_color:block_heart, block01:durable, start_count:4, val_type:val, "
     "animation:enemy_heal]"},
    {"自傷ダメージ,変換,ロックパネル吸収回復",
     "[effect:suicide, target:myself, val:0.5], [effect:force_change_block, new_block:durable, "
     "target:block_heart, count:4, val:5, animation:change_block], [effect:situation_heal_fix, "
     "target:myself, val:150000, lowest_val:20000, count:1, block_color:block_heart, block01:durable, "
     "start_count:4, val_type:val, animation:enemy_heal]"},
    {"自傷ダメージ,変換,パネル吸収回復",
     "[effect:suicide, target:myself, val:0.5], [effect:force_change_block, new_block:block_heart, "
     "target:block_red, count:4, val:0, animation:change_block], [effect:break_heal_fix, target:myself, "
     "val:20000, lowest_val:0, count:-1, block01:block_heart, animation:enemy_heal]"},
};

// Similar fields do different work here. By the names, enhance_fever with val:700 brings the gauge
// to 700 but fix_val:200 adds 200, so from 300 they lead to 700 and 500. In guts, remain_hp is
// read through remain_type: 0.1 with rate is 10%, 100 with fix is 100 points. The guts entry with
// cancel_skill:0 is the one meant to withstand guts_cancel, so those entries are best tried
// together. For remove_enhancement, target_type picks buffs, debuffs or all, and status or
// block_color narrows it further. hidden_objects takes one target, hence four effects to hide four
// things.
const std::vector<SkillSample> kOthers{
    {"ガッツ(2回10%)",
     "[effect:guts, target:myself, remain_type:rate, remain_hp:0.1, cancel_skill:1, count:2, "
     "animation:guts01]"},
    {"ガッツ(2回100固定)",
     "[effect:guts, target:myself, remain_type:fix, remain_hp:100, cancel_skill:1, count:2, "
     "animation:guts01]"},
    {"ガッツ(2回10%)/解除無効",
     "[effect:guts, target:myself, remain_type:rate, remain_hp:0.1, cancel_skill:0, count:2, "
     "animation:guts01]"},
    {"ガッツ解除", "[effect:guts_cancel, target:enemy_all, animation:guts_cancel01]"},
    {"何もしない", "[effect:nothing]"},
    {"スピード変更(自身,1ターンに)", "[effect:fix_speed, target:myself, turn:1]"},
    {"フィーバーゲージ減少(0にする)", "[effect:degrade_fever, val:1000, animation:fevergauge_down]"},
    {"フィーバーゲージ上昇(700にする)", "[effect:enhance_fever, val:700, animation:fevergauge_up03]"},
    {"フィーバーゲージ固定値上昇(200UP)", "[effect:enhance_fever, fix_val:200, animation:fevergauge_up03]"},
    {"フィーバーレベル上昇(10アップ)", "[effect:enhance_fever, level:10, animation:fevergauge_up03]"},
    {"自殺(死)", "[effect:suicide, val:1, dead_type:destroy, target:myself, animation:enemy_suicide]"},
    {"自殺(逃)", "[effect:suicide, val:1, dead_type:escape, target:myself, animation:enemy_suicide]"},
    {"敵復活", "[effect:enemy_resurrection, target:enemy_all, val:1, animation:enemy_resurrection]"},
    {"いてつく(全,あらゆる効果)",
     "[effect:remove_enhancement, target:unit_all, target_effect:all, target_type:all, "
     "animation:frozen_wave]"},
    {"いてつく(全,プラス効果)",
     "[effect:remove_enhancement, target:unit_all, target_effect:all, target_type:buff, "
     "animation:frozen_wave]"},
    {"いてつく(全,マイナス効果)",
     "[effect:remove_enhancement, target:unit_all, target_effect:all, target_type:debuff, "
     "animation:frozen_wave]"},
    {"いてつく(全,攻撃力UP)",
     "[effect:remove_enhancement, target:unit_all, target_effect:enhance, target_type:buff, status:attack, "
     "animation:frozen_wave]"},
    {"いてつく(パネル強化)",
     "[effect:remove_enhancement, target:unit_all, target_effect:enhance_block, target_type:buff, "
     "animation:frozen_wave]"},
    {"いてつく(パネル強化,赤)",
     "[effect:remove_enhancement, target:unit_all, target_effect:enhance_block, target_type:buff, "
     "block_color:block_red, animation:frozen_wave]"},
    {"いてつく(パネル弱化,青)",
     "[effect:remove_enhancement, target:unit_all, target_effect:enhance_block, target_type:debuff, "
     "block_color:block_blue, animation:frozen_wave]"},
    {"カスタムメッセージ", "[effect:enemy_message, val1:1.2, val2:1.2]"},
    {"もう怒ったピヨ！", "[effect:enemy_message, val1:1.5, val2:2.5]"},
    {"部分変換(ライン/斜線)",
     "[effect:change_range_block, block_change:1, base_type:1, square_count:9, position01:8, "
     "value_rad01:1.75, position02:16, value_rad02:1.5, position03:24, value_rad03:1.5, position04:32, "
     "value_rad04:1.5, position05:40, value_rad05:1.5, position06:48, value_rad06:1.5, position07:56, "
     "value_rad07:1.5, position08:64, value_rad08:1.5, position09:72, value_rad09:1.5, new_block:jammer, "
     "target:block_all, count:0, val:6, animation:change_range_block]"},
    {"部分変換(花咲か爺さん/円)",
     "[effect:force_change_block, new_block:normal, target:jammer, count:0, val:1, animation:change_block], "
     "[effect:change_range_block, block_change:1, base_type:1, square_count:3, position01:20, value_rad01:2, "
     "position02:40, value_rad02:2, position03:60, value_rad03:2, new_block:block_heart, target:block_all, "
     "count:0, val:6, animation:change_range_block]"},
    {"変身の術", "[effect:form_change, turn:-1 , target:myself ,unit_id:7355]"},
    {"変身の術（スキン）", "[effect:form_change, turn:-1 , target:myself ,skin_id:1]"},
    {"忍法隠れ身の術",
     "[effect:hidden_objects, turn:3, target:enemy],[effect:hidden_objects, turn:3, "
     "target:party],[effect:hidden_objects, turn:3, target:disk],[effect:hidden_objects, turn:3,  "
     "target:header]"},
    {"忍法隠れ身の術 with sleep",
     "[effect:hidden_objects, turn:3, target:enemy],[effect:hidden_objects, turn:3, "
     "target:party],[effect:hidden_objects, turn:3, target:disk],[effect:hidden_objects, turn:3, "
     "target:header],[effect:sleep, target:unit_all, turn:3, rate:0.5, calc_type:target_one, "
     "animation:sleep03]"},
    {"ストーリー", "[effect:story, group_id:1, story_id:1]"},
    {"ストーリー", "[effect:story, group_id:1, story_id:2]"},
    {"ペイント吸収アタック",
     "[effect:enemy_message, val1:1.7, val2:3.5],[effect:force_change_paint, target:block_all, "
     "ignore01:block_positive, color:block_heart, count:1, red:0, green:0, blue:0, yellow:0, heart:1, "
     "crash:0, jammer:0, val:2, animation:change_block],[effect:break_attack_fix, target:unit_all, val:50, "
     "lowest_val:1000, count:-1, color:red, block01:block_red, block02:block_blue, block03:block_yellow]"},
};

}  // namespace

// Builds a new vector at each call, so the caller may change or keep the result without touching
// the tables. The tables are filled during static initialization, in an order that is not fixed
// between source files, so this must not be called from the initializer of a global elsewhere.
std::vector<DebugSkillInfo> enemySkillSamples() {
    // The tables carry no category of their own and only their addresses are passed, so their
    // place in this list is what tells them apart. It follows DebugSkillCategory from Attack to
    // Others; swapping two tables, or leaving one out of the middle, would file skills under the
    // wrong heading. Text, the last category, has no table here. A new table needs a place that
    // agrees with the enum.
    return inCategories({&kAttack, &kHeal, &kEnhance, &kPuzzle, &kOthers});
}

}  // namespace Battle

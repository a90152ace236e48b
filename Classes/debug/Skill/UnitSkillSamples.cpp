// Skills for units.
#include "Classes/debug/Skill/SkillSamples.h"

namespace Battle {
namespace {

const std::vector<SkillSample> kAttack{
    {"攻撃(単体,赤,攻撃力x10)",
     "[effect:damage, target:enemy_one, color:red, val:10, animation:damage_one_red05]"},
    {"攻撃(全体,赤,攻撃力x10)",
     "[effect:damage, target:enemy_all, color:red, val:10, animation:damage_all_red05]"},
    {"エンバーの一撃(単体,赤,攻撃力x100)",
     "[effect:damage, target:enemy_one, color:red, val:100, animation:damage_one_red06]"},
    {"攻撃+吸収(単体,赤,攻撃力×10,回復10％)",
     "[effect:damage_absorb, target:enemy_one, color:red, val:10, heal_ratio:0.1]"},
    {"固定威力攻撃(単体,赤,威力3000)", "[effect:damage_fix, target:enemy_one, color:red, val:3000]"},
    {"防御無視攻撃(単体,赤,威力3000)", "[effect:damage_fix_pierce, target:enemy_one, color:red, val:3000]"},
    {"完全固定攻撃(単体,赤,総力戦用)",
     "[effect:damage_fix_absolute, target:enemy_one, color:red, val:99999999999]"},
    {"完全固定攻撃(単体,赤,ダメージ3000)",
     "[effect:damage_fix_absolute, target:enemy_one, color:red, val:3000]"},
    {"HP低で大攻撃(単体,赤)",
     "[effect:damage_anger, target:enemy_one, color:red, val1:1, val2:2, val3:3, val4:4, val5:5]"},
    {"HP高で大攻撃(単体,赤)",
     "[effect:damage_anger, target:enemy_one, color:red, val1:5, val2:4, val3:3, val4:2, val5:1]"},
    {"割合攻撃(単体,HPの10%)",
     "[effect:damage_gravity, target:enemy_one, val:0.1, animation:damage_gravity_one03]"},
    {"回復力比例攻撃(単体,赤,回復力x10)", "[effect:damage_heal, target:enemy_one, color:red, val:10]"},
    {"HP比例攻撃(単体,赤,最大HPx10)", "[effect:damage_hp, target:enemy_one, color:red, val:10]"},
    {"属性キラー攻撃(単体,対赤属性)",
     "[effect:damage_anti_color, target:enemy_one, color:red, val1:10, val2:1]"},
    {"種族キラー攻撃(単体,対ヒューマン)",
     "[effect:damage_anti_tribe, target:enemy_one, tribe:human, val1:10, val2:1]"},
    {"タイプキラー攻撃(単体,対バランス)",
     "[effect:damage_anti_type, target:enemy_one, type:balance, val1:10, val2:1]"},
    {"状態異常キラー攻撃(単体,対ウィルス)",
     "[effect:damage_anti_abnormal, target:enemy_one, target_effect01:virus, val1:10, val2:1, "
     "animation:damage_killer_virus04]"},
    {"状態異常キラー攻撃(単体,対スリープ)",
     "[effect:damage_anti_abnormal, target:enemy_one, target_effect01:sleep, val1:10, val2:1, "
     "animation:damage_killer_sleep04]"},
    {"解除＋大攻撃(単体,カウンター解除)",
     "[effect:damage_status_break, target:enemy_one, status:counter, val1:10, val2:1, "
     "animation:damage_counter_break05]"},
    {"damage_abnormal(HP+ability)",
     "[effect:damage_abnormal, target:enemy_all, val:4, status:virus, turn:3, rate:1, val_abnormal:4, "
     "animation:virus04]"},
    {"damage_anger(HP+ability)",
     "[effect:damage_anger, target:enemy_all, color:red, val1:2, val2:4, val3:6, val4:8, val5:10]"},
    {"damage_hp(HP+ability)", "[effect:damage_hp, target:enemy_all, color:red, val:5]"},
    {"ファーン(対バランス)", "[effect:damage_anti_type, target:enemy_all, type:balance, val1:6, val2:2]"},
    {"リルのような四色攻撃",
     "[effect:damage, target:enemy_one, color:red, val:0.63, animation:damage_one_red03],[effect:damage, "
     "target:enemy_one, color:green, val:0.63, animation:damage_one_green03],[effect:damage, "
     "target:enemy_one, color:blue, val:0.63, animation:damage_one_blue03],[effect:damage, target:enemy_one, "
     "color:yellow, val:0.63, animation:damage_one_yellow03],[effect:heal_ratio, val:0.18, "
     "animation:heal_unit, animation:heal_unit01]"},
    {"IDキラー", "[effect:damage_anti_id, target:enemy_one, target_unit_id:202, val1:0.01, val2:0.01]"},
    {"10連",
     "[effect:damage, target:enemy_one, color:red, val:1, animation:damage_one_red03],[effect:damage, "
     "target:enemy_one, color:green, val:1, animation:damage_one_green03],[effect:damage, target:enemy_one, "
     "color:blue, val:1, animation:damage_one_blue03],[effect:damage, target:enemy_one, color:yellow, val:1, "
     "animation:damage_one_yellow03],[effect:damage, target:enemy_one, color:red, val:1, "
     "animation:damage_one_red03],[effect:damage, target:enemy_one, color:green, val:1, "
     "animation:damage_one_green03],[effect:damage, target:enemy_one, color:blue, val:1, "
     "animation:damage_one_blue03],[effect:damage, target:enemy_one, color:yellow, val:1, "
     "animation:damage_one_yellow03],[effect:damage, target:enemy_one, color:red, val:1, "
     "animation:damage_one_red03],[effect:damage, target:enemy_one, color:green, val:1, "
     "animation:damage_one_green03]"},
};

const std::vector<SkillSample> kHeal{
    {"状態異常解除(ウイルス)", "[effect:cure, bad_status:virus, animation:cure01]"},
    {"比例回復(回復力x10)", "[effect:heal_ratio, val:10, animation:heal04]"},
    {"固定値回復(10000回復)", "[effect:heal_fix, val:10000, animation:heal01]"},
    {"状態異常解除(ディスハート)", "[effect:cure, bad_status:dis_heart, animation:cure01]"},
    {"状態異常解除(暗闇)", "[effect:cure, bad_status:dark, animation:cure01]"},
    {"ターン回復(3T,回復力x1)",
     "[effect:regenerate, turn:3, target:unit_all, type:heal_ratio, val:1, animation:heal01]"},
    {"ターン回復(3T,HPの20％)",
     "[effect:regenerate, turn:3, target:unit_all, type:hp_ratio, val:0.2, animation:heal01]"},
    {"ターン回復(3T,10000固定)",
     "[effect:regenerate, turn:3, target:unit_all, type:fix, val:10000, animation:heal01]"},
    {"regenerate(HP+ability)",
     "[effect:regenerate, turn:3, target:unit_all, type:heal_ratio, val:0.5, animation:heal01]"},
    {"ウイルスコンパイラ(ダメージ量 → 回復量)",
     "[effect:virus_compiler, target:unit_all, turn:3, val:0.5, animation:virus_compiler]"},
    {"デューンのオーバーヒール(10000)", "[effect:over_heal, val:10000, animation:over_heal]"},
    {"オーバーヒール(10000)", "[effect:over_heal, val:10000, animation:over_heal]"},
    {"リジェネフィールド(ostrel)",
     "[effect:field_regenerate, turn:3, target:or/unit_all/enemy_all, type:fix, val:10000, "
     "name:ostrel_field, animation:ostrel_field]"},
    {"リジェネフィールド",
     "[effect:field_regenerate, turn:3, target:or/unit_all/enemy_all, type:fix, val:10000, name:heal_field, "
     "animation:unit_field]"},
};

const std::vector<SkillSample> kEnhance{
    {"ｽｷﾙﾀｰﾝ遅延無効(全,3T,30%)",
     "[effect:tolerance_skill_turn_delay, target:unit_all, turn:3, rate:0.3, "
     "animation:tolerance_skill_turn_delay]"},
    {"スキルターン遅延(全,-3T)",
     "[effect:skill_turn_delay, target:unit_all, val:-3, animation:skill_turn_delay_yellow]"},
    {"スキルターン遅延(全,-2〜8T)",
     "[effect:skill_turn_delay, target:unit_all, val_1:-2, val_2:-8,  animation:skill_turn_delay_yellow]"},
    {"スキルターン遅延(全,-9999T)",
     "[effect:skill_turn_delay, target:unit_all, val:-9999, animation:skill_turn_delay_yellow]"},
    {"スキルターン遅延(全,-9999T, 0limit)",
     "[effect:skill_turn_delay, target:unit_all, val:-9999, lower:0, animation:skill_turn_delay_yellow]"},
    {"敵ALL ターン書き換え無効(全,3T)",
     "[effect:tolerance_delay, target:enemy_all, turn:3, count:-1, animation:tolerance_delay01]"},
    {"STﾊﾟﾈﾙ(ﾜｰﾑ攻撃バフ)ALL",
     "[effect:status_panel, target:unit_all, block_type:worm, color01:block_all, turn:4, status:attack, "
     "buff_target:myself, option:3, val:90000, calc:add, buff_animation:enhance_unit_all_attack01_unit01] "},
    {"STﾊﾟﾈﾙ(ﾎﾟｲｽﾞﾝ攻撃バフ)ALL",
     "[effect:status_panel, target:unit_all, block_type:poison, color01:block_all, turn:4, status:attack, "
     "buff_target:myself, option:3, val:90000, calc:add, buff_animation:enhance_unit_all_attack01_unit01]"},
    {"STﾊﾟﾈﾙ(hack攻撃バフ)ALL",
     "[effect:status_panel, target:unit_all, block_type:hacking, color01:block_all, turn:4, status:attack, "
     "buff_target:myself, option:3, val:90000, calc:add, buff_animation:enhance_unit_all_attack01_unit01]"},
    {"STﾊﾟﾈﾙ(B青攻撃バフ)ALL",
     "[effect:status_panel, target:unit_all, block_type:crack_bomb, color01:block_blue, turn:4, "
     "status:attack, option:3, val:90000, calc:add, buff_animation:enhance_unit_all_attack01_unit01]"},
    {"STﾊﾟﾈﾙ(通常赤攻撃バフ)自身",
     "[effect:status_panel, target:unit_all, block_type:normal, color01:block_red, turn:3, status:attack, "
     "buff_target:myself, option:2, val:500, calc:add, buff_animation:enhance_unit_all_attack01_unit01]"},
    {"STﾊﾟﾈﾙ(C赤攻撃デバフ)",
     "[effect:status_panel, target:unit_all, block_type:crash, color01:block_red, turn:3, status:attack, "
     "option:2, val:-500, calc:add, buff_animation:attack_break01]"},
    {"STﾊﾟﾈﾙ(通常赤攻撃バフ)",
     "[effect:status_panel, target:unit_all, block_type:normal, color01:block_red, turn:3, status:attack, "
     "option:2, val:500, calc:add, buff_animation:enhance_unit_all_attack01]"},
    {"STﾊﾟﾈﾙ(通常緑攻撃デバフ)",
     "[effect:status_panel, target:unit_all, block_type:normal, color01:block_green, turn:3, status:attack, "
     "option:2, val:-500, calc:add, buff_animation:attack_break01]"},
    {"STﾊﾟﾈﾙ(C赤,3T,ALL2T攻200UP)",
     "[effect:status_panel, target:unit_all, block_type:crash, color01:block_red, turn:3, status:attack, "
     "option:2, val:200, calc:add, buff_animation:enhance_unit_all_attack01]"},
    {"STﾊﾟﾈﾙ(赤,3T,ALL2T全500DW)",
     "[effect:status_panel, target:unit_all, block_type:normal, color01:block_red, turn:3, status:attack, "
     "option:2, val:-500, calc:add, buff_animation:attack_break01],[effect:status_panel, target:unit_all, "
     "block_type:normal, color01:block_red, turn:3, status:defense, option:2, val:-500, calc:add, "
     "buff_animation:attack_break01],[effect:status_panel, target:unit_all, block_type:normal, "
     "color01:block_red, turn:3, status:heal, option:2, val:-500, calc:add, buff_animation:attack_break01]"},
    {"STﾊﾟﾈﾙ(固定DMG,3T,ALL2T攻200UP)",
     "[effect:status_panel, target:unit_all, block_type:damage, color01:block_all, turn:3, status:attack, "
     "option:2, val:200, calc:add, buff_animation:enhance_unit_all_attack01]"},
    {"STﾊﾟﾈﾙ(赤,3T,ALL2T攻500DW/青,3T,ALL2T回500UP)",
     "[effect:status_panel, target:unit_all, block_type:normal, color01:block_red, turn:3, status:attack, "
     "option:2, val:-500, calc:add, buff_animation:attack_break01],[effect:status_panel, target:unit_all, "
     "block_type:normal, color01:block_blue, turn:3, status:heal, option:2, val:500, calc:add, "
     "buff_animation:enhance_unit_all_heal01]"},
    {"STﾊﾟﾈﾙ(黄,3T,ALL2T攻500DW/黄,3T,ALL2T回500UP)",
     "[effect:status_panel, target:unit_all, block_type:normal, color01:block_yellow, turn:3, status:attack, "
     "option:2, val:-500, calc:add, buff_animation:attack_break01],[effect:status_panel, target:unit_all, "
     "block_type:normal, color01:block_yellow, turn:3, status:heal, option:2, val:500, calc:add, "
     "buff_animation:enhance_unit_all_heal01]"},
    {"STﾊﾟﾈﾙ(黄,3T,ALL2T防御500UP)",
     "[effect:status_panel, target:unit_all, block_type:normal, color01:block_yellow, turn:3, "
     "status:defense, option:2, val:500, calc:add, buff_animation:enhance_unit_all_defense01]"},
    {"STﾊﾟﾈﾙ(青,3T,ALL2T回1000UP)",
     " [effect:status_panel, target:unit_all, block_type:normal, color01:block_blue, turn:3, val:1000, "
     "status:heal, calc:add, option:2, buff_animation:enhance_unit_all_heal01]"},
    {"STﾊﾟﾈﾙ(ﾉﾏ全色,3T,ALL2T攻500UP)",
     " [effect:status_panel, target:unit_all, block_type:normal, color01:block_all, turn:3, status:attack, "
     "option:2, val:500, calc:add, buff_animation:enhance_unit_all_attack01]"},
    {"STﾊﾟﾈﾙ(C青,1T,ALL3T攻撃500UP)",
     " [effect:status_panel, target:unit_all, block_type:crash, color01:block_blue, turn:1, status:attack, "
     "option:3, val:500, calc:add, buff_animation:enhance_unit_all_attack01]"},
    {"STﾊﾟﾈﾙ(無属性お邪魔,3T,赤攻up)",
     " [effect:status_panel, target:unit_all, block_type:jammer, color01:nothing, turn:3, status:attack, "
     "buff_target:unit_red, option:-1, val:500, calc:add, buff_animation:enhance_unit_all_attack02_unit01]"},
    {"STﾊﾟﾈﾙ(全お邪魔,3T,赤攻up)",
     " [effect:status_panel, target:unit_all, block_type:jammer, color01:block_all, turn:3, status:attack, "
     "buff_target:unit_red, option:-1, val:500, calc:add, buff_animation:enhance_unit_all_attack02_unit01]"},
    {"STﾊﾟﾈﾙ(お邪魔無青赤,3T,赤攻up)",
     " [effect:status_panel, target:unit_all, block_type:jammer, color01:nothing, "
     "color02:block_blue,　color03:block_red,　turn:3, status:attack, buff_target:unit_red, option:-1, "
     "val:500, calc:add, buff_animation:enhance_unit_all_attack02_unit01]"},
    {"STﾊﾟﾈﾙ(お邪魔青赤,3T,赤攻up)",
     " [effect:status_panel, target:unit_all, block_type:jammer, "
     "color01:block_blue,　color02:block_red,　turn:3, status:attack, buff_target:unit_red, option:-1, "
     "val:500, calc:add, buff_animation:enhance_unit_all_attack02_unit01]"},
    {"STﾊﾟﾈﾙ(赤,3T,ALL3T攻×0.2UP)",
     "[effect:status_panel, target:unit_all, block_type:normal, color01:block_red, turn:3, status:attack, "
     "option:3, val:0.2, calc:mul, buff_animation:enhance_unit_all_attack01]"},
    {"状態異常無効(全,2ct,ｳｲﾙｽ無効)",
     "[effect:tolerance, target:unit_all, turn:-1, count:2, tolerance_effect:virus, "
     "animation:prevent_abnormal_Unit04]"},
    {"状態異常無効(全,1T,ｳｲﾙｽ無効)",
     "[effect:tolerance, target:unit_all, turn:1, count:-1, tolerance_effect:virus, "
     "animation:prevent_abnormal_Unit04]"},
    {"攻撃力UP(全,3T,+200%)",
     "[effect:enhance_unit, target:unit_all, turn:3, status:attack, val:2, calc:mul, "
     "animation:enhance_unit_all_attack01]"},
    {"防御力UP(全,3T,+1000)",
     "[effect:enhance_unit, target:unit_all, turn:3, status:defense, val:1000, calc:add, "
     "animation:enhance_unit_all_defense01]"},
    {"回復力UP(全,3T,+500%)",
     "[effect:enhance_unit, target:unit_all, turn:3, status:heal, val:5, calc:mul, "
     "animation:enhance_unit_all_heal01]"},
    {"タップ数UP(全,3T,+2)",
     "[effect:enhance_unit, target:unit_all, turn:3, status:action, val:2, calc:add, "
     "animation:enhance_unit_one_action01]"},
    {"ダメージ軽減(全,3T,全攻撃を50％軽減)",
     "[effect:reduction, target:unit_all, turn:3, color:all, val:0.5, animation:reduction_one01]"},
    {"ダメージ軽減(全,3T,ｺﾞｯﾄﾞorﾃｸﾆｶﾙを1に)",
     "[effect:reduction, target:unit_all, reduction_target:enemy_god/enemy_technical/or, turn:3, val:1, "
     "animation:reduction_one02]"},
    {"状態異常無効(全,3T,ウィルス無効)",
     "[effect:tolerance, target:unit_all, turn:3, count:-1, tolerance_effect:virus, "
     "animation:prevent_abnormal_Unit04]"},
    {"ウィルス解除", "[effect:cure, bad_status:virus, animation:cure01]"},
    {"状態異常無効(全,5回,スリープ無効)",
     "[effect:tolerance, target:unit_all, turn:-1, count:5, tolerance_effect:sleep, "
     "animation:prevent_abnormal_Unit04]"},
    {"状態異常無効(全,3T,ハッキング無効)",
     "[effect:tolerance, target:unit_all, turn:3, count:-1, tolerance_effect:hacking, "
     "animation:prevent_abnormal_Unit04]"},
    {"カウンター(全,3T,全攻撃を攻撃者に)",
     "[effect:counter_new, target:unit_all, turn:3, invoke_condition:enemy_all, counter_target:attacker, "
     "val:10, animation:counter_buff03]"},
    {"カウンター(単,3T,全攻撃を攻撃者に)",
     "[effect:counter_new, target:myself, turn:3, invoke_condition:enemy_all, counter_target:attacker, "
     "val:10, animation:counter_buff03]"},
    {"カウンター[古](全,1T,全攻撃を攻撃者に)", "[effect:counter, target:enemy_all, turn:1, val:1]"},
    {"攻撃力DOWN(全,3T,-50%)",
     "[effect:attack_break, target:enemy_all, turn:3, val:0.5, calc:mul, animation:attack_break01]"},
    {"防御力DOWN(全,3T,-1000)",
     "[effect:guard_break, target:enemy_all, turn:3, val:1000, calc:add, animation:guard_break01]"},
    {"号令(全,3T,攻撃力の1倍で攻撃)",
     "[effect:attack_command, target:unit_all, turn:3, val:1, animation:unit_all_attack_command04]"},
    {"号令(全,3T,攻撃力の1.5倍で攻撃,自身強化)",
     "[effect:enhance_attack_command, target:unit_all, turn:3, val:1.5, "
     "animation:unit_all_attack_command04]"},
    {"ダメージUP(全,3T,通常攻撃のダメージ×2)",
     "[effect:damage_up, target:unit_all, turn:3, val:2, type01:attack, option:killer]"},
    {"ダメージUP(全,カウンター、3T)",
     "[effect:damage_up, target:unit_all, turn:3, val:2, type01:all, type02:counter, option:killer]"},
    {"ダメージUP(全,カウンター、3T)",
     "[effect:damage_up, target:enemy_all, turn:3, val:2, type01:all, type02:counter, option:killer]"},
    {"SPブースト(全,3T,回復量+1)", "[effect:freq_sp_turn, target:unit_all, turn:3, count:1]"},
    {"バリア(全,永続,1000まで無効化)",
     "[effect:damage_barrier, target:unit_all, turn:-1, val:1000, animation:activate_shield]"},
    {"BGM変更(永続,谷の朝,クロスフェード3秒)",
     "[effect:play_bgm, turn:-1, bgm_path:BGM/BattleNormal5000, fade_mode:cross_fade, fade_time:3]"},
    {"挑発(自,100%)", "[effect:provocation, target:myself, turn:3, rate:1.0, animation:provocation]"},
    {"背景変更(クロス)",
     "[effect:set_background, turn:-1, background_id:965, switching_mode:cross_fade, duration:1.0]"},
    {"背景変更(前方)",
     "[effect:set_background, turn:-1, background_id:965, switching_mode:front, duration:1.0]"},
    {"ウィルス(全,3T,100％,攻撃力×0.5)",
     "[effect:virus, target:enemy_all, turn:3, rate:1, val:0.5, animation:virus01]"},
    {"ウィルス(全,3T,100％,固定値)",
     "[effect:virus, target:enemy_all, turn:3, rate:1, val:1000, damage_type:fix, animation:virus01]"},
    {"スリープ(全,3T,50％,個別確率計算)",
     "[effect:sleep, target:enemy_all, turn:3, rate:0.5, calc_type:target_one, animation:sleep01]"},
    {"ハッキング(全,3T,50％,個別確率計算)",
     "[effect:hacking, target:enemy_all, turn:3, rate:0.5, calc_type:target_one, animation:sleep01]"},
    {"ｽｷﾙﾊﾞｲﾝﾄﾞ(全,3T,50％,個別確率計算)",
     "[effect:hungup, target:enemy_all, turn:3, rate:0.5, calc_type:target_one, animation:hungup01]"},
    {"ﾌｨｰﾊﾞｰﾊﾞｲﾝﾄﾞ(全,3T,100％)", "[effect:hungup_fever, turn:3]"},
    {"効果音再生(全)", "[effect:play_sound_effect, val:0.1, file_name:sse_018]"},
    {"パネル強化(赤,1T)",
     "[effect:enhance_block, target:unit_all, block_type:normal, color01:block_red, turn:1, val:100.0, "
     "enhance_type:strong]"},
    {"パネル強化(赤,青,1T)",
     "[effect:enhance_block, target:unit_all, block_type:normal, color01:block_red, color02:block_blue, "
     "turn:1, val:100.0, enhance_type:strong]"},
    {"パネル強化(赤,青,緑, 2T)",
     "[effect:enhance_block, target:unit_all, block_type:normal, color01:block_red, color02:block_blue, "
     "color03:block_green, turn:2, val:100.0, enhance_type:strong]"},
    {"パネル強化(赤,青,緑,黄, 2T)",
     "[effect:enhance_block, target:unit_all, block_type:normal, color01:block_red, color02:block_blue, "
     "color03:block_green, color04:block_yellow, turn:2, val:100.0, enhance_type:strong]"},
    {"パネル強化(赤,青,緑,黄,ハート 2T)",
     "[effect:enhance_block, target:unit_all, block_type:normal, color01:block_red, color02:block_blue, "
     "color03:block_green, color04:block_yellow, color05:block_heart, turn:2, val:100.0, "
     "enhance_type:strong]"},
    {"パネル強化(normal, 2T)",
     "[effect:enhance_block, target:unit_all, block_type:normal, color01:block_all, turn:2, val:100.0, "
     "enhance_type:strong]"},
    {"パネル強化(ハート, 3T)",
     "[effect:enhance_block, target:unit_all, block_type:normal, color01:block_heart, turn:3, val:100.0, "
     "enhance_type:strong]"},
    {"パネル弱化(赤,1T)",
     "[effect:enhance_block, target:unit_all, block_type:normal, color01:block_red, turn:1, val:100.0, "
     "enhance_type:weak]"},
    {"パネル弱化(赤,青,1T)",
     "[effect:enhance_block, target:unit_all, block_type:normal, color01:block_red, color02:block_blue, "
     "turn:1, val:100.0, enhance_type:weak]"},
    {"パネル弱化(赤,青,緑, 2T)",
     "[effect:enhance_block, target:unit_all, block_type:normal, color01:block_red, color02:block_blue, "
     "color03:block_green, turn:2, val:100.0, enhance_type:weak]"},
    {"パネル弱化(赤,青,緑,黄, 2T)",
     "[effect:enhance_block, target:unit_all, block_type:normal, color01:block_red, color02:block_blue, "
     "color03:block_green, color04:block_yellow, turn:2, val:100.0, enhance_type:weak]"},
    {"パネル弱化(赤,青,緑,黄,ハート 2T)",
     "[effect:enhance_block, target:unit_all, block_type:normal, color01:block_red, color02:block_blue, "
     "color03:block_green, color04:block_yellow, color05:block_heart, turn:2, val:100.0, enhance_type:weak]"},
    {"パネル弱化(normal, 2T)",
     "[effect:enhance_block, target:unit_all, block_type:normal, color01:block_all, turn:2, val:100.0, "
     "enhance_type:weak]"},
    {"パネル強化(ボム)(赤,1T)",
     "[effect:enhance_block, target:unit_all, block_type:crack_bomb, color01:block_red, turn:1, val:100.0, "
     "enhance_type:strong]"},
    {"パネル強化(ボム)(赤,青,1T)",
     "[effect:enhance_block, target:unit_all, block_type:crack_bomb, color01:block_red, color02:block_blue, "
     "turn:1, val:100.0, enhance_type:strong]"},
    {"パネル強化(ボム)(赤,青,緑, 2T)",
     "[effect:enhance_block, target:unit_all, block_type:crack_bomb, color01:block_red, color02:block_blue, "
     "color03:block_green, turn:2, val:100.0, enhance_type:strong]"},
    {"パネル強化(ボム)(赤,青,緑,黄, 2T)",
     "[effect:enhance_block, target:unit_all, block_type:crack_bomb, color01:block_red, color02:block_blue, "
     "color03:block_green, color04:block_yellow, turn:2, val:100.0, enhance_type:strong]"},
    {"パネル強化(ボム)(赤,青,緑,黄,ハート 2T)",
     "[effect:enhance_block, target:unit_all, block_type:crack_bomb, color01:block_red, color02:block_blue, "
     "color03:block_green, color04:block_yellow, color05:block_heart, turn:2, val:100.0, "
     "enhance_type:strong]"},
    {"パネル強化(ボム)(normal, 2T)",
     "[effect:enhance_block, target:unit_all, block_type:crack_bomb, color01:block_all, turn:2, val:100.0, "
     "enhance_type:strong]"},
    {"パネル弱化(ボム)(赤,1T)",
     "[effect:enhance_block, target:unit_all, block_type:crack_bomb, color01:block_red, turn:1, val:100.0, "
     "enhance_type:weak]"},
    {"パネル弱化(ボム)(赤,青,1T)",
     "[effect:enhance_block, target:unit_all, block_type:crack_bomb, color01:block_red, color02:block_blue, "
     "turn:1, val:100.0, enhance_type:weak]"},
    {"パネル弱化(ボム)(赤,青,緑, 2T)",
     "[effect:enhance_block, target:unit_all, block_type:crack_bomb, color01:block_red, color02:block_blue, "
     "color03:block_green, turn:2, val:100.0, enhance_type:weak]"},
    {"パネル弱化(ボム)(赤,青,緑,黄, 2T)",
     "[effect:enhance_block, target:unit_all, block_type:crack_bomb, color01:block_red, color02:block_blue, "
     "color03:block_green, color04:block_yellow, turn:2, val:100.0, enhance_type:weak]"},
    {"パネル弱化(ボム)(赤,青,緑,黄,ハート 2T)",
     "[effect:enhance_block, target:unit_all, block_type:crack_bomb, color01:block_red, color02:block_blue, "
     "color03:block_green, color04:block_yellow, color05:block_heart, turn:2, val:100.0, enhance_type:weak]"},
    {"パネル弱化(ボム)(normal, 2T)",
     "[effect:enhance_block, target:unit_all, block_type:crack_bomb, color01:block_all, turn:2, val:100.0, "
     "enhance_type:weak]"},
    {"パネル強化(normal,myself)",
     "[effect:enhance_block, target:myself, block_type:normal, color01:block_all, turn:2, val:100.0, "
     "enhance_type:strong]"},
    {"パネル弱化(通常、ボム)",
     "[effect:enhance_block, target:unit_all, block_type:normal, color01:block_all, turn:2, val:100.0, "
     "enhance_type:weak],[effect:enhance_block, target:unit_all, block_type:crack_bomb, color01:block_all, "
     "turn:2, val:100.0, enhance_type:weak]"},
    {"パネル強化(青ボム10)",
     "[effect:enhance_block, target:unit_all, block_type:crack_bomb, color01:block_blue, turn:2, val:10.0, "
     "enhance_type:strong]"},
    {"パネル強化(緑ボム5)",
     "[effect:enhance_block, target:unit_all, block_type:crack_bomb, color01:block_green, turn:2, val:5.0, "
     "enhance_type:strong]"},
    {"多色チェイン(赤,2T)",
     "[effect:multicolor_chain, target:unit_all, color01:block_red, turn:2, "
     "animation:chain_all],[effect:multicolor_chain, target:unit_all, color01:block_green, turn:2, "
     "animation:chain_all]"},
    {"多色チェイン(赤,青,2T)",
     "[effect:multicolor_chain, target:unit_all, color01:block_red, color02:block_blue, turn:2, "
     "animation:chain_all]"},
    {"多色チェイン(緑,青,2T)",
     "[effect:multicolor_chain, target:unit_all, color01:block_green, color02:block_blue, turn:2, "
     "animation:chain_all]"},
    {"多色チェイン(緑起点,赤,1T)",
     "[effect:multicolor_chain, target:myself, starting_block:block_green,color01:block_red, turn:1, "
     "animation:chain_oneway]"},
    {"多色チェイン(赤起点,緑,1T)",
     "[effect:multicolor_chain, target:myself, starting_block:block_red, color01:block_green, turn:1, "
     "animation:chain_oneway]"},
    {"多色チェイン(赤起点,緑,ハート,1T)",
     "[effect:multicolor_chain, target:myself, starting_block:block_red, color01:block_green, "
     "color02:block_heart, turn:1, animation:chain_oneway]"},
    {"多色チェイン(赤起点,緑,ハート,jammer,1T)",
     "[effect:multicolor_chain, target:myself, starting_block:block_red, color01:block_green, "
     "color02:block_heart, block_type:jammer, turn:1, animation:chain_oneway]"},
    {"多色チェイン(暗闇,2T)",
     "[effect:multicolor_chain, target:unit_all, block_status:dark, turn:2, animation:chain_all]"},
    {"多色チェイン(無効,2T)",
     "[effect:multicolor_chain, target:unit_all, block_status:disable, turn:2, animation:chain_all]"},
    {"多色チェイン(強化,2T)",
     "[effect:multicolor_chain, target:unit_all, block_status:enhance, turn:2, animation:chain_all]"},
    {"多色チェイン(プロテクト,2T)",
     "[effect:multicolor_chain, target:unit_all, block_status:protect, turn:2, animation:chain_all]"},
    {"多色チェイン(時限式,2T)",
     "[effect:multicolor_chain, target:unit_all, block_type:time_bomb, turn:2, animation:chain_all]"},
    {"多色チェイン(お邪魔,2T)",
     "[effect:multicolor_chain, target:unit_all, block_type:jammer, turn:2, animation:chain_all]"},
    {"多色チェイン(ダメージ,2T)",
     "[effect:multicolor_chain, target:unit_all, block_type:damage, turn:2, animation:chain_all]"},
    {"多色チェイン(ハッキング,2T)",
     "[effect:multicolor_chain, target:unit_all, block_type:hacking, turn:2, animation:chain_all]"},
    {"攻撃DOWN(全,3T,-1000)",
     "[effect:degrade_unit, target:unit_all, turn:3, status:attack, val:1000, calc:add]"},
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
    {"レッドフィールド",
     "[effect:field_enhance, target:or/unit_red/enemy_red, turn:3, status:attack, val:2, calc:mul, "
     "name:red_field, animation:unit_field]"},
    {"ブルーフィールド",
     "[effect:field_enhance, target:or/unit_blue/enemy_blue, turn:3, status:attack, val:2, calc:mul, "
     "name:blue_field, animation:unit_field]"},
    {"ウィルスフィールド",
     "[effect:field_virus, target:or/unit_all/enemy_all, turn:3, rate:1, val:1000, damage_type:fix, "
     "name:virus_field, animation:unit_field]"},
    {"フィールドダメージ軽減[Ostrel仕様](敵味方,3T,全攻撃を50％軽減)",
     "[effect:field_reduction_ostrel, target:or/unit_all/enemy_all, turn:3, color:all, val:0.5, "
     "name:ostrel_field, animation:ostrel_field]"},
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
     "option:killer, name:green_field, animation:unit_field]"},
    {"ダメージUPフィールド(全,3T,全ダメージ×2)",
     "[effect:field_damage_up, target:or/unit_all/enemy_all, turn:3, val:2, type01:all, option:killer, "
     "name:green_field, animation:unit_field]"},
    {"魔法少女Ostrelフィールド",
     "[effect:field_enhance, target:unit_all, turn:5, status:attack, val:3, calc:mul, name:ostrel_field, "
     "animation:ostrel_field]"},
};

const std::vector<SkillSample> kPuzzle{
    {"全パネル無効化テスト用(99T)",
     "[effect:dis_heart, turn:99, animation:enemy_dis_heart],[effect:dis_panel, turn:99, target:block_red, "
     "animation:enemy_dis_red],[effect:dis_panel, turn:99, target:block_green, "
     "animation:enemy_dis_green],[effect:dis_panel, turn:99, target:block_blue, "
     "animation:enemy_dis_blue],[effect:dis_panel, turn:99, target:block_yellow, "
     "animation:enemy_dis_yellow],[effect:dis_bomb, turn:99, target:block_heart, "
     "animation:enemy_disBomb_heart],[effect:dis_bomb, turn:99, target:block_red, "
     "animation:enemy_disBomb_red],[effect:dis_bomb, turn:99, target:block_green, "
     "animation:enemy_disBomb_green],[effect:dis_bomb, turn:99, target:block_blue, "
     "animation:enemy_disBomb_blue],[effect:dis_bomb, turn:99, target:block_yellow, "
     "animation:enemy_disBomb_yellow],[effect:invalidate_crash_panel, target:unit_all, turn:99, count:99, "
     "animation:enemy_dis_crashPanel]"},
    {"パネル変換(赤を全てSCPに)",
     "[effect:force_change_block, new_block:crash, target:block_red, count:0, val:46, "
     "animation:change_block],[effect:force_change_block, new_block:magnet, color:block_red, "
     "target:block_blue, count:1, val:79, animation:change_block]"},
    {"パネル変換(赤を全てSCPに)",
     "[effect:force_change_block, new_block:crash, target:block_red, count:0, val:46, "
     "animation:change_block]"},
    {"パネル変換(青をMP1個)",
     "[effect:force_change_block, new_block:magnet, target:block_blue, count:1, color:block_blue, val:79, "
     "animation:change_block]"},
    {"チャージパネル",
     "[effect:charge_panel, turn:5, x:320, y:200, color:blue, val:10, skill_id:210001, "
     "animation:bomb_influence04]"},
    {"チャージパネル(重なるチェック)",
     "[effect:charge_panel, turn:5, x:340, y:220, color:red, val:10, skill_id:210001, "
     "animation:bomb_influence04]"},
    {"チャージパネル",
     "[effect:charge_panel, turn:5, x:160, y:200, color:green, val:10, skill_id:210001, "
     "animation:bomb_influence04]"},
    {"チャージパネル",
     "[effect:charge_panel, turn:5, x:480, y:200, color:yellow, val:10, skill_id:210001, "
     "animation:bomb_influence04]"},
    {"チャージパネル(アニメ無し)",
     "[effect:charge_panel, turn:5, x:320, y:200, color:blue, val:10, skill_id:210001, "
     "show_animation:false]"},
    {"耐久パネル変換(3)",
     "[effect:force_change_durable, new_block:durable, target:block_red, color:block_green, val:10, count:5, "
     "min_time_count:3, animation:change_block]"},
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
    {"パネル変換(すべて通常パネルに)",
     "[effect:force_change_block, new_block:normal, target:block_all, count:0, val:0, "
     "animation:change_block]"},
    {"パネル変換(複数指定)",
     "[effect:force_change_block, new_block:crash, target:block_all, ignore01:crash, ignore02:color_break, "
     "countList01:3, valList01:11, countList02:2, valList02:24, countList03:5, valList03:6, "
     "animation:change_block]"},
    {"パネル変換(C,CB以外でSCP3個に)",
     "[effect:force_change_block, new_block:crash, target:block_all, ignore01:crash, ignore02:color_break, "
     "count:3, val:46, animation:change_block]"},
    {"パネル変換(プラス効果とハート以外赤に)",
     "[effect:force_change_block, new_block:block_red, target:block_all, ignore01:block_positive, "
     "ignore02:block_heart, count:0, val:0, animation:change_block]"},
    {"パネル変換(マイナス効果以外お邪魔に)",
     "[effect:force_change_block, new_block:jammer, target:block_all, ignore01:block_negative, count:0, "
     "val:1, animation:change_block]"},
    {"パネル変換(時限式をcp)",
     "[effect:force_change_block, new_block:crash, target:time_bomb, count:0, val:12, "
     "animation:change_block]"},
    {"ハイパーマグネット生成(4T,乱,赤緑青黄,G5)",
     "[effect:force_change_magnet, target:block_all, count:1, red:1, green:1, blue:1, yellow:1, heart:0, "
     "reverse:0, generate:1, turn:4, animation:change_block]"},
    {"パネル変換(赤,5) > ハイパーマグネット生成(4T,赤,G5)",
     "[effect:force_change_block, new_block:block_red, target:block_all, count:5, val:0, "
     "animation:change_block],[effect:force_change_magnet, target:block_all, color:block_red, count:1, "
     "red:1, green:0, blue:0, yellow:0, heart:0, reverse:0, generate:1, turn:4, animation:change_block]"},
    {"マグネット生成(4T,乱,赤緑青黄)",
     "[effect:force_change_magnet, target:block_all, count:1, red:1, green:1, blue:1, yellow:1, heart:0, "
     "reverse:0, generate:0, turn:4, animation:change_block]"},
    {"マグネット生成(4Tx2,赤青,黄青緑赤)",
     "[effect:force_change_magnet, target:block_all, color:block_red, count:1, red:1, green:0, blue:1, "
     "yellow:0, heart:0, reverse:1, generate:0, turn:4, animation:change_block],[effect:force_change_magnet, "
     "target:block_all, color:block_blue, count:1, red:1, green:1, blue:1, yellow:1, heart:0, reverse:1, "
     "generate:0, turn:4, animation:change_block]"},
    {"パネル変換(C,CB以外でMP1個)",
     "[effect:force_change_block, new_block:magnet, target:block_all, ignore01:crash, ignore02:color_break, "
     "count:1, color:block_red, val:79, animation:change_block]"},
    {"パネル変換(お邪魔を全て赤ボムに)",
     "[effect:force_change_block, new_block:crack_bomb, target:jammer, count:0, color:block_red, val:12, "
     "animation:change_block]"},
    {"パネル入れ替え(赤と黄)", "[effect:exchange_block, block01:block_red, block02:block_yellow]"},
    {"パネル入れ替え(青→緑→ハート→青)",
     "[effect:exchange_block, block01:block_blue, block02:block_green, block03:block_heart]"},
    {"CP成長(10個までのCPを+3)", "[effect:crash_growth, val:3, count:10, animation:change_block]"},
    {"ボム成長(全てのボムを+5)", "[effect:scale_bomb, val:5, count:-1, animation:change_block]"},
    {"CPからCP(ランダム)", "[effect:change_crash_panel, index:1, val:12, take_over:0, count:5]"},
    {"プロテクト全解除", "[effect:releaser, target:enemy]"},
    {"パネル破壊", "[effect:break_block_only, count:10, color01:block_red, color02:block_blue]"},
    {"盤面拡張(3T,全,パネル +60)",
     "[effect:panel_max, turn:3, val:92, target:unit_all, animation:panel_max_UP]"},
    {"盤面拡張(3T,全,パネル +46)",
     "[effect:panel_max, turn:3, val:46, target:unit_all, animation:panel_max_UP]"},
    {"盤面拡張(3T,全,パネル -30)",
     "[effect:panel_max, turn:3, val:-30, target:unit_all, animation:panel_max_DOWN]"},
    {"盤面拡張(5T,赤,パネル +20)",
     "[effect:panel_max, turn:5, val:20, target:unit_red, animation:panel_max_UP]"},
    {"盤面拡張(5T,赤,パネル -30)",
     "[effect:panel_max, turn:5, val:-30, target:unit_red, animation:panel_max_DOWN]"},
    {"盤面拡張(5T,全,パネル -50)",
     "[effect:panel_max, turn:5, val:-50, target:unit_all, animation:panel_max_DOWN]"},
    {"パネル出現率(3T,赤を超大UP)",
     "[effect:change_panel_ratio, turn:3, block_type:red, val:1.2, animation:block_incidence04]"},
    {"ドロップ変化(3T,全を20%で赤ボム)",
     "[effect:drop_block, turn:3, block_type:crack_bomb, block_color:block_red, color:block_all, val:12, "
     "rate:0.2, animation:bomb_influence04]"},
    {"ドロップ変化(3T,全を50%でCP)",
     "[effect:drop_block, block_type:crash, color:block_all, cp_drop_target:invoker, add_index:2, val:8, "
     "rate:0.5, turn:3, animation:crash_influence04]"},
    {"ドロップ変化(3T,全を100%でマグネット(3〜5ターン))",
     "[effect:drop_block, block_type:magnet, color:block_all, val:31, rate:1, turn:3, min_time_count:3, "
     "max_time_count:5]"},
    {"ドロップ変化(3T,CP最大5個100%)",
     "[effect:drop_block, block_type:crash, color:block_all, cp_drop_target:invoker, add_index:0, val:8, "
     "rate:1.0, turn:3, animation:crash_influence04, max_count:5]"},
    {"ドロップ変化(3T,10%でCPランダム)",
     "[effect:drop_block, block_type:crash, color:block_all, cp_drop_target:random, val:8, rate:0.1, turn:3, "
     "animation:crash_influence04]"},
    {"ドロップ変化(3T,100%CPﾗﾝﾀﾞﾑ,5個)",
     "[effect:drop_block, block_type:crash, color:block_all, val:0, val01:8, weight01:0.75, val02:24, "
     "weight02:0.20, val03:32, weight03:0.05, rate:1.0, cp_drop_target:random, turn:3, min_time_count:3, "
     "max_time_count:5, max_count:5]"},
    {"ドロップ変化(3T,100%CPｻｲｽﾞﾗﾝﾀﾞﾑ,∞個)",
     "[effect:drop_block, block_type:crash, color:block_all, val:0, val01:8, weight01:0.5, val02:24, "
     "weight02:0.3, val03:32, weight03:0.2, rate:1.0, cp_drop_target:random, turn:3, "
     "animation:crash_influence04]"},
    {"CP生成短縮(全,3T,4短縮)",
     "[effect:crash_condition, target:unit_all, turn:3, val:-4, animation:crash_panel_reduce03]"},
    {"ボム爆風増加(全,3T,100%,2倍に)",
     "[effect:change_bomb_range, target:unit_all, turn:3, rate:1, val:2, animation:bomb_big]"},
    {"ディスパネル無効(全,3T,全ディスパネル)",
     "[effect:invalidate_dis_panel, target:unit_all, turn:3, block_type:block_all]"},
    {"パネルブレイク(全,3T,お邪魔破壊)",
     "[effect:panel_break, target:unit_all, turn:3, block_type01:jammer, break_type:all]"},
    {"パネルブレイク(全,3T,プロテクト破壊)",
     "[effect:panel_break, target:unit_all, turn:3, block_type01:freeze, break_type:all]"},
    {"パネルブレイク(全,3T,ダメージ破壊)",
     "[effect:panel_break, target:unit_all, turn:3, block_type01:damage, break_type:all]"},
    {"赤パネル出現率操作禁止(3T)", "[effect:invalidate_change_panel_ratio, turn:3, block_color:red]"},
    {"赤色パネル5個破壊毎に攻撃力UP",
     "[effect:break_count_enhance_unit, target:unit_all, turn:3, status:attack, val:1000, calc:add, "
     "animation:enhance_unit_all_attack05, count01:5, count02:10, count03:15, count04:20, val01:5000, "
     "val02:10000, val03:15000, val04:20000, target_type01:block_all, target_color01:block_red]"},
    {"パネル吸収攻撃(単体,赤,青×0.1+1000)",
     "[effect:break_attack, target:enemy_one, color:red, val:0.1, lowest_val:1000, count:-1, "
     "block01:block_blue]"},
    {"パネル吸収固定攻撃(単体,赤,邪×1000)",
     "[effect:break_attack_fix, target:enemy_one, val:1000, lowest_val:0, count:-1, color:red, "
     "block01:jammer]"},
    {"パネル吸収回復(10ﾗﾝﾀﾞﾑ×0.1+3000)",
     "[effect:break_heal_ratio, val:0.1, lowest_val:3000, count:10, block01:block_all, animation:heal01]"},
    {"パネル吸収固定回復(C以外×1000)",
     "[effect:break_heal_fix, val:1000, lowest_val:0, count:-1, block01:block_all, ignore01:crash, "
     "animation:heal01]"},
    {"パネル吸収バフ(全,ATK:時限破壊×100)",
     "[effect:break_enchance_unit, target:unit_all, val:100, lowest_val:0, count :-1, status:attack, turn:3, "
     "block01:time_bomb, calc:add, animation:enhance_unit_all_attack01]"},
    {"パネル破壊攻撃(盤面状況)",
     "[effect:puzzle_situation, target:enemy_one, val:10.0, lowest_val:1000, base_val:3, count:3, "
     "block01:time_bomb, val_type:count, break_type:situation]"},
    {"パネル破壊攻撃(盤面状況)",
     "[effect:puzzle_situation_fix, target:enemy_one, val:1.0, lowest_val:1000, max_val:100000, base_val:3, "
     "count:3, block01:time_bomb, val_type:count, break_type:absorb]"},
    {"パネル吸収攻撃(単体,赤,青,プロテクト×0.1+1000)",
     "[effect:break_attack, target:enemy_one, color:red, val:0.1, lowest_val:1000, count:-1, "
     "block01:block_nothing, block_status:protect, block02:block_blue]"},
    {"パネル吸収攻撃(単体,赤,青,プロテクト×0.1+1000)",
     "[effect:break_attack, target:enemy_one, color:red, val:0.1, lowest_val:1000, count:-1, block01:nothig, "
     "block_status:protect]"},
    {"フィーバーパネル変化",
     "[effect:fever_drop_block, target:unit_all, turn:3, block_type:normal, "
     "rate:1.5],[effect:fever_drop_block, target:unit_all, turn:3, block_type:heal, rate:1.0]"},
    {"部分変換(円)crashに変換",
     "[effect:change_range_block, block_change:1, base_type:1, square_count:3, position01:4, value_rad01:3, "
     "new_block:crash, target:block_all, count:0, val:6, animation:change_range_block]"},
    {"部分変換(円)ダメージパネルに変換",
     "[effect:change_range_block, block_change:1, base_type:1, square_count:3, position01:4, value_rad01:3, "
     "new_block:damage, target:block_all, count:0, val:6, animation:change_range_block]"},
    {"部分変換(円)時限式をcrashに変換",
     "[effect:change_range_block, block_change:1, base_type:1, square_count:3, position01:4, value_rad01:3, "
     "new_block:crash, target:time_bomb, count:0, val:6, animation:change_range_block]"},
    {"部分変換(矩形)",
     "[effect:change_range_block, block_change:1, square_count:2, position01:3, value_h01:1, value_w01:1, "
     "new_block:crash, target:block_all, count:0, val:6, animation:change_range_block]"},
    {"部分変換(ライン)",
     "[effect:change_range_block, block_change:1, base_type:1, square_count:9, position01:4, value_h01:9, "
     "value_w01:1, value_rad01:1.5, position02:36, value_h02:1, value_w02:9, value_rad02:1.0, "
     "new_block:crash, target:block_all, count:0, val:6, animation:change_block]"},
    {"部分変換(円)crashに変換(白Nirra)",
     "[effect:change_range_block, block_change:1, base_type:1, square_count:3, position01:2, value_rad01:2, "
     "new_block:crash, target:block_all, count:0, val:6, animation:change_range_block]"},
    {"部分変換(円)crashに変換(黒Nirra)",
     "[effect:change_range_block, block_change:1, base_type:1, square_count:3, position01:6, value_rad01:2, "
     "new_block:crash, target:block_all, count:0, val:6, animation:change_range_block]"},
    {"レーザー連続",
     "[effect:laser, type:vertical, angle:0, size:200, x:320, y:60], [effect:laser, type:horizontal, "
     "angle:0, size:400, x:640, y:240],[effect:laser, type:cross, angle:-135, size:150, x:320, y:240]"},
    {"レーザーcross", "[effect:laser, type:cross, angle:-135, size:150, x:320, y:240]"},
    {"レーザー横(ignore)",
     "[effect:laser, type:horizontal, angle:0, size:200, x:640, y:240, ignore01:crash]"},
    {"レーザー横", "[effect:laser, type:horizontal, angle:0, size:200, x:640, y:240]"},
    {"レーザー縦(上方向)", "[effect:laser, type:vertical, angle:0, size:200, x:320, y:60]"},
    {"レーザー縦(上方向)", "[effect:laser, type:vertical, angle:0, size:300, x:200, y:60]"},
    {"レーザー縦(下方向)", "[effect:laser, type:vertical, angle:180, size:200, x:320, y:420]"},
    {"レーザー縦(下方向)", "[effect:laser, type:vertical, angle:180, size:300, x:440, y:420]"},
    {"iceレーザー縦(上方向)",
     "[effect:laser, type:vertical, angle:0, size:200, x:320, y:60, animation01:ice_laser]"},
    {"iceレーザー横",
     "[effect:laser, type:horizontal, angle:0, size:200, x:640, y:240, animation01:ice_laser]"},
    {"iceレーザーcross",
     "[effect:laser, type:cross, angle:-135, size:150, x:320, y:240, animation01:ice_laser]"},
    {"リルの氷レーザー",
     "[effect:laser, type:horizontal, angle:0, size:260, x:640, y:240, animation01:ice_laser]"},
    {"ミストの氷レーザー",
     "[effect:laser, type:vertical, angle:0, size:260, x:320, y:60, animation01:ice_laser]"},
    {"レーザー(Nirra)",
     "[effect:laser, type:vertical, angle:0, size:220, x:320, y:60, animation01:nirra_laser]"},
    {"レーザー(Tovra)",
     "[effect:laser, type:horizontal, angle:0, size:220, x:640, y:240, animation01:tovra_laser]"},
    {"レーザー(Sebra)",
     "[effect:laser, type:horizontal, angle:180, size:220, x:1, y:250, animation01:sebra_laser]"},
    {"レーザー(Holt)",
     "[effect:laser, type:horizontal, angle:0, size:220, x:640, y:250, animation01:holt_laser]"},
    {"レーザー(NirraTovra)",
     "[effect:laser, type:cross, angle:-135, size:150, x:320, y:240, animation01:tovra_laser, "
     "animation02:nirra_laser]"},
    {"レーザー(SebraHolt)",
     "[effect:laser, type:horizontal, angle:180, size:220, x:1, "
     "y:250,animation01:sebra_laser],[effect:laser, type:horizontal, angle:0, size:220, x:640, "
     "y:250,animation01:holt_laser],"},
    {"エンバーのレーザー",
     "[effect:laser, type:horizontal, angle:0, size:220, x:640, y:250, animation01:holt_laser],"},
    {"ファーンのレーザー",
     "[effect:laser, type:vertical, angle:0, size:220, x:320, y:60, animation01:sebra_laser]"},
    {"レーザー(横)", "[effect:laser, type:horizontal, angle:180, size:200, x:1, y:240]"},
    {"デューンのレーザー",
     "[effect:laser, type:cross, angle:-45, size:180, x:320, y:240, animation01:tovra_laser]"},
    {"リルのパネル変換",
     "[effect:force_change_block, new_block:block_blue, target:block_all, ignore01:block_positive, count:0, "
     "val:0, animation:change_block]"},
    {"モスのレーザー",
     "[effect:laser, type:vertical, angle:180, size:220, x:320, y:420, animation01:nirra_laser]"},
};

const std::vector<SkillSample> kOthers{
    {"divezav変身前スキル（自傷なし）",
     "[effect:damage_fix, target:enemy_one, color:blue, val:1000000, "
     "animation:damage_one_blue06],[effect:transform, target:myself, turn:-1, unit_id:662, "
     "animation:transform01],[effect:sp_boost, target:myself, val:99, animation:sp_boost_one02]"},
    {"divezav変身前スキル",
     "[effect:hp_spend, val:0.49, hpSpend_type:1, animation:spend_hp],[effect:damage_fix, target:enemy_one, "
     "color:blue, val:1000000, animation:damage_one_blue06],[effect:transform, target:myself, turn:-1, "
     "unit_id:662, animation:transform01],[effect:sp_boost, target:myself, val:99, "
     "animation:sp_boost_one02]"},
    {"divezav変身後スキル",
     "[effect:hp_spend, val:0.49, hpSpend_type:1, animation:spend_hp],[effect:damage_fix, target:enemy_all, "
     "color:blue, val:3000000, animation:damage_all_blue06]"},
    {"変身(青:アビ有)", "[effect:transform, target:myself, turn:3, unit_id:2208, animation:transform01]"},
    {"変身(緑:アビ無)", "[effect:transform, target:myself, turn:3, unit_id:2209, animation:transform01]"},
    {"変身（海外）", "[effect:transform, target:myself, turn:3, unit_id:2210, animation:transform01]"},
    {"変身(国内)", "[effect:transform, target:myself, turn:3, unit_id:2211, animation:transform01]"},
    {"変身(谷のまつり:灯りの番人)",
     "[effect:transform, target:myself, turn:-1, unit_id:2212, animation:transform01]"},
    {"モスの足止め(敵の行動を3ターン毎に)",
     "[effect:freq_turn, target:enemy_all, turn:1, val:3, animation:skill_turn_delay_red, option:delay]"},
    {"谷のまつりの足止め(敵の行動を3ターン毎に)",
     "[effect:freq_turn, target:enemy_all, turn:1, val:3, animation:skill_turn_delay_yellow, option:delay]"},
    {"谷のまつりのパネル変換(本番用)",
     "[effect:force_change_block, new_block:crash, target:block_heart, count:0, val:12, "
     "animation:change_block],[effect:freq_turn, target:enemy_all, turn:1, val:3, "
     "animation:skill_turn_delay_yellow, option:delay]"},
    {"HP消費(最大HPの25％)", "[effect:hp_spend, val:0.25, hpSpend_type:1, animation:spend_hp]"},
    {"SP回復(全,+1)", "[effect:sp_boost, target:unit_all, val:1, animation:sp_boost_one02]"},
    {"フィーバーゲージ回復(半分回復)", "[effect:enhance_fever, val:500, animation:fevergauge_up04]"},
    {"フィーバーゲージ固定値回復(10加算)", "[effect:enhance_fever, fix_val:10, animation:fevergauge_up04]"},
    {"フィーバーゲージ固定値回復(300加算)", "[effect:enhance_fever, fix_val:300, animation:fevergauge_up04]"},
    {"フィーバーゲージ固定値回復(30加算) ※複合スキル",
     "[effect:damage_fix, target:enemy_one, color:red, val:3000],[effect:enhance_fever, fix_val:30, "
     "animation:fevergauge_up04]"},
    {"フィーバーレベル回復(5レベル加算)", "[effect:enhance_fever, level:5, animation:fevergauge_up04]"},
    {"フィーバーレベル回復(100レベル加算)", "[effect:enhance_fever, level:100, animation:fevergauge_up04]"},
    {"いてつく(敵全,あらゆる効果)",
     "[effect:remove_enhancement, target:enemy_all, target_effect:all, target_type:all, "
     "animation:frozen_wave_unit]"},
    {"いてつく(味方全,あらゆる効果)",
     "[effect:remove_enhancement, target:unit_all, target_effect:all, target_type:all, "
     "animation:frozen_wave_unit]"},
    {"ドロップ変化(CP先頭以外)",
     "[effect:drop_block, block_type:crash, color:block_all, cp_drop_target:invoker, add_index:2, val:8, "
     "rate:0.5, turn:3, animation:crash_influence04]"},
    {"ドロップ変化(最大数制限)",
     "[effect:drop_block, block_type:crash, color:block_all, cp_drop_target:invoker, add_index:0, val:8, "
     "rate:0.5, turn:3, animation:crash_influence04, max_count:3]"},
    {"hp_spend(HP+ability)", "[effect:hp_spend, val:0.1, hpSpend_type:1, animation:spend_hp]"},
    {"谷のまつりの爆発魔法",
     "[effect:damage_fix_pierce, target:enemy_all, color:red, val:500000],[effect:hp_spend, val:0.5, "
     "hpSpend_type:1, animation:spend_hp]"},
    {"灯りの番人", "[effect:damage_fix_pierce, target:enemy_all, color:yellow, val:100000]"},
    {"ストーリー", "[effect:story, group_id:1, story_id:1]"},
    {"7エネミーステータス",
     "[effect:tolerance, target:unit_all, turn:3, count:-1, tolerance_effect:virus, "
     "animation:prevent_abnormal_Unit04],[effect:tolerance, target:unit_all, turn:3, count:-1, "
     "tolerance_effect:sleep, animation:prevent_abnormal_Unit04],[effect:tolerance, target:unit_all, turn:3, "
     "count:-1, tolerance_effect:hacking, animation:prevent_abnormal_Unit04],[effect:tolerance, "
     "target:unit_all, turn:3, count:-1, tolerance_effect:hungup, "
     "animation:prevent_abnormal_Unit04],[effect:tolerance, target:unit_all, turn:3, count:-1, "
     "tolerance_effect:dark, animation:prevent_abnormal_Unit04],[effect:tolerance, target:unit_all, turn:3, "
     "count:-1, tolerance_effect:time_limit, animation:prevent_abnormal_Unit04],[effect:tolerance, "
     "target:unit_all, turn:3, count:-1, tolerance_effect:bomb_small, animation:prevent_abnormal_Unit04]"},
    {"盛りたくさんパズルテータス",
     "[effect:change_panel_ratio, turn:3, block_type:red, val:1.2, "
     "animation:block_incidence04],[effect:panel_max, turn:3, val:46, target:unit_all, "
     "animation:panel_max_UP],[effect:crash_condition, target:unit_all, turn:3, val:-4, "
     "animation:crash_panel_reduce03],[effect:change_bomb_range, target:unit_all, turn:3, rate:1, val:2, "
     "animation:bomb_big],[effect:enhance_block, target:unit_all, block_type:normal, color01:block_red, "
     "color02:block_blue, color03:block_green, color04:block_yellow, color05:block_heart, turn:3, val:100.0, "
     "enhance_type:strong],[effect:multicolor_chain, target:unit_all, color01:block_red, color02:block_blue, "
     "turn:2, animation:chain_all]"},
    {"灯りの番人のスキルアニメ再生", "[effect:play_animation, target:myself, animation:activate_shield]"},
    {"エンバーのスキルアニメ再生", "[effect:play_animation, target:myself, animation:damage_one_red06]"},
    {"アニメ連続再生",
     "[effect:play_animation, target:myself, animation:damage_one_red06],[effect:play_animation, "
     "target:myself, animation:damage_all_blue06],[effect:play_animation, target:myself, "
     "animation:damage_all_green06]"},
    {"エンバーのアニメ,ドロップ変化,攻撃",
     "[effect:play_animation, target:myself, animation:damage_one_red06],[effect:drop_block, "
     "block_type:crash, color:block_all, cp_drop_target:invoker, add_index:2, val:8, rate:0.5, turn:3, "
     "animation:crash_influence04],[effect:damage, target:enemy_all, color:blue, val:10, "
     "animation:damage_all_blue05]"},
    {"ドロップ変化,エンバーのアニメ,攻撃",
     "[effect:drop_block, block_type:crash, color:block_all, cp_drop_target:invoker, add_index:2, val:8, "
     "rate:0.5, turn:3, animation:crash_influence04],[effect:play_animation, target:myself, "
     "animation:damage_one_red06],[effect:damage, target:enemy_all, color:blue, val:10, "
     "animation:damage_all_blue05]"},
    {"灯りの番人のアニメ,ドロップ変化,攻撃あ",
     "[effect:play_animation, target:myself, animation:activate_shield],[effect:drop_block, "
     "block_type:crash, color:block_all, cp_drop_target:invoker, add_index:2, val:8, rate:0.5, turn:3, "
     "animation:crash_influence04],[effect:damage, target:enemy_all, color:blue, val:10, "
     "animation:damage_all_blue05]"},
    {"ドロップ変化,灯りの番人のアニメ,攻撃",
     "[effect:drop_block, block_type:crash, color:block_all, cp_drop_target:invoker, add_index:2, val:8, "
     "rate:0.5, turn:3, animation:crash_influence04],[effect:play_animation, target:myself, "
     "animation:activate_shield],[effect:damage, target:enemy_all, color:blue, val:10, "
     "animation:damage_all_blue05]"},
    {"灯りの番人のアニメ,爆発",
     "[effect:play_animation, target:myself, animation:activate_shield],[effect:damage_fix_pierce, "
     "target:enemy_all, color:red, val:500000],"},
    {"まつりの踊り手",
     "[effect:play_animation, target:myself, animation:heal05],[effect:damage, target:enemy_all, color:blue, "
     "val:10, animation:damage_all_blue05]"},
    {"まつりの踊り手",
     "[effect:damage, target:enemy_all, color:blue, val:10, "
     "animation:damage_all_blue05],[effect:play_animation, target:myself, animation:heal05]"},
    {"まつりの踊り手",
     "[effect:play_animation, target:myself, animation:heal05],[effect:regenerate, turn:3, target:unit_all, "
     "type:fix, val:10000, animation:heal01]"},
    {"アニメ連続再生",
     "[effect:play_animation, target:myself, animation:heal05],[effect:play_animation, target:myself, "
     "animation:activate_shield]"},
    {"ドロップ変化,灯りの番人のアニメ,攻撃",
     "[effect:drop_block, block_type:crash, color:block_all, cp_drop_target:invoker, add_index:2, val:8, "
     "rate:0.5, turn:3, animation:crash_influence04],[effect:play_animation, target:myself, "
     "animation:activate_shield],[effect:damage, target:enemy_all, color:blue, val:10, "
     "animation:damage_all_blue05],[effect:damage, target:enemy_all, color:blue, val:10, "
     "animation:damage_all_blue05]"},
    {"リルの小アニメ(S),ドロップ変化,攻撃",
     "[effect:play_animation, target:myself, animation:damage_one_blue03],[effect:drop_block, "
     "block_type:crash, color:block_all, cp_drop_target:invoker, add_index:2, val:8, rate:0.5, turn:3, "
     "animation:crash_influence04],[effect:damage, target:enemy_all, color:blue, val:10, "
     "animation:damage_all_blue05]"},
    {"リルの中アニメ(M),ドロップ変化,攻撃",
     "[effect:play_animation, target:myself, animation:damage_one_blue05],[effect:drop_block, "
     "block_type:crash, color:block_all, cp_drop_target:invoker, add_index:2, val:8, rate:0.5, turn:3, "
     "animation:crash_influence04],[effect:damage, target:enemy_all, color:blue, val:10, "
     "animation:damage_all_blue05]"},
    {"リルの大アニメ(L),ドロップ変化,攻撃",
     "[effect:play_animation, target:myself, animation:damage_one_blue06],[effect:drop_block, "
     "block_type:crash, color:block_all, cp_drop_target:invoker, add_index:2, val:8, rate:0.5, turn:3, "
     "animation:crash_influence04],[effect:damage, target:enemy_all, color:blue, val:10, "
     "animation:damage_all_blue05]"},
    {"リルの小アニメ(S),チャージパネル",
     "[effect:play_animation, target:myself, animation:damage_one_blue03],[effect:charge_panel, turn:5, "
     "x:320, y:200, color:blue, val:10, skill_id:210001, animation:bomb_influence04]"},
    {"リルの中アニメ(M),チャージパネル",
     "[effect:play_animation, target:myself, animation:damage_one_blue05],[effect:charge_panel, turn:5, "
     "x:320, y:200, color:blue, val:10, skill_id:210001, animation:bomb_influence04]"},
    {"リルの大アニメ(L),チャージパネル",
     "[effect:play_animation, target:myself, animation:damage_one_blue06],[effect:charge_panel, turn:5, "
     "x:320, y:200, color:blue, val:10, skill_id:210001, animation:bomb_influence04]"},
    {"与ダメージ加算(ミスト)",
     "[effect:extra_damage, target:myself, turn:1, type01:all, val:5000000, "
     "animation:damage_all_blue05],[effect:play_animation, target:myself, "
     "animation:damage_all_blue06],[effect:damage, target:enemy_all, color:blue, val:100, "
     "animation:damage_all_blue06],[effect:damage, target:enemy_one, color:blue, val:100, "
     "animation:damage_one_blue06],[effect:force_change_block, new_block:block_blue, target:block_all, "
     "ignore01:block_positive, count:0, val:0, animation:change_block],[effect:change_crash_panel, index:1, "
     "take_over:1, count:0, animation:change_block]"},
    {"与ダメージ加算(リル)",
     "[effect:extra_damage, target:myself, turn:1, type01:all, val:5000000, "
     "animation:damage_all_blue05],[effect:damage, target:enemy_one, color:red, val:0.63, "
     "animation:damage_one_red03],[effect:damage, target:enemy_one, color:green, val:0.63, "
     "animation:damage_one_green03],[effect:damage, target:enemy_one, color:blue, val:0.63, "
     "animation:damage_one_blue03],[effect:damage, target:enemy_one, color:yellow, val:0.63, "
     "animation:damage_one_yellow03],[effect:heal_ratio, val:0.18, animation:heal_unit, "
     "animation:heal_unit01]"},
    {"与ダメージ加算,全攻撃2連,パネル変換",
     "[effect:extra_damage, target:myself, turn:1, type01:all, val:5000000, "
     "animation:damage_all_blue05],[effect:damage, target:enemy_all, color:red, val:1, "
     "animation:damage_all_red03],[effect:damage, target:enemy_all, color:green, val:1, "
     "animation:damage_all_green03],[effect:force_change_block, new_block:block_red, target:block_all, "
     "ignore01:block_positive, count:0, val:0, animation:change_block]"},
    {"与ダメージ加算,ミスト,全体攻撃10連",
     "[effect:play_animation, target:myself, animation:damage_all_blue06],[effect:extra_damage, "
     "target:myself, turn:1, type01:all, val:5000000, animation:damage_all_blue05],[effect:damage, "
     "target:enemy_all, color:red, val:1, animation:damage_all_red03],[effect:damage, target:enemy_all, "
     "color:green, val:1, animation:damage_all_green03],[effect:damage, target:enemy_all, color:blue, val:1, "
     "animation:damage_all_blue03],[effect:damage, target:enemy_all, color:yellow, val:1, "
     "animation:damage_all_yellow03],[effect:damage, target:enemy_all, color:red, val:1, "
     "animation:damage_all_red03],[effect:damage, target:enemy_all, color:green, val:1, "
     "animation:damage_all_green03],[effect:damage, target:enemy_all, color:blue, val:1, "
     "animation:damage_all_blue03],[effect:damage, target:enemy_all, color:yellow, val:1, "
     "animation:damage_all_yellow03],[effect:damage, target:enemy_all, color:red, val:1, "
     "animation:damage_all_red03],[effect:damage, target:enemy_all, color:green, val:1, "
     "animation:damage_all_green03]"},
    {"ミスト,全体攻撃10連",
     "[effect:play_animation, target:myself, animation:damage_all_blue06],[effect:damage, target:enemy_all, "
     "color:red, val:1, animation:damage_all_red03],[effect:damage, target:enemy_all, color:green, val:1, "
     "animation:damage_all_green03],[effect:damage, target:enemy_all, color:blue, val:1, "
     "animation:damage_all_blue03],[effect:damage, target:enemy_all, color:yellow, val:1, "
     "animation:damage_all_yellow03],[effect:damage, target:enemy_all, color:red, val:1, "
     "animation:damage_all_red03],[effect:damage, target:enemy_all, color:green, val:1, "
     "animation:damage_all_green03],[effect:damage, target:enemy_all, color:blue, val:1, "
     "animation:damage_all_blue03],[effect:damage, target:enemy_all, color:yellow, val:1, "
     "animation:damage_all_yellow03],[effect:damage, target:enemy_all, color:red, val:1, "
     "animation:damage_all_red03],[effect:damage, target:enemy_all, color:green, val:1, "
     "animation:damage_all_green03]"},
    {"ミスト,全体攻撃10連(氷のみ)",
     "[effect:play_animation, target:myself, animation:damage_all_blue06],[effect:damage, target:enemy_all, "
     "color:blue, val:1, animation:damage_all_blue03],[effect:damage, target:enemy_all, color:blue, val:1, "
     "animation:damage_all_blue03],[effect:damage, target:enemy_all, color:blue, val:1, "
     "animation:damage_all_blue03],[effect:damage, target:enemy_all, color:blue, val:1, "
     "animation:damage_all_blue03],[effect:damage, target:enemy_all, color:blue, val:1, "
     "animation:damage_all_blue03],[effect:damage, target:enemy_all, color:blue, val:1, "
     "animation:damage_all_blue03],[effect:damage, target:enemy_all, color:blue, val:1, "
     "animation:damage_all_blue03],[effect:damage, target:enemy_all, color:blue, val:1, "
     "animation:damage_all_blue03],[effect:damage, target:enemy_all, color:blue, val:1, "
     "animation:damage_all_blue03],[effect:damage, target:enemy_all, color:blue, val:1, "
     "animation:damage_all_blue03]"},
    {"与ダメージ加算,全攻撃1連",
     "[effect:extra_damage, target:myself, turn:1, type01:all, val:5000000, "
     "animation:damage_all_blue05],[effect:damage, target:enemy_all, color:blue, val:1, "
     "animation:damage_all_blue03]"},
    {"与ダメージ加算,全攻撃1連,skill",
     "[effect:extra_damage, target:myself, turn:1, type01:skill, val:5000000, "
     "animation:damage_all_blue05],[effect:damage, target:enemy_all, color:blue, val:1, "
     "animation:damage_all_blue03]"},
    {"与ダメージ加算,全攻撃1連,ability",
     "[effect:extra_damage, target:myself, turn:1, type01:ability, val:5000000, "
     "animation:damage_all_blue05],[effect:damage, target:enemy_all, color:blue, val:1, "
     "animation:damage_all_blue03]"},
    {"ミストのアニメ", "[effect:play_animation, target:myself, animation:damage_all_blue06]"},
    {"与ダメージ加算,skill,abi,cp",
     "[effect:extra_damage, target:myself, turn:1, type01:skill, val:5000000, "
     "animation:damage_all_blue05],[effect:extra_damage, target:myself, turn:1, type01:ability, val:5000000, "
     "animation:damage_all_blue05],[effect:extra_damage, target:myself, turn:1, type01:crash_skill, "
     "val:5000000, animation:damage_all_blue05]"},
};

}  // namespace

std::vector<DebugSkillInfo> unitSkillSamples() {
    return inCategories({&kAttack, &kHeal, &kEnhance, &kPuzzle, &kOthers});
}

}  // namespace Battle

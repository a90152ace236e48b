// What abilities can do, and when.
#include "Classes/debug/Skill/SkillSamples.h"

namespace Battle {
namespace {

// The order counts: AbilitySettingLayer opens on entry 0 and its arrows walk the table by index,
// wrapping at both ends, so the table must hold at least one entry. Names can't serve as keys,
// because some occur twice: "即時 100回復" stands once with enhance_sp_boost chained on and once
// without. An entry may chain several bracketed effects with commas. Long texts are adjacent
// literals that the compiler joins with nothing between them, so a literal cut between two fields
// has to keep its own ", " at the end.
const std::vector<SkillSample> kEffects{
    {"自身へのスキルターン遅延を無効化",
     "[effect:tolerance_skill_turn_delay, target:myself, turn:-1, rate:0.5, "
     "animation:tolerance_skill_turn_delay]"},
    {"即時 100回復",
     "[effect:heal_fix, val:100, animation:heal05], [effect:enhance_sp_boost, target:myself, count:1]"},
    {"即時 100回復", "[effect:heal_fix, val:100, animation:heal05]"},
    {"HP5000回復", "[effect:regenerate, target:unit_all, turn:-1, val:5000, type:fix, animation:heal01]"},
    {"自身の攻撃力+1000",
     "[effect:enhance_unit, target:myself, turn:-1, status:attack, val:1000, calc:add, "
     "animation:enhance_unit_all_attack01]"},
    {"自身の防御力+1000",
     "[effect:enhance_unit, target:myself, turn:-1, status:defense, val:1000, calc:add, "
     "animation:enhance_unit_all_defense01]"},
    {"自身の回復力+1000",
     "[effect:enhance_unit, target:myself, turn:-1, status:heal, val:1000, calc:add, "
     "animation:enhance_unit_all_heal01]"},
    {"自身の体力+1000",
     "[effect:enhance_unit, target:myself, turn:-1, status:hp, val:1000, calc:add, "
     "animation:enhance_unit_all_heal01]"},
    {"自身のタップ数+1",
     "[effect:enhance_unit, target:myself, turn:-1, status:action, val:1, calc:add, "
     "animation:enhance_unit_one_action01]"},
    {"自身へのウィルスを無効化",
     "[effect:tolerance, target:myself, turn:-1, count:-1, tolerance_effect:virus, "
     "animation:prevent_abnormal_Unit04]"},
    {"自身へのスリープを無効化",
     "[effect:tolerance, target:myself, turn:-1, count:-1, tolerance_effect:sleep, "
     "animation:prevent_abnormal_Unit04]"},
    {"自身へのハッキングを無効化",
     "[effect:tolerance, target:myself, turn:-1, count:-1, tolerance_effect:hacking, "
     "animation:prevent_abnormal_Unit04]"},
    {"自身へのスキルバインドを無効化",
     "[effect:tolerance, target:myself, turn:-1, count:-1, tolerance_effect:hungup, "
     "animation:prevent_abnormal_Unit04]"},
    {"自身への暗闇を無効化",
     "[effect:tolerance, target:myself, turn:-1, count:-1, tolerance_effect:dark, "
     "animation:prevent_abnormal_Unit04]"},
    {"自身へのタップ時間制限を無効化",
     "[effect:tolerance, target:myself, turn:-1, count:-1, tolerance_effect:time_limit, "
     "animation:prevent_abnormal_Unit04]"},
    {"自身への爆風軽減を無効化",
     "[effect:tolerance, target:myself, turn:-1, count:-1, tolerance_effect:bomb_small, "
     "animation:prevent_abnormal_Unit04]"},
    {"ボム爆風増加(全,3T,100%,2倍に)", "[effect:change_bomb_range, target:unit_all, turn:3, rate:1, val:2]"},
    {"自身へのディスパネルを無効化",
     "[effect:invalidate_dis_panel, target:myself, block_type:block_all, turn:-1]"},
    {"自身のすべての攻撃の威力10倍",
     "[effect:damage_up, target:myself, turn:-1, val:10, type01:all, option:killer]"},
    {"自身の通常攻撃の威力10倍",
     "[effect:damage_up, target:myself, turn:-1, val:10, type01:attack, option:killer]"},
    {"自身のフィーバー攻撃の威力10倍",
     "[effect:damage_up, target:myself, turn:-1, val:10, type01:fever_attack, option:killer]"},
    {"自身のスキル攻撃の威力10倍",
     "[effect:damage_up, target:myself, turn:-1, val:10, type01:skill, option:killer]"},
    {"自身のCスキル攻撃の威力10倍",
     "[effect:damage_up, target:myself, turn:-1, val:10, type01:crash_skill, option:killer]"},
    {"自身の通常攻撃の威力10倍",
     "[effect:damage_up, target:myself, turn:-1, val:10, type01:attack, option:killer]"},
    {"全,カウンターを10倍",
     "[effect:damage_up, target:unit_all, turn:3, val:10, type01:all, type02:counter, option:killer]"},
    {"全,カウンターを10倍",
     "[effect:damage_up, target:unit_all, turn:3, val:10, type01:counter, type02:all, option:killer]"},
    {"お邪魔パネル破壊可能",
     "[effect:panel_break, target:unit_all, block_type01:jammer, break_type:all, turn:-1]"},
    {"時限式パネル破壊可能",
     "[effect:panel_break, target:unit_all, block_type01:time_bomb, break_type:all, turn:-1]"},
    {"パネルプロテクト破壊可能",
     "[effect:panel_break, target:unit_all, block_type01:freeze, break_type:all, turn:-1]"},
    {"ダメージパネル破壊可能",
     "[effect:panel_break, target:unit_all, block_type01:damage, break_type:all, turn:-1]"},
    {"ワームパネル破壊可能",
     "[effect:panel_break, target:unit_all, block_type01:worm, break_type:all, turn:-1]"},
    {"自身のスキルポイント+1", "[effect:freq_sp_turn, target:myself, turn:-1, count:1]"},
    {"自身のスキルポイント+1(即時)", "[effect:enhance_sp_boost, target:myself, count:1]"},
    {"自身が受けるダメージを1にする",
     "[effect:reduction, target:myself, turn:-1, val:1, animation:reduction_one01]"},
    {"10破壊毎に自身の攻撃力+1000",
     "[effect:break_count_enhance_unit, target:myself, turn:-1, status:attack, val:0, calc:add, "
     "animation:enhance_unit_all_attack01, count01:10, count02:20, count03:30, count04:40, val01:1000, "
     "val02:2000, val03:3000, val04:4000]"},
    {"10破壊毎に自身の防御力+1000",
     "[effect:break_count_enhance_unit, target:myself, turn:-1, status:defense, val:0, calc:add, "
     "animation:enhance_unit_all_defense01, count01:10, count02:20, count03:30, count04:40, val01:1000, "
     "val02:2000, val03:3000, val04:4000]"},
    {"10破壊毎に自身の回復力+1000",
     "[effect:break_count_enhance_unit, target:myself, turn:-1, status:heal, val:0, calc:add, "
     "animation:enhance_unit_all_heal01, count01:10, count02:20, count03:30, count04:40, val01:1000, "
     "val02:2000, val03:3000, val04:4000]"},
    {"赤パネルの出現率特大UP",
     "[effect:change_panel_ratio, turn:-1, block_type:red, val:3, animation:block_incidence04]"},
    {"先頭ユニットのCパネルドロップ",
     "[effect:drop_block, block_type:crash, color:block_all, cp_drop_target:invoker, add_index:0, val:10, "
     "rate:0.5, turn:-1, animation:crash_influence04]"},
    {"先頭ユニットのCパネルドロップ(黄色を変換)",
     "[effect:drop_block, block_type:crash, color:block_yellow, cp_drop_target:invoker, add_index:0, val:10, "
     "rate:0.5, turn:-1, animation:crash_influence04]"},
    {"先頭ユニットのCパネルドロップ(3T,CP最大5個50%)",
     "[effect:drop_block, block_type:crash, color:block_all, cp_drop_target:invoker, add_index:0, val:10, "
     "rate:0.5, turn:3, animation:crash_influence04, max_count:5]"},
    {"黄ボムパネルドロップ",
     "[effect:drop_block, block_type:crack_bomb, color:block_all, block_color:block_yellow, val:10, "
     "rate:0.5, turn:-1, animation:bomb_influence04]"},
    {"CBP(黄)パネルドロップ",
     "[effect:drop_block, block_type:color_break, color:block_all, block_color:block_yellow, val:10, "
     "rate:0.5, turn:-1, animation:bomb_influence04]"},
    {"マグネットパネルドロップ",
     "[effect:drop_block, block_type:magnet, color:block_all, val:31, rate:0.5, turn:-1, min_time_count:3, "
     "max_time_count:5]"},
    {"自身に耐久1000のバリア付与",
     "[effect:damage_barrier, target:myself, turn:-1, val:1000, animation:activate_shield]"},
    {"自身が先頭以外でも通常攻撃に参加",
     "[effect:attack_command, target:myself, turn:-1, val:1, animation:unit_all_attack_command04]"},
    {"自身が先頭以外でも攻撃力の150%で通常攻撃に参加(強化)",
     "[effect:enhance_attack_command, target:myself, turn:-1, val:1.5, animation:unit_all_attack_command04]"},
    {"フィーバーゲージを10%(100)上昇",
     "[effect:enhance_fever_status,val:100,animation:fevergauge_up03_next]"},
    {"フィーバーゲージを固定値200上昇",
     "[effect:enhance_fever_status,fix_val:200,animation:fevergauge_up03_next]"},
    {"フィーバーパネル変化",
     "[effect:fever_drop_block, target:unit_all, turn:3, block_type:normal, "
     "rate:1.5],[effect:fever_drop_block, target:unit_all, turn:3, block_type:heal, rate:1.0]"},
    {"カウンター(全,3T,全攻撃を攻撃者に)",
     "[effect:counter_new, target:unit_all, turn:3, invoke_condition:enemy_all, counter_target:attacker, "
     "val:10, animation:counter_buff03]"},
    {"ウイルスコンパイラ(ダメージ量 → 回復量)",
     "[effect:virus_compiler, target:myself, turn:-1, val:0.5, animation:heal01_unit01]"},
    {"Unknownの場合全ての攻撃の威力をUP",
     "[effect:damage_up, target:myself, turn:-1, val:2, type01:all, option:killer]"},
    {"パネル強化(赤,青)",
     "[effect:enhance_block, target:unit_all, block_type:normal, color01:block_red, color02:block_blue, "
     "turn:3, val:1000.0, calc:add, animation:enemy_dark]"},
    {"多色チェイン(赤,青)",
     "[effect:multicolor_chain, target:myself, color01:block_red, color02:block_blue, turn:-1]"},
    {"多色チェイン(緑,青)",
     "[effect:multicolor_chain, target:myself, color01:block_green, color02:block_blue, turn:-1]"},
    {"多色チェイン(緑起点,赤)",
     "[effect:multicolor_chain, target:myself, starting_block:block_green, color01:block_red, turn:-1]"},
    {"多色チェイン(赤起点,緑)",
     "[effect:multicolor_chain, target:myself, starting_block:block_red, color01:block_green, turn:-1]"},
    {"多色チェイン(赤起点,緑,ハート)",
     "[effect:multicolor_chain, target:myself, starting_block:block_red, color01:block_green, "
     "color02:block_heart, turn:-1]"},
    {"多色チェイン(プロテクト)", "[effect:multicolor_chain, target:myself, block_status:protect, turn:-1]"},
    {"多色チェイン(時限式)", "[effect:multicolor_chain, target:myself, block_type:time_bomb, turn:-1]"},
    {"多色チェイン(jammer)", "[effect:multicolor_chain, target:myself, block_type:jammer, turn:-1]"},
    {"パネル変換(C,CB以外でSCP3個に)",
     "[effect:force_change_block, new_block:crash, target:block_all, ignore01:crash, count:3, val:12, "
     "animation:change_block]"},
    {"オーバーヒール(10000)", "[effect:over_heal, val:10000, animation:heal01]"},
    {"攻撃(単体,赤,攻撃力x100)",
     "[effect:damage, target:enemy_one, color:red, val:100, animation:damage_one_red05]"},
    {"攻撃(全体,青,攻撃力x10)",
     "[effect:damage, target:enemy_all, color:blue, val:10, animation:damage_all_blue05]"},
    {"パネル変換(赤を全てCPに)",
     "[effect:force_change_block, new_block:crash, target:block_red, count:0, val:12, "
     "animation:change_block]"},
    {"パネル変換(青を全てCP,緑を全てハートに)",
     "[effect:force_change_block, new_block:crash, target:block_blue, count:0, val:12, "
     "animation:change_block],[effect:force_change_block, new_block:block_heart, target:block_green, "
     "count:0, val:0, animation:change_block]"},
};

// The first two places are fixed by AbilitySettingLayer, whose upper row starts on index 1, the
// blank text, and whose lower row starts on index 0. An entry put in front of them would change
// what the panel opens with. Going by the names, index counts from 1 at the left, hp_rate and
// fever_gauge bounds are percentages with both ends included (100 to 100 is MAX), and range is a
// number of taps: panel_total with count:10, range:2 is met by 4 panels and then 6. An enclose
// group carries its own logic, apart from the one typed in the panel.
const std::vector<SkillSample> kConditions{
    {"エネミーから攻撃されたとき（回数保存）",
     "[condition:just_enemy_attack_damage,extra_turn:0,max_invoke_count:1]"},
    {"条件無し", ""},
    {"自身が先頭のとき", "[condition:active_unit]"},
    {"常に発動", "[condition:always]"},
    {"常に発動", "[condition:enclose,[condition:always],[condition:save_every_turn],logic:and]"},
    {"常に発動", "[condition:always],[condition:always]"},
    {"通常スキル発動時", "[condition:skill_start,invoker:unit_all]"},
    {"通常スキル発動時", "[condition:skill_start,invoker:unit_1]"},
    {"クエストID:1, ステージID:2のとき", "[condition:quest_id,quest:1,stage:2]"},
    {"1タップで3チェイン以上したとき", "[condition:panel_chain,count:3]"},
    {"1タップで3チェイン以上したとき", "[condition:panel_chain,count:3,range:1,meet:1]"},
    {"1タップで5チェイン以上したとき(何回でも)", "[condition:every_panel_chain,count:5,max_invoke_count:3]"},
    {"2タップ連続で3チェイン以上したとき", "[condition:panel_chain,count:3,range:2,meet:2]"},
    {"10個以上パネルを破壊したとき", "[condition:panel_total,count:10]"},
    {"連続2タップ中で合計10個以上パネルを破壊したとき", "[condition:panel_total,count:10,range:2]"},
    {"3個以上プロテクトパネルを破壊したとき", "[condition:panel_total,count:3,block_status:protect]"},
    {"3個以上時限式パネルを破壊したとき", "[condition:panel_total,count:3,type:time_bomb]"},
    {"FGが10％〜80％のとき", "[condition:fever_gauge,lower:10,upper:80]"},
    {"FGがMAXのとき", "[condition:fever_gauge,lower:100,upper:100]"},
    {"フィーバーが開始したとき", "[condition:fever_start]"},
    {"攻撃対象が赤属性のとき", "[condition:unit_attack_target,color:red]"},
    {"攻撃対象が種族ゴッドのとき", "[condition:unit_attack_target,tribe:god]"},
    {"攻撃対象が攻撃タイプのとき", "[condition:unit_attack_target,type:attack]"},
    {"攻撃対象がID1のとき", "[condition:unit_attack_target,id:1]"},
    {"HPが10％以上80％以下のとき", "[condition:hp_rate,lower:10,upper:80]"},
    {"HPがMAXのとき", "[condition:hp_rate,lower:100,upper:100]"},
    {"自身が左から2番目にいるとき", "[condition:index,index:2]"},
    {"フロア1のとき", "[condition:floor,index:1]"},
    {"フロア4のとき", "[condition:enclose,[condition:floor,index:4],[condition:save_every_turn],logic:and]"},
    {"ボスフロアのとき", "[condition:boss_floor]"},
    {"ボスフロアの初めに発動(save)", "[condition:save_every_turn],[condition:boss_floor]"},
    {"毎フロア開始したターン", "[condition:every_floor]"},
    {"3ターン毎に発動", "[condition:every_turn,each:3,count_type:normal]"},
    {"各フロア3ターン毎に発動", "[condition:every_turn,each:3,count_type:floor]"},
    {"毎フロア開始したターン(save)", "[condition:save_every_floor]"},
    {"3ターン毎に発動(save)", "[condition:save_every_turn,each:3,count_type:normal]"},
    {"各フロア3ターン毎に発動(save)", "[condition:save_every_turn,each:3,count_type:floor]"},
    {"エネミーから攻撃されたとき", "[condition:enemy_attack_damage,extra_turn:0]"},
    {"エネミーから攻撃されたとき(持続)", "[condition:enemy_attack_damage,extra_turn:-1]"},
    {"青属性から攻撃されたとき", "[condition:enemy_attack_damage,color:blue,extra_turn:0]"},
    {"種族ヒューマンから攻撃されたとき", "[condition:enemy_attack_damage,tribe:human,extra_turn:0]"},
    {"バランスタイプから攻撃されたとき", "[condition:enemy_attack_damage,type:balance,extra_turn:0]"},
    {"エネミーから攻撃されたとき（回数保存）",
     "[condition:just_enemy_attack_damage,extra_turn:0,max_invoke_count:3]"},
    {"エネミーから攻撃されたとき（永続バフ対応）",
     "[condition:every_enemy_attack_damage,extra_turn:-1,max_invoke_count:10]"},
    {"赤属性ユニットがいるとき", "[condition:with_unit,color:red]"},
    {"緑属性ユニットが2番目にいるとき", "[condition:with_unit,color:green,index:2]"},
    {"ベースID1のユニットがいるとき", "[condition:with_unit,base_id:1]"},
    {"Unknownエネミーがいるとき", "[condition:with_enemy,tribe:unknown]"},
    {"ID2のエネミーがいるとき", "[condition:with_enemy,id:2]"},
    {"緑属性エネミーが左から1番目にいるとき", "[condition:with_enemy,color:green,index:1]"},
    {"エネミーに青属性がいる時", "[condition:with_enemy,color:blue]"},
    {"黄・青ユニットの時",
     "[condition:enclose,[condition:with_unit,color:yellow,index:1],[condition:with_unit,color:blue,index:1],"
     "logic:or]"},
    {"攻撃対象が種族Unknownの場合", "[condition:unit_attack_target,tribe:unknown]"},
    {"毎ターン発動(10回までstack)",
     "[condition:stack_every_turn,each:1,count_type:normal,max_invoke_count:10]"},
    {"フィールド発動時", "[condition:with_field]"},
    {"レッドフィールド発動時", "[condition:with_field, name:red_field]"},
};

}  // namespace

// Hands out the table itself and not a copy, so an index stays good between calls and a reference
// may be kept for as long as the program runs. The table is filled during static initialization,
// whose order between source files is not fixed, so an initializer of a global in another file
// must not call this. Callers index without a check and have to stay below size().
const std::vector<SkillSample>& abilityEffectSamples() {
    return kEffects;
}

// Works like abilityEffectSamples(), with the same limit on calls during static initialization.
// Callers must be ready for an empty text, which stands for no condition and is not an error.
const std::vector<SkillSample>& abilityConditionSamples() {
    return kConditions;
}

}  // namespace Battle

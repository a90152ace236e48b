/*
 * Sets up the named counters of a battle, each with a value type and a starting value.
 * StatisticNode reads and writes them by these strings, so a name or type changed here must change
 * there too. Its sums grow hit by hit, while its "_in_turn" values are moved to "_prev_turn" and
 * cleared when a turn is closed.
 */
#include "Classes/Battle/Common/Record/StatisticModel.h"

namespace Battle {

// Some names are put together at run time, such as "heal" + "_in_turn" or "unit%02d_skill_total"
// with 1 to 4, so a search for the full name doesn't find each use.
void StatisticModel::InitModelParams() {
    // StatisticNode::Amount casts without a check: for attack, heal and damage it needs LongLong
    // in _total, _average, _max and _in_turn, and Int in _count. The turn numbers and seq start at
    // 1 because they name the current turn and the next entry. A block_break_min of 0 stands for
    // no tap yet.
    AddParams({
        {Int, "mode", 0},
        {Int, "block_break_total", 0},
        {Int, "block_break_average", 0},  // of a tap
        {Int, "block_break_min", 0},
        {Int, "block_break_max", 0},
        {Int, "tap_total", 0},
        {Int, "resonance_total", 0},
        {Int, "bomb_generation_total", 0},  // crash panels
        {Int, "bomb_break_total", 0},
        {Int, "unit01_skill_total", 0},  // by place in the party
        {Int, "unit02_skill_total", 0},
        {Int, "unit03_skill_total", 0},
        {Int, "unit04_skill_total", 0},
        {Int, "unit01_skill_damage_max", 0},
        {Int, "unit02_skill_damage_max", 0},
        {Int, "unit03_skill_damage_max", 0},
        {Int, "unit04_skill_damage_max", 0},
        {Int, "skill_total", 0},
        {Int, "skill_in_turn", 0},
        {Int, "skill_damage_max", 0},
        {LongLong, "attack_total", 0},  // dealt by the party
        {LongLong, "attack_average", 0},
        {LongLong, "attack_max", 0},
        {Int, "attack_count", 0},
        {LongLong, "attack_in_turn", 0},
        {LongLong, "attack_prev_turn", 0},
        {LongLong, "heal_total", 0},  // of the party
        {LongLong, "heal_average", 0},
        {LongLong, "heal_max", 0},
        {Int, "heal_count", 0},
        {LongLong, "heal_in_turn", 0},
        {LongLong, "heal_prev_turn", 0},
        {LongLong, "damage_total", 0},  // taken by the party
        {LongLong, "damage_average", 0},
        {LongLong, "damage_max", 0},
        {Int, "damage_count", 0},
        {LongLong, "damage_in_turn", 0},
        {LongLong, "damage_prev_turn", 0},
        {LongLong, "enemy_heal_total", 0},
        {LongLong, "enemy_heal_in_turn", 0},
        {LongLong, "enemy_heal_prev_turn", 0},
        {LongLong, "enemy_actual_heal_total", 0},  // what they really regained
        {LongLong, "enemy_actual_heal_in_turn", 0},
        {LongLong, "enemy_actual_heal_prev_turn", 0},
        {Int, "fever_count", 0},
        {Int, "continue_count", 0},
        {Int, "turn_reset_count", 0},
        {Int, "total_turn", 1},
        {Int, "play_time_in_sec", 0},
        {Int, "autoplay_time_in_sec", 0},
        {Time, "play_time_in_time", 0},  // of the last count; 0 in the background
        {Int, "block_break_max_in_turn", 0},
        {LongLong, "attack_max_in_turn", 0},
        {Int, "autoplay_status", 0},
        {Int, "battle_speed_2x", 0},
        {Int, "seq", 1},  // of the next log entry in this turn
        {Int, "floor_turn", 1},
        {LongLong, "totalwar_add_damage_in_turn", 0},
        {LongLong, "totalwar_total_damage_in_turn", 0},
        {LongLong, "current_turn_max_hp", 0},  // the largest in this turn
    });
}

}  // namespace Battle

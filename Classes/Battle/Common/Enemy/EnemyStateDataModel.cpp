/*
 * Lays down the names, types and starting values under which one form of an enemy is stored.
 */
#include "Classes/Battle/Common/Enemy/EnemyStateDataModel.h"

namespace Battle {

// EnemyStateDataNode reads and writes these entries by name and with matching types, so renaming
// or retyping one here means changing it there as well. Health, attack and defense are LongLong,
// while their plus values and counts are Int.
void EnemyStateDataModel::InitModelParams() {
    AddParams({
        {Int, "state_no", 0},  // from 0
        {String, "name", ""},
        {Int, "state_unit_id", 0},
        {Int, "base_unit_id", 0},
        {Int, "level", 0},
        {Int, "turn", 0},   // left until it acts
        {Int, "speed", 0},  // turns between its actions
        {LongLong, "hp", 0},
        {LongLong, "max_hp", 0},
        {Int, "max_hp_plus", 0},
        {Int, "max_hp_plus_count", 0},
        {LongLong, "attack", 0},
        {Int, "attack_plus", 0},
        {Int, "attack_plus_count", 0},
        {LongLong, "defense", 0},
        {Int, "defense_plus", 0},
        {Int, "defense_plus_count", 0},
        {Int, "acted_turn", 0},  // how often it has acted
        {Int, "size", 0},
        {Int, "attribute", 0},
        {Int, "rarity", 0},
        {String, "tribe_main", "none"},
        {String, "tribe_sub", "none"},
        {String, "tribe_main_name", ""},
        {String, "tribe_sub_name", ""},
        {String, "type", "none"},
        {String, "type_name", ""},
    });
}

}  // namespace Battle

#include "Classes/Battle/Common/Unit/CharacterModel.h"

namespace Battle {

void CharacterModel::InitModelParams() {
    AddParams({
        {String, "name", ""},
        {Int, "index", 0},  // position, from 1
        {Int, "unit_id", 0},
        {Int, "seq", -1},  // of the owned unit; -1 for enemies
        {Int, "base_unit_id", 0},
        {Int, "level", 0},
        {Int, "max_level", 0},
        {Int, "attribute", 0},  // 1 red, 2 green, 3 blue, 4 yellow, 5 pink
        {Int, "rarity", 0},
        {Int, "isExAwake", 0},
        {String, "tribe_main", "none"},  // a word, see FlexibleDefines
        {String, "tribe_sub", "none"},
        {String, "tribe_main_name", ""},
        {String, "tribe_sub_name", ""},
        {String, "type", "none"},
        {String, "type_name", ""},
        {Int, "turn", 0},
        {Int, "speed", 0},
        {LongLong, "hp", 0},
        {LongLong, "max_hp", 0},
        {Int, "max_hp_plus", 0},
        {Int, "max_hp_plus_count", 0},
        {Int, "max_hp_buff_by_potential", 0},
        {LongLong, "attack", 0},
        {Int, "attack_plus", 0},
        {Int, "attack_plus_count", 0},
        {Int, "attack_buff_by_potential", 0},
        {LongLong, "defense", 0},
        {Int, "defense_plus", 0},
        {Int, "defense_plus_count", 0},
        {Int, "defense_buff_by_potential", 0},
        {Int, "skin_id", 0},              // 0 for none
        {Int, "limit_attack_point", -1},  // caps of raid battles
        {Int, "limit_defense_point", -1},
        {Float, "buff_offvalue_attack_command", 1},  // factor of the buff "attack_command"
    });
}

}  // namespace Battle

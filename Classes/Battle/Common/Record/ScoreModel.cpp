#include "Classes/Battle/Common/Record/ScoreModel.h"

namespace Battle {

void ScoreModel::InitModelParams() {
    AddParams({
        {Int, "floor_no", 0},  // "floor_index" of its floor
        {Int, "floor_clear_turn", 1},
        {LongLong, "floor_attack_point", 0},
        {LongLong, "floor_recover_point", 0},
        {LongLong, "floor_damage_point", 0},
        {Double, "floor_score_total", 0},
        {LongLong, "floor_buff_max_hp", 0},  // "current_turn_max_hp" of all turns
    });
}

}  // namespace Battle

#include "Classes/Battle/Common/Model/FloorModel.h"

namespace Battle {

void FloorModel::InitModelParams() {
    AddParams({
        {Int, "floor_index", 0},  // from 1
        {Int, "is_boss_floor", 0},
        {Int, "end_first_skill", 0},  // 1 once the enemies' first skills are over
        {String, "hint", ""},
        {String, "hint_title", ""},
        {String, "hint_image", ""},
        {Int, "hint_character_id", 0},
    });
}

}  // namespace Battle

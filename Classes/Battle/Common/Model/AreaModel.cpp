#include "Classes/Battle/Common/Model/AreaModel.h"

namespace Battle {

void AreaModel::InitModelParams() {
    AddParams({
        {Int, "current_floor", 1},  // "floor_index" of the floor in play
        {Int, "area_id", 0},        // the quest
        {String, "area_name", ""},
        {Int, "stage_id", 0},
        {String, "stage_name", ""},
        {Int, "traversal_schedule_id", 0},
        {String, "difficulty_name", ""},
        {Int, "rank_exp", 0},
        {Int, "background_id", 0},
        {Int, "bgm_id", 0},
        {Int, "boss_bgm_id", 0},
        {Int, "boss_last_bgm_id", -1},  // for the boss's last stand
        {Int, "continue_limit", -1},    // continues left; -1 without limit
        {String, "hint", ""},
        {String, "hint_title", ""},
        {String, "hint_image", ""},
        {Int, "hint_character_id", 0},
        {String, "options", ""},  // words, separated by commas
        {Int, "quest_type", 0},   // 8 raid, 15 total war ...
        {Int, "stage_type", 0},
        {Int, "chat_type", 0},
        {Int, "turn_limit", 0},  // 0 for none
        {Int, "tile_type", 0},
    });
}

}  // namespace Battle

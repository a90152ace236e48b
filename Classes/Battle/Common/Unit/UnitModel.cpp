#include "Classes/Battle/Common/Unit/UnitModel.h"

namespace Battle {

void UnitModel::InitModelParams() {
    CharacterModel::InitModelParams();
    AddParams({
        {String, "owner_peer_id", ""},  // who brought it
        {Int, "owner_player_id", 0},
        {String, "owner_player_name", ""},
        {Int, "owner_player_index", 0},
        {Int, "original_index", 0},  // in the owner's team
        {LongLong, "heal", 0},
        {Int, "heal_plus", 0},
        {Int, "heal_plus_count", 0},
        {Int, "heal_buff_by_potential", 0},
        {Int, "plus_limit", 0},
        {Int, "potential_points", 0},
        {Int, "potential_bug", 0},
        {Int, "current_tap_count", 0},  // taps left in this turn
        {Int, "max_tap_count", 0},
        {Int, "skill_point", 0},  // towards the active skill
        {Int, "max_skill_point", 0},
        {Int, "chain_skill", 0},
        {Int, "bug", 0},
        {Int, "skill_level", 0},
        {Int, "experience", 0},
        {Int, "cost", 0},
        {Int, "weapon1_id", -1},  // -1 for an empty slot
        {Int, "weapon1_pattern_id", 0},
        {Int, "weapon1_level", 0},
        {Int, "weapon2_id", -1},
        {Int, "weapon2_pattern_id", 0},
        {Int, "weapon2_level", 0},
        {Int, "weapon3_id", -1},
        {Int, "weapon3_pattern_id", 0},
        {Int, "weapon3_level", 0},
        {Int, "skill_point_multiple_1", 0},  // with several active skills, each has its own
        {Int, "max_skill_point_multiple_1", 0},
        {Int, "skill_point_multiple_2", 0},
        {Int, "max_skill_point_multiple_2", 0},
        {Int, "skill_point_multiple_3", 0},
        {Int, "max_skill_point_multiple_3", 0},
        {Int, "skill_point_multiple_4", 0},
        {Int, "max_skill_point_multiple_4", 0},
        {Int, "is_skill_multiple", 0},
        {Int, "skill_point_1", 0},  // with a skill that grows in stages, each has its own
        {Int, "max_skill_point_1", 0},
        {Int, "skill_point_2", 0},
        {Int, "max_skill_point_2", 0},
        {Int, "skill_point_3", 0},
        {Int, "max_skill_point_3", 0},
        {Int, "skill_point_4", 0},
        {Int, "max_skill_point_4", 0},
        {Int, "skill_point_5", 0},
        {Int, "max_skill_point_5", 0},
        {Int, "is_skill_charge_growth", 0},
        {Int, "invoke_skill_index", 0},  // the skill or stage that comes next
        {Int, "is_leader_skill_active", 0},
        {String, "leader_skill_name", ""},
        {String, "leader_skill_comment", ""},
        {Int, "limit_heal_point", -1},
        {Int, "charge_panel_owner_index", -1},  // only for the unit that carries out a charge panel
        {Int, "is_helper", 0},                  // 1 for a borrowed unit
    });
}

}  // namespace Battle

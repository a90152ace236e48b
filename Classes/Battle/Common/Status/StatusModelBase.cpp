#include "Classes/Battle/Common/Status/StatusModelBase.h"

namespace Battle {

void StatusModelBase::InitModelParams() {
    AddParams({
        {Int, "invoker_index", -1},  // whose skill made it
        {Int, "skill_index", -1},
        {Int, "invoker_type", 0},  // 1 a unit, 2 another character
        {Int, "invoked_ability", 0},
        {String, "name", ""},
        {String, "effect", ""},  // selects the class of its node
        {Int, "skill_kind_type", 1},
        {Int, "condition_logic", 0},
        {Int, "turn", -1},  // left
        {Int, "extra_turn", 0},
        {Float, "val", 0},
        {Int, "num", 0},   // a transformation keeps the unit to return to
        {Int, "num2", 0},  // ... and its skin
        {Int, "attribute", 0},
        {String, "color", ""},
        {String, "target", ""},
        {Float, "rate", 0},
        {Float, "default_rate", 0},  // at the start
        {String, "status", ""},      // the statuses that the effect speaks of
        {String, "icon_name", ""},
        {String, "animation", ""},
        {String, "calc", ""},
        {Int, "index", 0},
        {Int, "owner", -1},  // 0 a unit, 1 an enemy, 2 the field
        {Int, "count", 0},
        {String, "block_type", ""},
        {Int, "ability_type", 0},
        {Int, "condition_memory", 0},    // for a resumed battle: see StatusNodeBase::remember
        {Int, "previous_condition", 0},  // 1 when the conditions held at the last check
        {Int, "bugmax_effect_id", -1},
        {Int, "skill_serial", 0},  // the newer of two statuses of the field prevails
        {String, "counter_target", ""},
        {String, "invoke_condition", ""},
        {String, "option", ""},
        {Int, "min_time_count", 0},
        {Int, "max_time_count", 0},
        {String, "break_counts", ""},
        {String, "break_vals", ""},
        {String, "break_check_type", ""},
        {String, "break_target_color", ""},
        {String, "break_target_type", ""},
        {Float, "default_max_hp", 0},  // of a barrier
        {Int, "resurrection", 0},
        {Int, "alwaysActivation", 0},
        {Int, "floorStart", 0},
        {Int, "barrierResurrectionEnabled", 0},
        {Int, "battleStart", 0},
        {Int, "hpSpend_type", 0},
        {Int, "cp_drop_target", 0},
        {Int, "add_index", 0},
        {Float, "x", 0},  // an area of the board
        {Float, "y", 0},
        {Float, "w", 0},
        {Float, "h", 0},
        {Float, "angle", 0},
        {Int, "type", 0},
        {Int, "max_count", -1},
        {Int, "default_max_count", -1},  // at the start
        {String, "vals", ""},            // of a roulette
        {String, "weights", ""},
        {Int, "transform_unit_lv", 1},
        {Int, "transform_skill_lv", 1},
        {Int, "transform_is_cancel", 0},
        {Int, "transform_sp_boost", 0},
        {Int, "transform_invoked", 0},
        {Int, "transform_unit_id", 0},
        {Int, "transform_skill_unit_id", 0},
        {Int, "transform_unit_lv_total_war", 1},
        {Int, "transform_skill_lv_total_war", 1},
        {Int, "invoke_guts", 0},
    });
}

}  // namespace Battle

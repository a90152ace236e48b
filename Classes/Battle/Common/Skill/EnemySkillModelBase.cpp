/*
 * Declares the values an enemy skill holds beyond those of every skill, each with its type and its
 * default. EnemySkillNodeBase reads them by these same names, so a name or type changed here must
 * be changed there too.
 */
#include "Classes/Battle/Common/Skill/EnemySkillModelBase.h"

namespace Battle {

// The common values are declared first, then the enemy's. Most defaults of -1 leave a condition
// switched off, such as the HP bounds. "invoke_times" differs: its 0 reads as used up, and only a
// value below 0 means no limit.
void EnemySkillModelBase::InitModelParams() {
    SkillModelBase::InitModelParams();
    AddParams({
        {String, "skill_title", ""},
        {Float, "invoke_rate", 0},
        {Int, "invoke_times", 0},
        {Int, "invoke_first_time", 0},
        {Int, "invoke_first_target_id", -1},
        {Int, "invoke_own_dead_target_id", -1},
        {Int, "invoke_neighbor_dead_id", -1},
        {Int, "invoke_upper_hp_rate", -1},
        {Int, "invoke_lower_hp_rate", -1},
        {Int, "invoke_priority", -1},
        {Int, "invoke_every_time_count", -1},
        {Int, "invoke_anti_target_id", -1},
        {Int, "invoke_panel_break_count", -1},
        {Int, "invoke_panel_remain_count", -1},
        {String, "invoke_panel_attribute", ""},
        {String, "invoke_panel_type", ""},
        {String, "invoke_panel_status", ""},
        {Int, "invoke_panel_count", -1},
        {Int, "invoke_unit_skill_trigger", -1},
        {Int, "invoke_upper_lock_panel_count", -1},
        {Int, "invoke_lower_lock_panel_count", -1},
        {LongLong, "invoke_skill_id", -1},
        {Float, "skill_name_time", -1},
        {Float, "skill_description_time", -1},
        {Int, "attention_type", -1},
    });
}

}  // namespace Battle

#include "Classes/Battle/Common/Model/BattleModel.h"

#include <algorithm>
#include <cstring>
#include <limits>
#include <vector>

namespace Battle {
namespace {

using Models = std::vector<const Model*>;

Models childrenOf(const Model* parent, const char* type) {
    Models found;
    for (const Model* child : parent ? parent->children() : std::vector<Model*>()) {
        if (std::strcmp(child->GetType(), type) == 0) found.push_back(child);
    }
    return found;
}

const Model* childOf(const Model* parent, const char* type) {
    const Models found = childrenOf(parent, type);
    return found.empty() ? nullptr : found.front();
}

const Model* childAt(const Model* parent, const char* type, const char* parameter, int value) {
    for (const Model* child : childrenOf(parent, type)) {
        if (child->GetValue<int>(parameter) == value) return child;
    }
    return nullptr;
}

std::string numbered(const char* name, const Model* model, const char* parameter) {
    return std::string(name) + ' ' + std::to_string(model->GetValue<int>(parameter));
}

}  // namespace

std::string BattleModel::findMissing() const {
    const Model* party = childOf(this, "PartyModel");
    if (!childOf(party, "UnitModel")) return "a unit (UnitModel in PartyModel)";
    if (!childAt(party, "UnitModel", "index", party->GetValue<int>("current"))) {
        return numbered("unit", party, "current") + ", whose turn it is";
    }
    const Model* area = childOf(this, "AreaModel");
    if (!childOf(area, "FloorModel")) return "a floor (FloorModel in AreaModel)";
    if (!childAt(area, "FloorModel", "floor_index", area->GetValue<int>("current_floor"))) {
        return numbered("floor", area, "current_floor") + ", the current one";
    }
    for (const Model* floor : childrenOf(area, "FloorModel")) {
        if (!childOf(floor, "EnemyModel")) return "an enemy on " + numbered("floor", floor, "floor_index");
        for (const Model* enemy : childrenOf(floor, "EnemyModel")) {
            const int gauge = enemy->GetValue<int>("state_index");
            const auto forms = static_cast<int>(childrenOf(enemy, "EnemyStateDataModel").size());
            const int last = std::max(gauge, enemy->GetValue<int>("state_max") - 1);
            if (gauge >= 0 && last < forms) continue;
            return "form " + std::to_string(gauge < 0 ? gauge + 1LL : last + 1LL) +
                   " (EnemyStateDataModel) of " + numbered("enemy", enemy, "index") + " on " +
                   numbered("floor", floor, "floor_index");
        }
    }
    // They divide the sums.
    const Model* statistic = childOf(this, "StatisticModel");
    for (const char* count : {"tap_total", "attack_count", "heal_count", "damage_count"}) {
        const int value = statistic ? statistic->GetValue<int>(count) : 0;
        if (value < 0 || value == std::numeric_limits<int>::max())
            return std::string("a possible \"") + count + "\" (StatisticModel)";
    }
    return "";
}

void BattleModel::InitModelParams() {
    AddParams({
        {Int, "result", 0},  // 0 while it runs, then how it ended
        {Int, "mode", 0},    // 0 single player, 1 co-op
        {Int, "role", 0},    // 1: a guest in a co-op battle
        {Int, "invitation_mode", 0},
        {Int, "force_gameover", 0},  // 1: a dead party has no choice of going on
        {Int, "dungeon_id", 0},
        {Int, "need_energy", 0},
        {Int, "red_block", 1},  // 1: panels of this colour may appear
        {Int, "blue_block", 1},
        {Int, "green_block", 1},
        {Int, "yellow_block", 1},
        {Int, "heal_block", 1},
        {Int, "target_enemy_index", -1},  // the enemy that the player has targeted
        {Int, "block_serial", 0},         // of the next panel
        {Int, "tap_time_limit", -1},
        {Int, "total_turn", 1},
        {Int, "invoked_ability", 0},    // 1 once the party's abilities have started
        {Int, "first_turn_update", 0},  // 1 once the first enemies have appeared
        {Int, "fever_point", 0},
        {Int, "fever_level", 0},
        {Int, "fever_gauge_level", 0},
        {String, "start_time", "1970-01-01 09:00:00"},  // by the server's clock, as all times here
        {Int, "return_count_limit", -1},                // resumes from the backup; -1 without limit
        {Int, "return_count", 0},
        {Int, "aborted_state", 0},         // in which the backup was written
        {Int, "system_message_check", 0},  // 1 in a raid battle
        {Int, "raid_id", 0},
        {String, "raid_name", ""},
        {Int, "raid_level", 0},
        {Int, "raid_color", 0},
        {Int, "raid_discovery_id", 0},
        {Int, "raid_host_id", 0},
        {String, "raid_host_name", ""},
        {Int, "raid_challenge", 0},
        {Int, "raid_state", 0},
        {String, "last_fetch_time", ""},
        {Int, "round_up", 0},  // 1: the party's next hit
        {Int, "attack_booster", 0},
        {Int, "attack_booster_rate_damage", 1000},  // thousandths
        {Int, "attack_booster_rate_datachip", 1000},
        {Int, "attack_booster_rate_point", 1000},
        {String, "cooperation_all", "1970-01-01 09:00:00"},  // from then on the next call for help may go out
        {String, "cooperation_friend", "1970-01-01 09:00:00"},
        {String, "cooperation_sns", "1970-01-01 09:00:00"},
        {String, "open_until_time", ""},  // when the raid boss leaves
        {Int, "drop_weapon_id", -1},
        {Int, "selected_color_for_helper", 0},
        {Int, "rental_id", 0},
        {Int, "cheat_check_value", 0},  // must fit the player's record on a resume
        {String, "random_seed", "0"},   // decimal
        {Int, "total_war_id", 0},
        {LongLong, "total_war_total_damage", 0},
        {Int, "total_war_current_team_index", 0},
        {Int, "total_war_change_team", 0},  // 1 while the next team is due
        {Int, "total_war_over_kill_mode", 0},
        {Int, "total_war_only_auto_play_mode", 0},
        {LongLong, "total_war_discovery_id", 0},
        {Int, "total_war_reattack", 0},
    });
}

}  // namespace Battle

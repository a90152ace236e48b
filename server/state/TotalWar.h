#pragma once

#include "server/Members.h"

#include <cstdint>
#include <ctime>
#include <map>
#include <string>

namespace world {

// An enemy of the total war, as the player's corps have left it. Each player has his own.
struct Giant {
    int player_total_war_discovery_id = 0;
    std::int64_t hp = 0, total_damage = 0, max_damage = 0;
    int count = 0;  // attacks
    std::time_t opened_at = 0, beaten_at = 0;
    MEMBERS(player_total_war_discovery_id, hp, total_damage, max_damage, count, opened_at, beaten_at)
};

struct TotalWar {
    std::map<int, Json> corps;            // by number, as the game sent them
    std::map<std::string, Giant> giants;  // by stage: "81-1"
    int lastGiant = 0;
    int chips = 0;
    std::int64_t points = 0, max_damage = 0;
    int fightingCorps = 0;  // the open battle's, or the last one's
    MEMBERS(corps, giants, lastGiant, chips, points, max_damage, fightingCorps)
};

}  // namespace world

#pragma once

#include "server/Json.h"
#include "server/Rows.h"
#include "server/World.h"

#include <ctime>
#include <map>
#include <string>

namespace world {

class Files;

// One request while it is answered. What it changes in the world stays only if it isn't refused.
struct Call {
    const Json& asked;
    const Rows& rows;
    const Files& files;
    World& world;
    Player& player;  // who asks; without a "player_id" somebody who is forgotten afterwards
    std::time_t now;
    int code = 0;

    // The code should be one whose text players can read: see the section "messages".
    Json refuse(int why) {
        code = why;
        return {};
    }
};

// By path: "unit/list".
using Answers = std::map<std::string, Json (*)(Call&)>;

}  // namespace world

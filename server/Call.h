#pragma once

#include "server/Json.h"
#include "server/Rows.h"
#include "server/World.h"

#include <ctime>
#include <map>
#include <string>
#include <vector>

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
    bool isKept = false;  // what it has changed, although it is refused

    // The code should be one whose text players can read: see the section "messages".
    Json refuse(int why) {
        code = why;
        return {};
    }
    // The same, but the change stays: somebody counts.
    Json refuseAndKeep(int why) {
        isKept = true;
        return refuse(why);
    }
};

// By path: answers["unit/list"] = listUnits. What several areas have to say in one answer comes from each:
// answers.also["auth/login"].push_back(tellDraws). They run in no certain order, and not after a refusal.
struct Answers {
    using Answer = Json (*)(Call&);
    Answer& operator[](const std::string& path) { return byPath[path]; }

    std::map<std::string, Answer> byPath;
    std::map<std::string, std::vector<void (*)(Call&, Json& answer)>> also;
};

}  // namespace world

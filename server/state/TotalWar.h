#pragma once

#include "server/Members.h"

#include <map>

namespace world {

struct TotalWar {
    std::map<int, Json> corps;  // by number, as the game sent them
    int chips = 0;
    MEMBERS(corps, chips)
};

}  // namespace world

#pragma once

#include "server/Members.h"

#include <map>

namespace world {

struct TotalWar {
    std::map<int, Json> corps;  // by number, as the game sent them
    MEMBERS(corps)
};

}  // namespace world

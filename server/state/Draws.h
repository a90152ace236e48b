#pragma once

#include "server/Members.h"

#include <map>
#include <string>

namespace world {

// How often somebody has drawn.
struct Drawn {
    int times = 0;
    int today = 0, day = 0;  // on that game day
    MEMBERS(times, today, day)
};

struct Draws {
    std::map<std::string, Drawn> drawn;  // by gacha and pattern
    MEMBERS(drawn)
};

}  // namespace world

#pragma once

#include "server/Members.h"

#include <map>
#include <string>
#include <vector>

namespace world {

// How often a limited draw was made in its current period: a day, a month, ever.
struct DrawCount {
    int period = 0, times = 0;
    MEMBERS(period, times)
};

// What the player has drawn, and whom he has named for draws that ask for it.
struct Draws {
    std::map<std::string, DrawCount> counts;  // "7-morning": by draw and pattern
    std::map<int, std::vector<int>> picks;    // by draw
    MEMBERS(counts, picks)
};

}  // namespace world

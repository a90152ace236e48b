#pragma once

#include "server/Members.h"

#include <set>

namespace world {

// What a player has reached with his units as a whole.
struct Growth {
    std::set<int> releasedSkins;  // each belongs to a line of units
    MEMBERS(releasedSkins)
};

}  // namespace world

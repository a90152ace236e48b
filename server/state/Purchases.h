#pragma once

#include "server/Members.h"

#include <map>
#include <string>

namespace world {

// What somebody has bought for money.
struct Purchases {
    std::map<std::string, int> bought;  // how often, by product
    MEMBERS(bought)
};

// A receipt counts once in the whole world.
struct Receipts {
    std::map<std::string, int> players;  // who has handed it in, by order
    MEMBERS(players)
};

}  // namespace world

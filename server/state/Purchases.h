#pragma once

#include "server/Members.h"

#include <cstdint>
#include <ctime>
#include <map>
#include <string>

namespace world {

// How often a product was bought in the period of its limit, and on which game day last.
struct Bought {
    int times = 0, day = 0;
    MEMBERS(times, day)
};

// What somebody has bought for money.
struct Purchases {
    std::map<std::string, Bought> bought;  // by product
    int purchase_time = 0;                 // all in all
    std::int64_t amount = 0;               // paid in the month of the last purchase
    std::time_t last_at = 0;
    std::map<std::string, int> gifts;  // the game day of each pack's last daily gift
    MEMBERS(bought, purchase_time, amount, last_at, gifts)
};

// A receipt counts once in the whole world.
struct Receipts {
    std::map<std::string, int> players;  // who has handed it in, by order
    MEMBERS(players)
};

}  // namespace world

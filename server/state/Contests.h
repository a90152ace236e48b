#pragma once

#include "server/Members.h"

#include <cstdint>
#include <map>

namespace world {

// Rankings, point gauges and their like.
struct Contests {
    std::map<int, std::int64_t> points;  // of gauges, by schedule
    MEMBERS(points)
};

}  // namespace world

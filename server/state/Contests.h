#pragma once

#include "server/Members.h"

#include <cstdint>
#include <map>
#include <string>

namespace world {

// Rankings, point gauges and their like.
struct Contests {
    std::map<int, std::int64_t> points;              // of gauges, by schedule
    std::map<std::string, std::int64_t> bestScores;  // by quest, "64", or scored stage, "65-1"
    std::map<int, Json> bestParties;                 // who has won a ranking's best one, by quest
    MEMBERS(points, bestScores, bestParties)
};

}  // namespace world

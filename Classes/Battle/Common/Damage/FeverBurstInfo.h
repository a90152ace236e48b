#pragma once

#include "Classes/Battle/Puzzle/Block/BlockAttribute.h"

#include <cstdint>
#include <map>

// What one player's tap broke on the fever board. A missing entry counts as 0.
struct FeverBurstInfo {
    int attackCount = 0;  // taps that broke at least one attack panel
    std::map<std::int8_t, std::map<BlockAttribute, int>> breakCounts;  // by unit, then by colour
    std::map<std::int8_t, int> skillPanelCounts;                       // by unit
    std::map<std::int8_t, int> miniSkillPanelCounts;
};

#pragma once

#include <string>

namespace Battle {

// Reads the words by which the conditions of abilities name a character: "unit_red", "enemy_dragon".
class AbilityUtility {
public:
    static int getUnitColor(std::string text);  // 1 red, 2 green, 3 blue, 4 yellow, 5 pink; 0 for other words
    // What follows the first "_", or all of it.
    static std::string getType(std::string text);
    static std::string getTribe(std::string text);
};

}  // namespace Battle

// How the kinds of effects look. README.md beside this file lists them.
#pragma once

#include "tools/effects/Effect.h"

#include <map>
#include <string>

namespace effects {

// One line of a list
struct Order {
    std::string file, recipe;
    std::string look = "none";    // an element, or another row of the looks in Recipes.cpp
    std::string symbol = "star";  // a piece of the sheet
    std::map<std::string, std::string> more;

    float number(const std::string& key, float otherwise) const;
};

using Recipe = Effect (*)(const Order& order);
Recipe findRecipe(const std::string& name);  // null for an unknown one
// The shows of draws, in Draws.cpp
Effect hen(const Order& order);
Effect egg(const Order& order);
Effect link(const Order& order);

bool isLook(const std::string& name);
bool isSymbol(const std::string& name);

}  // namespace effects

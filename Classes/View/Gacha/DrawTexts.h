#pragma once

#include "Classes/models/Gacha/GachaElement.h"

#include <string>

// How often it can still be drawn; "" where nobody counts.
std::string limitText(const GachaModel::Element& element);
// What the player has, and what it takes.
std::string shortageText(const GachaModel::Element& element);
// By what it is paid with: the name, what it takes and what the player has.
struct DrawPrice {
    std::string name;
    long long cost = 0, held = 0;
};
DrawPrice priceOf(const GachaModel::Element& element);

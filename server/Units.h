#pragma once

#include "server/Call.h"

#include <cstdint>
#include <set>
#include <string>
#include <vector>

namespace world {

// How units grow and leave. The game shows beforehand what will come of it, by the same rules.

// Units of one line share their first form.
int lineOf(const Call& call, int character);
Rows::Row levelOf(const Call& call, const Unit& unit);
int highestLevel(const Call& call, const Unit& unit);

// What is spent on a unit: one of the player's, or so many of a stack.
struct Material {
    Unit unit;
    int count = 1;
};

void gainBugs(Call& call, Unit& unit, int bugs);
// What a material raises by its kind: "hp", "attack", "defense", "heal", "skill" or "limit".
void raise(const Call& call, Unit& unit, const std::string& what, int value);
// Plus values, skill levels and potentials of one of its line.
void inherit(const Call& call, Unit& unit, const Material& from);
void extendLimit(const Call& call, Unit& unit, int value);

// Bits for so many materials, and what they do. Some successes bring more experience than others.
std::int64_t priceOfEnhancing(const Call& call, const Unit& unit, int materials);
void enhance(Call& call, Unit& unit, const std::vector<Material>& materials, double success = 1);

// Nobody would miss it: it is in no team, not lent to others, and no favourite.
bool isSpare(const Player& player, int number);
// They are gone. For the weapons that go with them there are items: "items", "accessor_exchanged_items".
void removeUnits(Call& call, const std::set<int>& numbers, Json& answer);
// A weapon is given up: what comes for it is counted in `exchanged`, by code.
void exchangeWeapon(Call& call, const Weapon& weapon, Json& exchanged);
// Places for weapons that were opened for single units.
Json unlockedSlots(const Player& player);

// The skins that were released, and those that units wear.
Json skins(const Call& call);

}  // namespace world

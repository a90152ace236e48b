#pragma once

#include "server/Rows.h"
#include "server/World.h"

#include <vector>

namespace world {

// Who may come out of a draw, and how often. The draw itself and the page that tells players go by these.
namespace chances {

using Units = std::vector<Rows::Row>;  // by "weight", each out of the sum of all

// The ways to pay for it.
std::vector<Rows::Row> optionsOf(const Rows& rows, int gacha);
// What the server adds to an option; most have nothing.
Rows::Row promiseOf(const Rows& rows, const Rows::Row& option);

// Those whom the player has named come so many times as often, unless the draw brings nobody else.
constexpr int kNamedTimes = 9;
Units unitsOf(const Rows& rows, const Rows::Row& draw, const std::vector<int>& named);
// Of these, for the last ones of an option that promises somebody rare.
Units promisedOf(const Rows& rows, const Units& units, const Rows::Row& option);

// The weights in a column. A row without one counts once.
int sumOf(const std::vector<Rows::Row>& rows, const char* weight = "weight");
// One of them by these; of none an empty row.
Rows::Row draw(World& world, const std::vector<Rows::Row>& rows, const char* weight = "weight");
int rarityOf(const Rows& rows, const Rows::Row& unit);

}  // namespace chances

}  // namespace world

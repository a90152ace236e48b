#pragma once

#include "server/Call.h"

namespace world {

// What rankings, point gauges and their like add to the answer that ends a battle. Runs while the battle is
// still open, so a repeated report gets the same.
void tellContest(Call& call, Json& answer, bool isWon);

}  // namespace world

#pragma once

#include "server/Battles.h"
#include "server/Call.h"

#include <optional>

namespace world {

// Boards of stages. Each cell is cleared by units that can't come again, until it is reset; whole lines bring
// rewards.

// "traversals": always all of them, with every cell, for the game replaces its list.
Json boards(const Call& call);
// What is played on a cell: another quest's stage, which costs nothing more. None while the board hasn't
// begun.
std::optional<Entry> cellOf(const Call& call, int quest, int stage);
// What a line brings that is the board's first, second and so on, as many as it can have.
std::vector<std::pair<int, Reward>> lineRewards(const Call& call, int quest);
// The end of a battle there: the cell, its units and new lines, and what these bring. Nothing elsewhere.
void tellBoard(Call& call, Json& answer, bool isWon);

}  // namespace world

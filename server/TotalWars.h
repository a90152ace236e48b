#pragma once

#include "server/Call.h"

namespace world {

// What a battle has done to an enemy of the total war, for the answer that ends the battle; nothing where
// none was fought. Damage counts however the battle has ended; prizes come with the kill.
void endWar(Call& call, Json& answer, bool isWon);

// "Once more" was paid for, but the game has ended before it happened: all of that comes back.
void giveBackOnceMore(Call& call);

// What a player from the tables has formed already.
void formCorps(const Rows& rows, const Rows::Where& mine, Player& player);

}  // namespace world

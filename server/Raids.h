#pragma once

#include "server/Call.h"

namespace world {

// A raid's battle is an ordinary one, and besides an attack on a boss that lives on. Where no boss is fought,
// these do nothing.

// In energy, as an Entry wants it. Finders pay the stage's price, their helpers tickets instead.
int attackCost(Call& call);
// The boss of the stage. Without a number the player finds one.
void tellBoss(Call& call, Json& answer);
// A repeated start, whose answer got lost, is paid.
void attackBoss(Call& call, Json& answer, bool isRepeated);
// Counts what no turn has reported yet.
void endAttack(Call& call, Json& answer);
// A battle that was won elsewhere may have called one: the table "raid_discoveries" tells how likely that is.
void callBoss(Call& call, Json& answer);

}  // namespace world

#pragma once

#include "platform/engine/Names.h"

class BattleInformationModel;
class BattleResultKeeper;

// Ways that several of the raid's screens lead.

// Where bosses are found, on top or in place of this screen; the player is told when none roams.
void openRaidEncounters(BattleInformationModel* battle, bool inPlace = false);

// From a result to its boss, or on into the next battle against it. The player comes back through the list of
// bosses as if he had gone that way. `fromTop`: all screens below go, and the raid's own lie there instead.
void returnToRaidBoss(BattleResultKeeper* result, bool intoBattle, bool fromTop);

#pragma once

#include "platform/engine/Names.h"

class BattleResultKeeper;

// A raid boss shakes the screen; then its own screen follows in place of this one.
void startRaidEncounteredView(Node* screen, BattleResultKeeper* keeper, bool autoPlay);

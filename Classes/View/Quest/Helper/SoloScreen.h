#pragma once

#include "platform/engine/Names.h"

class BattleInformationModel;

// What comes after a stage that the player enters alone: the choice of a helper. Where three are enough, or
// only the player's own helper may come, it is the team at once.
Node* makeSoloScreen(BattleInformationModel* battle);

#pragma once

#include "Classes/models/Raid/RaidCollectModel.h"

// Tells what a raid's end has brought: after a victory all that there was, and then each milestone that the
// player has reached; else the consolation.
void showRaidRewards(RaidCollectModel* rewards);
void showRaidConsolation(int links);

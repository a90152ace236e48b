#pragma once

#include "libs/Quorvane/Network/Fields.h"

class TotalWarModel;

// How the player's fight against an enemy of a total war stands; what the record doesn't name stays. It may
// also bring the player's corps, and what is left of the items that a total war uses up.
void readTotalWar(const Quorvane::Fields& record, TotalWarModel& enemy);

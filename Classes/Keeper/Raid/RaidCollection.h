#pragma once

#include "libs/Quorvane/Network/Fields.h"

class RaidCollectModel;
class RaidModel;

// What a boss's end has brought, as the answer tells it; written into the player's record and, the first
// time, into what he owns.
RaidCollectModel* collectRaid(RaidModel* raid, const Quorvane::Fields& answer);

#pragma once

#include "libs/Quorvane/Network/Fields.h"

class RaidModel;

// A raid's boss that somebody has found, as answers describe it.
RaidModel* readRaid(int raidId, const Quorvane::Fields& record);

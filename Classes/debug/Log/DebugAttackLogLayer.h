#pragma once

#include "Classes/debug/Menu/DebugLayer.h"

// What the attacks, skills and statuses of a battle did, line by line.
//
// Stand-in: nothing is written yet.
class DebugAttackLogLayer : public DebugLayer {};

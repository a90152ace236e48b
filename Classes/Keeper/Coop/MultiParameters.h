#pragma once

#include "platform/engine/base/Value.h"

class BattleInformationModel;

// What requests about a common battle say of it: its stage, whose raid it is, and how the others were found.
engine::ValueMap multiParameters(const BattleInformationModel& battle);

#pragma once

#include "Classes/models/Friend/FriendModel.h"

class StageModel;

// Helpers that nobody has to be asked for.

// The player with the unit of that colour that he lends to others; null when there is none.
FriendModel* ownHelper(UnitColor color = UnitColor::Colorless);
// Whom the stage itself brings along; null for most stages.
FriendModel* helperOf(const StageModel& stage);

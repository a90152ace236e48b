#pragma once

#include "Classes/models/Guide/UnlockContentsModel.h"

class BattleInformationModel;

// The feature that screens on the way to this battle wait for: that of its difficulty, of the quest's tile or
// of its kind, whichever is locked first. None during the lesson.
UnlockContentsModel::Function criteriaOf(const BattleInformationModel* battle);

#pragma once

#include "Classes/models/Guide/UnlockContentsModel.h"

class AreaModel;
class BattleInformationModel;

// The feature that screens on the way to this battle wait for: that of its difficulty, of the quest's tile or
// of its kind, whichever is locked first. None during the lesson. Events as such hold up the choice of a
// helper only.
UnlockContentsModel::Function criteriaOf(const BattleInformationModel* battle);
UnlockContentsModel::Function criteriaOfHelpers(const BattleInformationModel* battle);
// The same for a quest's list of stages, whichever of them the player is after.
UnlockContentsModel::Function criteriaOf(const AreaModel* area);

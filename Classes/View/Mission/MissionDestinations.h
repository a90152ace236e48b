#pragma once

#include "Classes/models/Mission/MissionCriteria.h"

class MissionKeeper;
class MissionModel;

// Where missions are done.
class MissionDestinations {
public:
    // Leads the player there: a screen, a quest, or something outside the game, which then counts as done.
    // `replace`: in place of the current screen, where it doesn't lead away from the whole stack.
    static void go(MissionModel* mission, MissionKeeper* keeper, bool replace);
    static int rowsOf(AchievementCriterionType type);  // one, or the table has a slip
};

#pragma once

#include <optional>

class BattleInformationModel;
class StageModel;

// With whom the player last began a stage: folder numbers, 0 for nobody. This device keeps them for every
// stage, also after a unit was sold.
struct LastSelectedMembers {
    int leader = 0, second = 0, third = 0;
    int helper = 0;  // only a unit of the player's own

    static std::optional<LastSelectedMembers> of(StageModel* stage);
    // The server has approved the start of this battle.
    static void remember(BattleInformationModel* information);
};

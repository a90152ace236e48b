#pragma once

#include "libs/Quorvane/Model/KeeperBase.h"

#include <functional>

class BattleInformationModel;

// A battle in one step, with the team and the helper that the server chooses.
class DirectBattle : public Quorvane::KeeperBase {
public:
    struct Way {
        int questId, stageId;
        int previousQuestId = 0, previousStageId = 0;  // played before; 0: the player comes from home
    };

    // Then the information holds all that the battle needs, and the player has paid. After a failure it is as
    // before; 2903 for a stage that there isn't.
    static void request(BattleInformationModel* information, const Way& way, std::function<void()> done,
                        std::function<void(int code)> failed);
};

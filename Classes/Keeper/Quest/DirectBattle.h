#pragma once

#include "libs/Quorvane/Model/KeeperBase.h"

#include <functional>

class BattleInformationModel;
namespace Quorvane {
class TransferDataModel;
}

// A battle in one step, with the team and the helper that the server chooses.
class DirectBattle : public Quorvane::KeeperBase {
public:
    struct Way {
        int questId, stageId;
        int previousQuestId = 0, previousStageId = 0;  // played before; 0: the player comes from home
    };

    // Then the information holds all that the battle needs, the player has paid, and there is a backup. After
    // a failure it is as before; 2903 for a stage that there isn't.
    static void request(BattleInformationModel* information, const Way& way, std::function<void()> done,
                        std::function<void(int code)> failed);

    // From before the server is asked until there is a backup, or a refusal, the device remembers what was
    // asked for: should the answer get lost, the battle may be paid already.
    static bool isOpen();
    // Asks for that answer, which takes no second price.
    static void requestOpen(BattleInformationModel* information, std::function<void()> done,
                            std::function<void(int code)> failed);
    static void forgetOpen();

private:
    void succeed(Quorvane::TransferDataModel* answer);
    void fail(int code) { failed(code); }

    std::function<void(const Fields& answer, bool isOfEarlierRequest)> done;
    std::function<void(int code)> failed;
};

#pragma once

#include <functional>
#include <memory>

class BattleInformationModel;
namespace Battle {
class BattleModel;
class BattleSceneBase;
}  // namespace Battle
namespace Drelm::Framework::Battle::Model {
class Model;
}

// Between the battle and the rest of the game. Main thread.
class BattleMediator {
public:
    using BattleModel = Drelm::Framework::Battle::Model::Model;

    // ---- In ----

    // A new battle, once the server has approved it. `progress`, which may be empty, is called now and then
    // while the battle is built. Null for a common battle, which there isn't yet.
    static Battle::BattleSceneBase* gotoBattle(BattleInformationModel* information,
                                               const std::function<void()>& progress = nullptr);
    // Seeds the streams of chance, then puts back what the backup knows of them.
    static Battle::BattleSceneBase* resumeBattle(std::unique_ptr<Battle::BattleModel> battle);
    // From the last player's turn that was saved. The battle that runs ends here.
    // False, and it goes on, without a sound backup.
    static bool gotoRestartBattle();
    // The same, once the backup that is being written is complete.
    static void resetTurn(std::function<void()> failed);
    // The battle's screen comes once it has loaded. Null for a model that is no battle.
    static Battle::BattleSceneBase* gotoBattleCore(std::unique_ptr<Battle::BattleModel> battle);

    // ---- The backup of an interrupted battle (Common/Record/BattleBackup.h) ----

    // Before the server is asked for the battle, so that one whose answer gets lost can be found again. Also
    // writes into the information who fights.
    static void stashBattleData(BattleInformationModel* information);
    static bool hasStashedData();
    static bool isValidStashedData();  // can be resumed
    // Made anew from the backup; null without a sound one.
    static std::unique_ptr<Battle::BattleModel> loadStashedBattleModel();
    static void deleteStashedData();

    // ---- Out ----

    // Tells the server how it ended.
    static void beginSendResult(BattleModel* battle);
    // Once the server has answered, the main scene takes the battle's place, with the way back to its stage
    // and what it has brought. The model lives until the battle scene goes.
    static void gotoMain(BattleModel* battle, BattleInformationModel* information, bool autoLoop);
    // Where there is no game around the battle: called in place of both.
    static inline std::function<void(BattleModel* battle)> battleLeft;
};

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

// The only way between the screens and a battle. Main thread.
//
// The files: BattleDoor.cpp into a battle and out of it; BattleMediator.cpp keeps its backup; BattleTree.cpp,
// PartyTree.cpp and AreaTree.cpp make a battle's models, FinishedBattle.cpp reads them; BattleReport.cpp
// tells the server.
class BattleMediator {
public:
    using BattleModel = Drelm::Framework::Battle::Model::Model;
    // Called now and then while a battle is built: a room of players wants to be kept alive. May be empty.
    using Progress = std::function<void()>;

    // ---- In ----

    // A new battle, once the server has approved it. Its scene comes when it has loaded. Null when there can
    // be none: the player has been told then, and the backup is gone.
    static Battle::BattleSceneBase* gotoBattle(BattleInformationModel* information,
                                               const Progress& progress = nullptr);
    // One from the backup goes on, with the chances that it had. Null: the one that is kept.
    static Battle::BattleSceneBase* resumeBattle(std::unique_ptr<Battle::BattleModel> battle = nullptr);
    // From the last player's turn that was saved. The battle that runs ends here.
    // False, and it goes on, without a sound backup.
    static bool gotoRestartBattle();
    // The same, once the backup that is being written is complete.
    static void resetTurn(std::function<void()> failed);
    // Null for a model that is no battle. Who resumes has no information.
    static Battle::BattleSceneBase* gotoBattleCore(std::unique_ptr<Battle::BattleModel> battle,
                                                   BattleInformationModel* information = nullptr,
                                                   const Progress& progress = nullptr);

    // ---- The backup of an interrupted battle (Common/Record/BattleBackup.h) ----

    // Before the server is asked for the battle, so that one whose answer gets lost can be found again. Also
    // writes into the information who fights. False when the device is full: then the battle must not be paid
    // for.
    static bool stashBattleData(BattleInformationModel* information);
    static bool hasStashedData();
    static bool isValidStashedData();  // can be resumed
    // Made anew from the backup; null without a sound one.
    static std::unique_ptr<Battle::BattleModel> loadStashedBattleModel();
    // The same, made once and kept until the backup changes or the battle goes on.
    static Battle::BattleModel* getStashedBattleModel();
    static void deleteStashedData();
    static bool isWon(const BattleModel& battle);  // only its report may be missing

    // ---- Out ----

    // Tells the server how it ended.
    static void beginSendResult(BattleModel* battle);
    // Once the server has answered, the main scene takes the battle's place, with the way back to its stage
    // and what it has brought. The model lives until the battle scene goes.
    static void gotoMain(BattleModel* battle, BattleInformationModel* information, bool autoLoop);
    // The same from the backup of a won battle, when the program ended before the answer. `isBooked`: the
    // server has had the report before the login.
    static void reportVictory(std::unique_ptr<Battle::BattleModel> battle, bool isBooked,
                              const std::function<void(int code)>& failed);
    static void sendPerformanceLog(const BattleModel& battle);
    // Where there is no game around the battle: called in place of both.
    static inline std::function<void(BattleModel* battle)> battleLeft;

    // ---- A battle's models; BattleModel.h tells how they hang together ----

    static std::unique_ptr<Battle::BattleModel> createBattleModel(BattleInformationModel* information,
                                                                  const Progress& progress);
    // All that the server and the result screens want to know. Null for a battle without its main parts.
    static BattleInformationModel* createBattleInformationModel(const BattleModel& battle);
    // The union units of one team of the corps that fights in a total war; teams count from 0. The caller's.
    // It writes into the information who fights.
    static BattleModel* createTotalWarPartyModel(BattleInformationModel* information, int teamIndex);
    // A number that only the player who began the battle can go on with.
    static int getCheckValue();

private:
    // The caller's. For a solo battle it first writes into the information who fights: `coopPlayers`,
    // `coopUnits`.
    static BattleModel* createPartyModel(BattleInformationModel* information);
    static BattleModel* createAreaModel(BattleInformationModel* information, const Progress& progress);

    static std::unique_ptr<Battle::BattleModel> stashedBattleModel;
};

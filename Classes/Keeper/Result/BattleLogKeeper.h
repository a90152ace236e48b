#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "libs/Quorvane/Model/KeeperBase.h"

// Tells the server what was done in a battle, for quests that ask for it. Nobody waits for it.
class BattleLogKeeper : public Quorvane::KeeperBase {
public:
    // `transaction`: by which the server knows the battle's report.
    static void send(BattleInformationModel* battle, const std::string& transaction);
    bool init(BattleInformationModel* battle);

private:
    void sendLog();

    RefPtr<BattleInformationModel> battle;
    int logRetriesLeft = 5;
};

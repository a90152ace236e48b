#include "Classes/Keeper/Result/BattleLogKeeper.h"

#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "platform/engine/base/Make.h"

void BattleLogKeeper::send(BattleInformationModel* battle, const std::string& transaction) {
    for (engine::Value& entry : battle->battleLogs) entry.asMap()["quest_transaction_id"] = transaction;
    if (battle->getArea()->hasOption("log")) engine::make<BattleLogKeeper>(battle)->sendLog();
}

bool BattleLogKeeper::init(BattleInformationModel* finished) {
    battle = finished;
    return true;
}

void BattleLogKeeper::sendLog() {
    ask("quest/log",
        {{"quest_id", battle->getArea()->getAreaId()},
         {"stage_id", battle->getStage()->getStageId()},
         {"logs", battle->battleLogs}},
        nullptr, [this](int) {
            if (logRetriesLeft-- > 0) sendLog();
        });
}

/*
 * Fetches how the player's fights in one total war stand and gives the stages their enemies. init
 * takes the war's id from the area, so it must run before list, which asks the server. The answer
 * then passes through toTotalWarModel for each total war stage and through PlayerTransformHelper
 * before the delegate hears of it.
 */
#include "Classes/Keeper/TotalWar/TotalWarListKeeper.h"

#include "Classes/Keeper/Answer/PlayerTransformHelper.h"
#include "Classes/Keeper/Answer/TotalWarRecord.h"
#include "Classes/models/Quest/Area/TotalWarAreaModel.h"
#include "Classes/models/Quest/Stage/TotalWarStageModel.h"
#include "Classes/models/TotalWar/TotalWarModel.h"
#include "platform/engine/base/Make.h"

#include <algorithm>

TotalWarListKeeper* TotalWarListKeeper::create(BattleInformationModel* information) {
    return engine::make<TotalWarListKeeper>(information);
}

bool TotalWarListKeeper::init(BattleInformationModel* information) {
    const auto* war = dynamic_cast<TotalWarAreaModel*>(information->getArea());
    // An area of another kind gives 0. The information itself must not be null, as it is
    // dereferenced here.
    totalWarId = war ? war->m_totalWarId : 0;
    return StageListKeeper::init(information);
}

void TotalWarListKeeper::list() {
    const auto done = [this](const Fields& answer) {
        const std::vector<Fields> records = answer.list("list");
        for (StageModel* stage : getStages()) {
            if (auto* place = dynamic_cast<TotalWarStageModel*>(stage)) toTotalWarModel(place, records);
        }
        PlayerTransformHelper::transformTotalWars(answer);
        // Told last, so that the screen finds the stages already filled.
        if (totalWarDelegate) totalWarDelegate->successList();
    };
    const auto failed = [this](int code) {
        if (totalWarDelegate) totalWarDelegate->failList(code);
    };
    ask("totalwar/list", {}, done, failed);
}

void TotalWarListKeeper::toTotalWarModel(TotalWarStageModel* stage,
                                         const std::vector<Fields>& records) const {
    TotalWarModel* enemy = TotalWarModel::createFromId(totalWarId, stage->getAreaId(), stage->getStageId());
    if (!enemy) return;
    stage->setTotalWarModel(enemy);
    // Both ids must match, and the first matching record wins.
    const auto found = std::find_if(records.begin(), records.end(), [stage](const Fields& record) {
        return record.number("quest_id") == stage->getAreaId() &&
               record.number("stage_id") == stage->getStageId();
    });
    if (found != records.end()) readTotalWar(*found, *enemy);
}

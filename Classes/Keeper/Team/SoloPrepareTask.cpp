#include "Classes/Keeper/Team/SoloPrepareTask.h"

#include "Classes/Keeper/Answer/ScanRecord.h"
#include "Classes/Keeper/Team/TutorialTeamPickerKeeper.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Enemy/EnemyModel.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Raid/RaidModel.h"
#include "platform/engine/base/Make.h"

TeamPickerKeeper::SoloPrepareTask* TeamPickerKeeper::SoloPrepareTask::create(TeamPickerKeeper* keeper) {
    if (TutorialModel::getRunningFunction() == TutorialModel::Function::LockQuest)
        return TutorialTeamPickerKeeper::TutorialSoloPrepareTask::create(keeper);
    return engine::make<SoloPrepareTask>(keeper);
}

void TeamPickerKeeper::SoloPrepareTask::execute() {
    if (isTraversal())
        executeTraversal();
    else
        executeNormal();
}

void TeamPickerKeeper::SoloPrepareTask::executeNormal() {
    ask("quest/solo/scan", getParameters());
}

ValueMap TeamPickerKeeper::SoloPrepareTask::getParameters() const {
    ValueMap parameters{{"quest_id", information()->getArea()->getAreaId()},
                        {"stage_id", information()->getStage()->getStageId()},
                        {"current_stamina", My::player()->getEnergy()}};
    addRaid(parameters);
    FriendModel* helper = information()->getHelper();
    if (helper && helper->getType() == HelperType::Rental)
        parameters["unit_rental_id"] = helper->getRentalId();
    return parameters;
}

void TeamPickerKeeper::SoloPrepareTask::executeTraversal() {
    auto* area = dynamic_cast<TraversalAreaModel*>(information()->getArea());
    ask("traversal/scan", {{"traversal_schedule_id", area->getScheduleId()},
                           {"quest_id", area->getAreaId()},
                           {"stage_id", information()->getStage()->getStageId()}});
}

void TeamPickerKeeper::SoloPrepareTask::succeeded(const Fields& answer) {
    readScan(answer, information());
    // The boss comes in the strength in which it was found.
    RaidModel* raid = answer.isMap("raid_data") ? getRaid() : nullptr;
    for (Vector<EnemyModel*>& floor : information()->floorEnemies) {
        if (!raid) break;
        Vector<EnemyModel*> found;
        for (EnemyModel* enemy : floor) {
            if (enemy->getSoulList().front()->getLevel() == raid->getLevel()) found.pushBack(enemy);
        }
        floor = std::move(found);
    }
    keeper->prepared = true;
    if (keeper->delegate) keeper->delegate->successPrepare();
}

void TeamPickerKeeper::SoloPrepareTask::failed(int code) {
    information()->coopPlayers.clear();
    keeper->prepared = false;
    RequestTask::failed(code);
}

#include "Classes/Keeper/Coop/MultiParameters.h"

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "Classes/models/Raid/RaidModel.h"

engine::ValueMap multiParameters(const BattleInformationModel& battle) {
    const bool isInvited = battle.getInvitationMode() == BattleInformationModel::InvitationMode::Line;
    engine::ValueMap parameters{{"quest_id", battle.getArea()->getAreaId()},
                                {"stage_id", battle.getStage()->getStageId()},
                                {"invitation_mode", isInvited ? "line" : "public"}};
    auto* stage = dynamic_cast<RaidStageModel*>(battle.getStage());
    const RaidModel* raid = stage ? stage->getRaidModel() : nullptr;
    if (!raid || battle.getArea()->getType() != QuestType::Raid || stage->getType() != StageType::Raid)
        return parameters;
    parameters["raid_discovery_id"] = raid->getRaidDiscoveryId();
    parameters["raid_host_id"] = raid->getHostId();
    return parameters;
}

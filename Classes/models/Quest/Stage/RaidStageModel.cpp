/*
 * Builds raid stages, either bare, by ids or from a raid, which is then attached to the stage.
 */
#include "Classes/models/Quest/Stage/RaidStageModel.h"

#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Raid/RaidModel.h"

RaidStageModel::RaidStageModel() {
    setType(StageType::Raid);
    setTurnLimit(1);
}

RaidStageModel::~RaidStageModel() = default;

RaidStageModel* RaidStageModel::create() {
    auto* model = new RaidStageModel;
    model->autorelease();
    return model;
}

// Defined here because holding the raid needs its full type.
void RaidStageModel::setRaidModel(RaidModel* model) {
    raid = model;
}

RaidStageModel* RaidStageModel::create(int questId, int stageId) {
    // The cast gives null for another kind of stage and for none.
    return dynamic_cast<RaidStageModel*>(StageModel::create(questId, stageId, nullptr));
}

RaidStageModel* RaidStageModel::create(RaidModel* raid) {
    RaidStageModel* stage = raid ? create(raid->getAreaId(), raid->getStageId()) : nullptr;
    // Only this way of creating attaches the raid.
    if (stage) stage->setRaidModel(raid);
    return stage;
}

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

void RaidStageModel::setRaidModel(RaidModel* model) {
    raid = model;
}

// Stand-in: not read from the tables yet.
RaidStageModel* RaidStageModel::create(int, int) {
    return nullptr;
}

RaidStageModel* RaidStageModel::create(RaidModel*) {
    return nullptr;
}

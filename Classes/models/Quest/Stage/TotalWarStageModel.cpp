#include "Classes/models/Quest/Stage/TotalWarStageModel.h"

#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/TotalWar/TotalWarModel.h"

TotalWarStageModel::TotalWarStageModel() {
    setType(StageType::TotalWar);
    setTurnLimit(1);
}

TotalWarStageModel::~TotalWarStageModel() = default;

TotalWarStageModel* TotalWarStageModel::create() {
    auto* model = new TotalWarStageModel;
    model->autorelease();
    return model;
}

void TotalWarStageModel::setTotalWarModel(TotalWarModel* model) {
    totalWar = model;
}

// Stand-in: not read from the tables yet.
TotalWarStageModel* TotalWarStageModel::create(int, int) {
    return nullptr;
}

TotalWarStageModel* TotalWarStageModel::create(TotalWarModel*) {
    return nullptr;
}

/*
 * Builds the stage of a total war battle: given a war, it loads the stage by the war's quest and
 * stage ids through the base class, then ties the war to it.
 */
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

TotalWarStageModel* TotalWarStageModel::create(int questId, int stageId) {
    // The cast passes on a null from the base too, so the overload below tests the result before
    // using it.
    return dynamic_cast<TotalWarStageModel*>(StageModel::create(questId, stageId, nullptr));
}

TotalWarStageModel* TotalWarStageModel::create(TotalWarModel* totalWar) {
    TotalWarStageModel* stage = totalWar ? create(totalWar->questId, totalWar->stageId) : nullptr;
    if (stage) stage->setTotalWarModel(totalWar);
    return stage;
}

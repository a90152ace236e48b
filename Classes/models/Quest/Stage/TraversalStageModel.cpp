#include "Classes/models/Quest/Stage/TraversalStageModel.h"

#include "Classes/models/Quest/Area/TraversalAreaModel.h"

TraversalStageModel* TraversalStageModel::create() {
    auto* model = new TraversalStageModel;
    model->autorelease();
    return model;
}

bool TraversalStageModel::isAvailable() {
    if (getStatus() == QuestStatus::None) return false;
    return getStatus() != QuestStatus::Clear || getCompletableTimes() != QuestCompletableTimes::Once;
}

AreaModel* TraversalStageModel::getArea() {
    if (fixedArea) return fixedArea;
    if (!area) area = TraversalAreaModel::create(scheduleId, getAreaId());
    return area;
}

// Stand-in: from here on the tables aren't read or written yet.
TraversalStageModel* TraversalStageModel::create(int, int, int) {
    return nullptr;
}

engine::Vector<StageModel*> TraversalStageModel::getStages(TraversalAreaModel*) {
    return {};
}

std::vector<StageModel::Row> TraversalStageModel::selectReferenceValues(Quorvane::SQLiteManager*, int, int,
                                                                        int) {
    return {};
}

TraversalStageModel* TraversalStageModel::convertTraversalStage(const Row&, int, int) {
    return nullptr;
}

TraversalStageModel* TraversalStageModel::convertTraversalStage(StageModel*) {
    return create();
}

bool TraversalStageModel::replaceValues(Quorvane::SQLiteManager*) {
    return true;
}

std::set<int> TraversalStageModel::getUsedUnits() {
    return {};
}

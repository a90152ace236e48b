#include "Classes/models/Traversal/TraversalDifficultyModel.h"

#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"

TraversalDifficultyModel::TraversalDifficultyModel() = default;
TraversalDifficultyModel::~TraversalDifficultyModel() = default;

TraversalDifficultyModel* TraversalDifficultyModel::create() {
    auto* model = new TraversalDifficultyModel;
    model->autorelease();
    return model;
}

QuestDifficulty TraversalDifficultyModel::toQuestDifficulty(const std::string& text) {
    return StageModel::toQuestDifficulty(text);
}

engine::Vector<TraversalAreaModel*>& TraversalDifficultyModel::getAreas() {
    if (areas.empty()) areas = TraversalAreaModel::getAreas(scheduleId, traversalDifficultyId);
    return areas;
}

// Stand-in: the master data aren't read yet.
engine::Vector<TraversalDifficultyModel*> TraversalDifficultyModel::getDifficulties(int) {
    return {};
}

#include "Classes/models/Ranking/StageEvaluationModel.h"

StageEvaluationModel* StageEvaluationModel::create() {
    auto* model = new StageEvaluationModel;
    model->autorelease();
    return model;
}

// Stand-in: the marks aren't read from the master data yet, so no score has one.
StageEvaluationModel* StageEvaluationModel::create(int, long long) {
    return nullptr;
}

StageEvaluationModel* StageEvaluationModel::createFromId(int, int) {
    return nullptr;
}

engine::Vector<StageEvaluationModel*> StageEvaluationModel::getEvaluations(int) {
    return {};
}

ScoreAttackEvaluationModel* ScoreAttackEvaluationModel::create() {
    auto* model = new ScoreAttackEvaluationModel;
    model->autorelease();
    return model;
}

// Stand-in: as above.
ScoreAttackEvaluationModel* ScoreAttackEvaluationModel::create(int, int, long long) {
    return nullptr;
}

ScoreAttackEvaluationModel* ScoreAttackEvaluationModel::createFromId(int, int, int) {
    return nullptr;
}

engine::Vector<ScoreAttackEvaluationModel*> ScoreAttackEvaluationModel::getEvaluations(int, int) {
    return {};
}

#include "Classes/models/Quest/Stage/ScoreAttackStageModel.h"

#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Ranking/ScoreAttackResultModel.h"

ScoreAttackStageModel::ScoreAttackStageModel() = default;
ScoreAttackStageModel::~ScoreAttackStageModel() = default;

ScoreAttackStageModel* ScoreAttackStageModel::create() {
    auto* model = new ScoreAttackStageModel;
    model->autorelease();
    return model;
}

// Stand-in: from here on the tables aren't read or written yet.
ScoreAttackStageModel* ScoreAttackStageModel::create(int, int) {
    return nullptr;
}

engine::Vector<ScoreAttackStageModel*> ScoreAttackStageModel::getStages(int) {
    return {};
}

engine::Vector<ScoreAttackStageModel*> ScoreAttackStageModel::getStages(AreaModel*) {
    return {};
}

engine::Vector<ScoreAttackStageModel*> ScoreAttackStageModel::getAvailableStages(int) {
    return {};
}

engine::Vector<ScoreAttackStageModel*> ScoreAttackStageModel::getAvailableStages(AreaModel*) {
    return {};
}

engine::Vector<ScoreAttackResultModel*>& ScoreAttackStageModel::getResults() {
    return results;
}

bool ScoreAttackStageModel::selectResults(Quorvane::SQLiteManager*) {
    return false;
}

bool ScoreAttackStageModel::deleteAllResults() {
    return true;
}

bool ScoreAttackStageModel::insertResults(const engine::ValueVector&) {
    return true;
}

std::vector<ScoreAttackStageModel::Bonus> ScoreAttackStageModel::getBonuses() {
    return bonuses;
}

bool ScoreAttackStageModel::selectBonuses(Quorvane::SQLiteManager*) {
    return true;
}

ScoreAttackStageModel::Bonus::Target ScoreAttackStageModel::Bonus::toTarget(const std::string&) {
    return Target::Type;
}

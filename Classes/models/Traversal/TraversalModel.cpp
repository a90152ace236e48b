#include "Classes/models/Traversal/TraversalModel.h"

TraversalModel* TraversalModel::create() {
    auto* model = new TraversalModel;
    model->autorelease();
    return model;
}

bool TraversalModel::isAvailable() const {
    const auto now = Quorvane::DateTime::now(true);
    return start <= now && now <= end;
}

// Stand-in: from here on the tables aren't read or written yet. No such event runs.
TraversalModel* TraversalModel::createFromId(int) {
    return nullptr;
}

engine::Vector<TraversalModel*> TraversalModel::getAvailableSchedule() {
    return {};
}

engine::Vector<TraversalDifficultyModel*>& TraversalModel::getDifficulties() {
    return difficulties;
}

int TraversalModel::getStatus() {
    return 4;
}

bool TraversalModel::getIsNew() {
    return true;
}

bool TraversalModel::deleteTraversals() {
    return true;
}

bool TraversalModel::insertTraversals(const engine::ValueVector&) {
    return true;
}

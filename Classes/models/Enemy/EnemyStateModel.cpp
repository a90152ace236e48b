#include "Classes/models/Enemy/EnemyStateModel.h"

EnemyStateModel* EnemyStateModel::create() {
    auto* model = new EnemyStateModel;
    model->autorelease();
    return model;
}

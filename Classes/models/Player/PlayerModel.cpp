#include "Classes/models/Player/PlayerModel.h"

PlayerModel* PlayerModel::create() {
    auto* model = new PlayerModel;
    model->autorelease();
    return model;
}

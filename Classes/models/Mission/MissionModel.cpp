#include "Classes/models/Mission/MissionModel.h"

MissionModel* MissionModel::create() {
    auto* model = new MissionModel;
    model->autorelease();
    return model;
}

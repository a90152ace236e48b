#include "Classes/models/Gacha/GachaModel.h"

GachaModel* GachaModel::create() {
    auto* model = new GachaModel;
    model->autorelease();
    return model;
}

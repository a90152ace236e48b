#include "Classes/models/Unit/WeaponModel.h"

WeaponModel* WeaponModel::create() {
    auto* model = new WeaponModel;
    model->autorelease();
    return model;
}

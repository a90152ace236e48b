#include "Classes/models/Unit/UnitModel.h"

UnitModel* UnitModel::create() {
    auto* model = new UnitModel;
    model->autorelease();
    return model;
}

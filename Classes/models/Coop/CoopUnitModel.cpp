#include "Classes/models/Coop/CoopUnitModel.h"

#include "Classes/models/Unit/UnitModel.h"

CoopUnitModel::CoopUnitModel() = default;
CoopUnitModel::~CoopUnitModel() = default;

CoopUnitModel* CoopUnitModel::create() {
    auto* model = new CoopUnitModel;
    model->autorelease();
    return model;
}

void CoopUnitModel::setUnitModel(UnitModel* model) {
    unit = model;
}

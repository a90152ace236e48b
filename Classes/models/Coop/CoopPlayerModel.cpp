#include "Classes/models/Coop/CoopPlayerModel.h"

#include "Classes/models/Unit/UnitModel.h"

CoopPlayerModel::CoopPlayerModel() = default;
CoopPlayerModel::~CoopPlayerModel() = default;

CoopPlayerModel* CoopPlayerModel::create() {
    auto* model = new CoopPlayerModel;
    model->autorelease();
    return model;
}

void CoopPlayerModel::setLeader(UnitModel* unit) {
    leader = unit;
}

void CoopPlayerModel::setSecond(UnitModel* unit) {
    second = unit;
}

void CoopPlayerModel::setThird(UnitModel* unit) {
    third = unit;
}

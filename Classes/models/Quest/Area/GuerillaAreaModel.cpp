#include "Classes/models/Quest/Area/GuerillaAreaModel.h"

GuerillaAreaModel* GuerillaAreaModel::create() {
    auto* model = new GuerillaAreaModel;
    model->autorelease();
    return model;
}

#include "Classes/models/Quest/Stage/HintModel.h"

HintModel* HintModel::create() {
    auto* model = new HintModel;
    model->autorelease();
    return model;
}

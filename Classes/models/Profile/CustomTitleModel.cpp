#include "Classes/models/Profile/CustomTitleModel.h"

CustomTitleModel* CustomTitleModel::create() {
    auto* model = new CustomTitleModel;
    model->autorelease();
    return model;
}

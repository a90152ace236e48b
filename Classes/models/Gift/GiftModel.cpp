#include "Classes/models/Gift/GiftModel.h"

GiftModel* GiftModel::create() {
    auto* model = new GiftModel;
    model->autorelease();
    return model;
}

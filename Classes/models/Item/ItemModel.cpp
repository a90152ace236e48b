#include "Classes/models/Item/ItemModel.h"

ItemModel* ItemModel::create() {
    auto* model = new ItemModel;
    model->autorelease();
    return model;
}

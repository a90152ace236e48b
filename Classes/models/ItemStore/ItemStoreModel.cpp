#include "Classes/models/ItemStore/ItemStoreModel.h"

ItemStoreModel* ItemStoreModel::create() {
    auto* model = new ItemStoreModel;
    model->autorelease();
    return model;
}

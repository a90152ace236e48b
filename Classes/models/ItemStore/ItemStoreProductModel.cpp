#include "Classes/models/ItemStore/ItemStoreProductModel.h"

ItemStoreProductModel* ItemStoreProductModel::create() {
    auto* model = new ItemStoreProductModel;
    model->autorelease();
    return model;
}

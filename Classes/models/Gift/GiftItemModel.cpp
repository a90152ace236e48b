#include "Classes/models/Gift/GiftItemModel.h"

#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Profile/CustomTitleModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"

GiftItemModel* GiftItemModel::create() {
    auto* model = new GiftItemModel;
    model->autorelease();
    return model;
}

GiftItemModel::GiftItemModel() = default;
GiftItemModel::~GiftItemModel() = default;

GiftItemModel* GiftItemModel::setType(GiftType kind) {
    type = kind;
    return this;
}

GiftItemModel* GiftItemModel::setQuantity(int count) {
    quantity = count;
    return this;
}

void GiftItemModel::setUnit(UnitModel* model) {
    unit = model;
}

void GiftItemModel::setItem(ItemModel* model) {
    item = model;
}

void GiftItemModel::setTitle(CustomTitleModel* model) {
    title = model;
}

void GiftItemModel::setWeapon(WeaponModel* model) {
    weapon = model;
}

/*
 * Turns items into view models for thumbnails by copying their values. Later changes to an item do
 * not reach its view model until setItem is called again.
 */
#include "Classes/models/Item/ItemThumbnailViewModel.h"

#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/WeaponModel.h"

// Constructor and destructor are defined here because the RefPtr member needs the full
// WeaponModel, which the header just declares.
ItemThumbnailViewModel::ItemThumbnailViewModel() = default;
ItemThumbnailViewModel::~ItemThumbnailViewModel() = default;

ItemThumbnailViewModel* ItemThumbnailViewModel::create() {
    auto* model = new ItemThumbnailViewModel;
    model->autorelease();
    return model;
}

ItemThumbnailViewModel* ItemThumbnailViewModel::create(ItemModel* item) {
    ItemThumbnailViewModel* model = create();
    model->setItem(item);
    return model;
}

Vector<ItemThumbnailViewModel*> ItemThumbnailViewModel::createViewModelsFrom(
    const Vector<ItemModel*>& items) {
    Vector<ItemThumbnailViewModel*> models;
    for (ItemModel* item : items) models.pushBack(create(item));
    return models;
}

// The group's name and priority are not copied either; they have setters of their own.
void ItemThumbnailViewModel::setItem(ItemModel* item) {
    id = item->getId();
    code = item->getCode();
    // The item has a bare file name; the view model keeps what ImageStore makes of it.
    fileName = ImageStore::getImage(item->getImageFilename());
    name = item->getName();
    description = item->getDescription();
    count = item->getCount();
    limit = item->getEnd();
    passive = item->isPassive();
    rarity = item->getRarity();
    abilityType = item->getAbilityType();
    abilityCount = item->getAbilityCount();
}

void ItemThumbnailViewModel::setGrantWeapon(WeaponModel* weapon) {
    grantWeapon = weapon;
}

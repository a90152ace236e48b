/*
 * Makes the models behind weapon thumbnails, in full and small size, and keeps the message nodes
 * of the full one. Models come from the `create` methods, which hand them out autoreleased, so a
 * caller has to retain one or put it into a list to keep it.
 */
#include "Classes/models/Unit/List/WeaponThumbnailViewModel.h"

#include "Classes/models/Unit/WeaponModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "platform/engine/node/Node.h"

// Without a weapon the thumbnail starts hidden, against the default in the header.
WeaponThumbnailViewModel::WeaponThumbnailViewModel(WeaponModel* weapon)
    : weapon(weapon), thumbnailVisible(weapon != nullptr) {}
WeaponThumbnailViewModel::~WeaponThumbnailViewModel() = default;

WeaponThumbnailViewModel* WeaponThumbnailViewModel::create(WeaponModel* weapon) {
    auto* model = new WeaponThumbnailViewModel(weapon);
    model->autorelease();
    return model;
}

Vector<WeaponThumbnailViewModel*> WeaponThumbnailViewModel::createViewModelsFrom(
    const Vector<WeaponModel*>& weapons) {
    Vector<WeaponThumbnailViewModel*> list;
    // Keeps the sequence of the weapons, so an index means the same in both lists.
    for (WeaponModel* weapon : weapons) list.pushBack(create(weapon));
    return list;
}

void WeaponThumbnailViewModel::addMessage(Node* sprite) {
    messages.pushBack(sprite);
}

void WeaponThumbnailViewModel::addMessage(const std::string& text) {
    auto* label = Quorvane::LabelFactory::create(text, 24);
    // Puts the anchor in the lower left corner, so that a position set later means that corner and
    // not the middle of the text.
    label->setAnchorPoint({0, 0});
    addMessage(label);
}

void WeaponThumbnailViewModel::clearMessages() {
    messages.clear();
}

WeaponThumbnailSmallViewModel::WeaponThumbnailSmallViewModel() = default;
WeaponThumbnailSmallViewModel::~WeaponThumbnailSmallViewModel() = default;

WeaponThumbnailSmallViewModel* WeaponThumbnailSmallViewModel::create(WeaponModel* weapon) {
    auto* model = new WeaponThumbnailSmallViewModel;
    model->weapon = weapon;
    model->autorelease();
    return model;
}

WeaponThumbnailSmallViewModel* WeaponThumbnailSmallViewModel::createOf(UnitModel::WeaponSlot* slot) {
    WeaponThumbnailSmallViewModel* model = create(slot->getWeapon());
    // A mark is set only on a slot without a weapon: a Lock slot that holds one shows the weapon
    // and no lock. The slot itself must not be null.
    model->locked = !model->weapon && slot->getType() == UnitModel::WeaponSlotType::Lock;
    model->invalid = !model->weapon && slot->getType() == UnitModel::WeaponSlotType::Invalid;
    return model;
}

// Changes the weapon alone; `locked` and `invalid` keep what `createOf` gave them.
void WeaponThumbnailSmallViewModel::setWeapon(WeaponModel* model) {
    weapon = model;
}

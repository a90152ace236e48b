/*
 * Keeps a helper's units by colour and its player, with setters that return the same object for
 * chaining.
 */
#include "Classes/models/Friend/FriendModel.h"

#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/UnitModel.h"

FriendModel::FriendModel() = default;
FriendModel::~FriendModel() = default;

FriendModel* FriendModel::create() {
    auto* model = new FriendModel;
    model->autorelease();
    return model;
}

void FriendModel::setPlayer(PlayerModel* model) {
    player = model;
}

FriendModel* FriendModel::setType(HelperType value) {
    type = value;
    return this;
}

FriendModel* FriendModel::setLastPlay(const Quorvane::DateTime& date) {
    lastPlay = date;
    return this;
}

FriendModel* FriendModel::setUnread(bool value) {
    unread = value;
    return this;
}

// Looks up that very colour: without a unit there it gives null and doesn't fall back on another
// colour.
UnitModel* FriendModel::getHelper(UnitColor color) const {
    auto found = helpers.find(color);
    return found == helpers.end() ? nullptr : found->second.get();
}

// A unit already there for the colour is replaced; there is no way to take one out.
void FriendModel::setHelper(UnitColor color, UnitModel* unit) {
    if (unit) helpers[color] = unit;
}

FriendModel* FriendModel::selectColorForHelper(UnitColor color) {
    selectedColorForHelper = color;
    return this;
}

#pragma once

#include "platform/engine/Names.h"

#include <functional>

class GiftItemModel;
class UnitModel;

// The first of the rewards that is a unit with a place of its own in the folder, no material; else null.
GiftItemModel* unitRewardOf(const Vector<GiftItemModel*>& rewards);
bool isFolderOverfull();

// What follows a receipt: who is new has a screen, of others a notice tells; then what it did to the player's
// other units. `received`: the units that have come, the reward's own first. At the end it calls back;
// `isFolderOverfull`: there is no room left, and the player hasn't been shown anything else.
void showReceiptThen(Node* screen, const Vector<GiftItemModel*>& rewards, const Vector<UnitModel*>& received,
                     std::function<void(bool isFolderOverfull)> done);
// Asks for room in the folder if there is none.
void showReceipt(Node* screen, const Vector<GiftItemModel*>& rewards, const Vector<UnitModel*>& received);

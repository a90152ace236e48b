#pragma once

#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Network/Fields.h"

// What a receipt has brought, to be shown. What it did to the player's other units is `showUnitNewsThen`'s.
struct Rewards {
    engine::Vector<UnitModel*> units;  // also materials, and those that were stacked onto others at once
    engine::RefPtr<WeaponModel> weapon;
};

// Writes what the player has received into the player's record, the lists of `My` and the local data:
// balances, units, materials, items and weapons. The answer gives new totals; what it doesn't name stays.
Rewards applyRewards(const Quorvane::Fields& block);

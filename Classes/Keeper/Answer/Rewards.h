#pragma once

#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Network/Fields.h"
#include "platform/engine/base/RefPtr.h"

#include <vector>

// What a receipt has brought, to be shown: who came for the first time isn't marked as captured. What it did
// to the player's other units is `showUnitNewsThen`'s.
struct Rewards {
    engine::Vector<UnitModel*> units;  // also materials, and those that were stacked onto others at once
    engine::Vector<WeaponModel*> weapons;

    // The same units without the materials, each with its record.
    struct Arrival {
        engine::RefPtr<UnitModel> unit;
        Quorvane::Fields record;
    };
    std::vector<Arrival> folderUnits, stackedUnits;
};

// Writes what the player has received into the player's record, the lists of `My` and the local data, all of
// it or nothing: balances, units, materials, items and weapons. Balances and items are new totals, materials
// come on top; what the answer doesn't name stays.
Rewards applyRewards(const Quorvane::Fields& block);

// ---- Steps of it, for answers of another form ----

// Units that grew by what was stacked onto them, and those for which the bits didn't suffice.
void applyEnhancements(const Quorvane::Fields& results);
void applyBugmaxCount(int count);                                    // of the player's units with 99 bugs
void applyPotentials(const std::vector<Quorvane::Fields>& records);  // points to spend, by line
void replaceItems(const Quorvane::Fields& counts);                   // all that the player has, by code
// A weapon that is the player's from now on; null for one that the master data lack.
WeaponModel* saveWeapon(const Quorvane::Fields& record);

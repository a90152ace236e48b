#pragma once

#include "Classes/models/Unit/UnitModel.h"

// The one query for units, as `UnitModel::copyValues` reads its rows. For the files of UnitModel.
enum class UnitSource { Owned, Stacked, Masters };

struct UnitRowCondition {
    // May name `own` (the unit of the source), `c` (mst.characters), `u` (mst.units) and `l`
    // (mst.unit_levels).
    const char* condition;
    engine::ValueVector values;
};

UnitModel::Rows selectUnits(Quorvane::SQLiteManager* db, UnitSource source,
                            const std::vector<UnitRowCondition>& filters, bool onlyFirst = false);
// All of them as models.
engine::Vector<UnitModel*> readUnits(UnitSource source, const std::vector<UnitRowCondition>& filters);

// For units of the master data; what is negative or empty doesn't matter.
std::vector<UnitRowCondition> masterFilters(int unitId, int minLevel, int maxLevel,
                                            const std::string& excludedCategory);

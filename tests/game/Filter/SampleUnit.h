#pragma once

#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "Classes/models/Unit/UnitModel.h"

// A unit of nothing but these.
inline UnitModel* sampleUnit(UnitColor color, int rarity, int level = 1, int id = 1, int seq = 1) {
    UnitModel* unit = UnitModel::create();
    unit->setColor(color);
    unit->setRarity(rarity);
    unit->setLevel(level);
    unit->setId(id);
    unit->setSeq(seq);
    return unit;
}

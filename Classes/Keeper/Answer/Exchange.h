#pragma once

#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Network/Fields.h"

// What came for weapons that went with their unit: it was sold, or spent on another. The controllers add to
// it with each answer; whoever shows it empties it.
struct Exchange {
    engine::Vector<UnitModel*> units;  // materials with the count that came
    engine::Vector<ItemModel*> items;
    bool endedAutoEnhance = false;  // one that grew by itself was among those that went
};

// `block`: units and materials, written into the player's folder; `items`: counts by code, only to be shown,
// for the player's holdings come on their own.
void applyExchange(const Quorvane::Fields& block, const Quorvane::Fields& items, Exchange& exchange);

#pragma once

#include "Classes/models/Unit/UnitColor.h"
#include "platform/engine/base/Vector.h"

class UnitModel;

// Units for the gallery's pages, which need no master data.
namespace gallery {

// The party of the sample battles, and guests.
UnitModel* makeUnit(int id, UnitColor color, int rarity, int level, int plus = 0);
// Of all colours, rarities and levels.
engine::Vector<UnitModel*> makeUnits(int count);

}  // namespace gallery

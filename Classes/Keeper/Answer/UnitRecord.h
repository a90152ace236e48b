#pragma once

#include "libs/Quorvane/Network/Fields.h"
#include "platform/engine/base/Vector.h"

class UnitModel;

// A unit as answers describe it, in any of their forms; with its weapons, if the record names some, and with
// the skin that it wears if asked for. Null, and a line in the log, for a unit that the master data lack.
UnitModel* readUnit(const Quorvane::Fields& record, bool withSkin = false);
// One of another player's folder: its number there would be that of one of this player's units.
UnitModel* readOthersUnit(const Quorvane::Fields& record, bool withSkin = false);

// A whole folder; whom the master data lack is left out.
engine::Vector<UnitModel*> readUnits(const std::vector<Quorvane::Fields>& records);

// A record's figures, skill level and marks onto a unit; its level and what belongs to that stay.
void readFigures(const Quorvane::Fields& record, UnitModel* unit);

// What one of the player's units has become, where the record names only its folder number: the same with the
// new level and figures.
UnitModel* readGrownUnit(const Quorvane::Fields& record, UnitModel* unit);

// The same for a request.
engine::ValueMap writeUnit(UnitModel* unit);

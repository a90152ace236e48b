#pragma once

#include "libs/Quorvane/Network/Fields.h"

class UnitModel;

// A unit as answers describe it, in any of their forms; with its weapons, if it says so, and with the skin it
// wears if asked for. Null, and a line in the log, for a unit that the master data lack.
UnitModel* readUnit(const Quorvane::Fields& record, bool withSkin = false);

// The same for a request.
engine::ValueMap writeUnit(UnitModel* unit);

#pragma once

#include "platform/engine/base/Vector.h"

class UnitModel;

// All forms of a unit's line that players can own, each at its first level.
engine::Vector<UnitModel*> getUnitsFromBaseId(int baseUnitId);

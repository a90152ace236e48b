#pragma once

#include <functional>

class UnitModel;

// Changes one of the player's units wherever it is, and stores it. Lists show copies of the player's units,
// and teams have their own: none may keep, or store again, what was. `apply` gets the shown unit, then the
// player's own where that is another object.
void changeUnit(UnitModel* shown, const std::function<void(UnitModel*)>& apply);

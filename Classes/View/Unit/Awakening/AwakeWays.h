#pragma once

#include "Classes/Keeper/Unit/UnitAwakeningKeeper.h"
#include "Classes/models/Guide/UnlockContentsModel.h"

#include <string>

// What the screens about a unit's ways to other forms share.

// So many of a stack go as the way asks for, times their bugs. From here on one number tells it.
void countStacks(const engine::Vector<UnitModel::Awakeness*>& ways);

// Whether the controller's unit is on its way to an EX form; these have locks and words of their own.
bool leadsToEx(const UnitAwakeningKeeper* keeper);
UnlockContentsModel::Function unlockOf(const UnitAwakeningKeeper* keeper);
// Keys of the sections "tips" and "UnitAwakeningView", without "EX_" and "_EX".
void showAwakeningBars(const UnitAwakeningKeeper* keeper, const std::string& tips,
                       const std::string& caption);

// Its detail, from where nobody can make it stronger.
void lookAtUnit(UnitModel* unit);

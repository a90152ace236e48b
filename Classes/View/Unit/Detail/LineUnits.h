#pragma once

#include "platform/engine/base/Vector.h"

class UnitModel;

// Which of the player's units come from the same line: dialogs of the detail show them in rows of four. A
// long press on one leads to its own detail; the dialog is there again on the way back.
Vector<UnitModel*> unitsOfLine(int baseUnitId);
// In the middle of the place, as high as that; more than fit scroll.
void showUnitsOfLine(const Vector<UnitModel*>& units, Node* place);

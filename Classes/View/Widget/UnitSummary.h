#pragma once

#include "Classes/models/Unit/UnitColor.h"

class UnitModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// Name, stars, figures and bugs of a unit, in a layout that has places for them. Null: nobody is there yet.
void showUnitSummary(Drelm::Framework::UI::UILayer* layout, UnitModel* unit);

// As the names of pictures have it. Who has no colour has that of fire.
const char* elementOf(UnitColor color);

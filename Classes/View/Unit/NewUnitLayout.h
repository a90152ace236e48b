#pragma once

namespace Drelm::Framework::UI {
class UILayer;
}
namespace Quorvane {
class DateTime;
}

class UnitModel;

// Somebody arrives: the layout that belongs to the colour of the unit's egg, with its picture, its background
// as large as the window. The screen plays "AfterBreak", or "TapWait" for who can't wait.
//
// Until that moment units of the cost 65 had the rarest layout, whatever their egg.
Drelm::Framework::UI::UILayer* newUnitLayout(UnitModel* unit, const Quorvane::DateTime& oldRulesUntil);

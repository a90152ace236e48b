#pragma once

class StageModel;
class UnitModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// Fills "View/Unit_Habitat.ccbi": who it is, and where it is found. A unit may have words about that in place
// of a stage; the stage may be missing. The thumbnail and the reminder's marks are the caller's.
void fillHabitat(Drelm::Framework::UI::UILayer* panel, UnitModel* unit, StageModel* stage);

#pragma once

#include <string>

class AreaModel;
class StageModel;
class UnitModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// Fills a layout "View/Quest_StageUnit.ccbi" with whom one meets on the stage, or with a picture for its kind
// of quest when that is nobody in particular. Returns the name on the plate.
std::string showStagePortrait(Drelm::Framework::UI::UILayer* portrait, AreaModel* area, StageModel* stage,
                              UnitModel* dweller);

#pragma once

namespace Drelm::Framework::UI {
class UILayer;
}
class UnitModel;

// Fills a layout "View/Quest_StageUnit.ccbi" with who leads a team, and his figures. Null: an empty place.
void showLeaderPortrait(Drelm::Framework::UI::UILayer* stageUnit, UnitModel* leader);
